import { when } from 'mobx'
import { desktop, startInfo } from '../../desktop.ts'
import { res } from '../../res/index.ts'
import { storeRegistry } from '../registry.ts'
import { setWeatherCity, weatherCity } from '../weatherCity.ts'
import type { KeyboardSession } from './session.ts'

const PERIOD = 3_600_000

/** Looks the city's weather up and shows it; the city is kept for `startWeather`. */
export async function setOLEDWeather(session: KeyboardSession, city: string): Promise<boolean | undefined> {
  if (!city) return false
  const { toastStore } = storeRegistry
  const english = Boolean(startInfo().blockCloud)
  return session.talkBeside(async (keyboard) => {
    const weather = await session.busy('setOLEDWeather', () => desktop().services.weather(city, english))
    if (session.isOver) return false
    if (!weather) {
      toastStore.setErr(`${city} ${res.text.未找到城市()}`)
      return false
    }
    toastStore.setInfo(`${weather.city}, ${res.text.获取该地方的气温是()}${weather.temperature}${english ? '℉' : '℃'}`)
    setWeatherCity(keyboard.deviceType, city)
    return keyboard.setOLEDWeather(weather)
  })
}

/** Shows the weather of the stored city where the keyboard has a place for it, and refreshes it every hour. */
export function startWeather(session: KeyboardSession): void {
  const { deviceType } = session.device
  if (!deviceType.otherSetting?.LED?.weather) return
  const refresh = async () => {
    await when(() => session.isFree)
    await setOLEDWeather(session, weatherCity(deviceType) ?? '')
  }
  session.after('first weather', 0, refresh)
  session.every('weather', PERIOD, refresh)
}
