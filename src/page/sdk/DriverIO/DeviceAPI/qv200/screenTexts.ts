import type { Weather } from '../../../../../contract/desktop.ts'
import { CheckSumType } from '../../../../../contract/driver.ts'
import { desktop } from '../../../../desktop.ts'
import { behindHeader, fullReport } from '../../usb/report.ts'
import type { USBDevice } from '../../usb/USBDevice.ts'
import { SCREEN } from '../codec/numbering.ts'

const { BIT7 } = CheckSumType

export const sendLanguage = (device: USBDevice, on: boolean): Promise<boolean> =>
  device.writeFeatureCmd(behindHeader([SCREEN.LANGUAGE, on ? 0 : 1]), BIT7)

/** Local time; the year is the one field that goes high byte first. */
export const clockReport = (time: Date): Uint8Array => {
  const year = time.getFullYear()
  const clock = [time.getMonth() + 1, time.getDate(), time.getHours(), time.getMinutes(), time.getSeconds()]
  return fullReport(behindHeader([SCREEN.CLOCK], [year >> 8, year & 0xff, ...clock]))
}

/** Sets the screen's clock by the web's time, or by the computer's where that can't be had. */
export async function sendClock(device: USBDevice): Promise<boolean> {
  const now = (await desktop().services.webTime()) ?? Date.now()
  return device.writeFeatureCmd(clockReport(new Date(now)), BIT7)
}

/** The pictures of the screen by the words of a weather phrase, which is Chinese or English. */
const WEATHERS: [RegExp, number][] = [
  [/雨|rain|drizzle|sleet|(?<!snow )shower/i, 2],
  [/雪|snow|flurr|blizzard/i, 4],
  [/[云阴风雷]|cloud|overcast|wind|thunder/i, 1],
  [/[雾暴霾]|fog|mist|storm|haz[ey]/i, 3],
]

/** The first rule that fits wins; a clear sky and what nobody knows are 0. */
export const getWeatherState = (phrase: string): number => WEATHERS.find(([words]) => words.test(phrase))?.[1] ?? 0

export const sendWeather = (device: USBDevice, { temperature, phrase }: Weather): Promise<boolean> =>
  device.writeFeatureCmd(
    fullReport(behindHeader([SCREEN.WEATHER], [temperature & 0xff, getWeatherState(phrase)])),
    BIT7,
  )
