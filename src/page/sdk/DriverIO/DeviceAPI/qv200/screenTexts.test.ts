import { beforeEach, expect, test, vi } from 'vitest'
import type { DesktopConnection } from '../../../../../contract/desktop.ts'
import { connectDesktop } from '../../../../desktop.ts'
import type { USBDevice } from '../../usb/USBDevice.ts'
import { clockReport, getWeatherState, sendClock, sendLanguage, sendWeather } from './screenTexts.ts'

const reports: number[][] = []
const device = {
  deviceType: { id: 7, name: 'a' },
  writeFeatureCmd: async (report: Uint8Array) => reports.push([...report.slice(0, 16)]) > 0,
} as unknown as USBDevice

const services = { webTime: vi.fn() }

beforeEach(() => {
  reports.length = 0
  connectDesktop({ desktop: { services } } as unknown as DesktopConnection)
})

test('the clock shows local time, with the year high byte first', () => {
  const report = clockReport(new Date(2026, 11, 31, 23, 59, 58))
  expect([...report.subarray(0, 15)]).toEqual([0x28, 0, 0, 0, 0, 0, 0, 0, 0x07, 0xea, 12, 31, 23, 59, 58])
})

test("without the web's time the computer's is sent", async () => {
  services.webTime.mockResolvedValue(undefined)
  expect(await sendClock(device)).toBe(true)
  const { getFullYear } = Date.prototype
  expect((reports[0]?.[8] ?? 0) * 256 + (reports[0]?.[9] ?? 0)).toBe(getFullYear.call(new Date()))
})

test.each([
  ['晴', 0],
  ['雷阵雨', 2],
  ['暴雪', 4],
  ['晴转多云', 1],
  ['沙尘暴', 3],
  ['Sunny', 0],
  ['Light rain', 2],
  ['Thundershowers', 2],
  ['Snow', 4],
  ['Snow showers', 4],
  ['Mostly Cloudy', 1],
  ['Thunderstorm', 1],
  ['Sandstorm', 3],
  ['Foggy', 3],
  ['Meteors', 0],
])('%s has the picture %i', (phrase, state) => {
  expect(getWeatherState(phrase)).toBe(state)
})

test('a temperature below zero is sent as a signed byte', async () => {
  expect(await sendWeather(device, { city: '北京', temperature: -5, phrase: '小雪' })).toBe(true)
  expect(reports[0]?.slice(0, 10)).toEqual([0x2a, 0, 0, 0, 0, 0, 0, 0, 0xfb, 4])
})

test('the language switch is sent the other way round', async () => {
  await sendLanguage(device, true)
  await sendLanguage(device, false)
  expect(reports.map(([, language]) => language)).toEqual([0, 1])
})
