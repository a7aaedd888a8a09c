import { expect, test } from 'vitest'
import { deviceTypeOf } from '../../../../catalogue/supportDev.ts'
import { effectName, firstSetting } from './effects.ts'
import { minutesOf, secondsOf } from './sleepMinutes.ts'

test('an effect that was never used starts at half its speed and full brightness', () => {
  const all = {
    minSpeed: 0,
    maxSpeed: 5,
    minValue: 0,
    maxValue: 4,
    rgb: false,
    dazzle: true,
    options: ['right', 'left'],
  }
  const start = { speed: 2.5, value: 4, rgb: 0xbcbcbc, dazzle: true, option: 'right' }
  expect(firstSetting({ type: 'LightWave', ...all })).toEqual({ type: 'LightWave', ...start })
  expect(firstSetting({ type: 'LightOff' })).toEqual({ type: 'LightOff' })
})

const SONIX = 2
const QV200 = 1400
test.each([
  [QV200, ['LightMusicFollow3'], ['音乐律动']],
  [SONIX, ['LightMusicFollow3'], ['音乐律动2']],
  [SONIX, ['LightMusicFollow', 'LightMusicFollow2'], ['音乐律动', '音乐律动2']],
])('model %i names its music effects apart (%o)', (id, effects, names) => {
  const menu = { isRgb: true, types: effects.map((type) => ({ type })) }
  const model = deviceTypeOf(id)
  expect(effects.map((type) => model && effectName(type, menu, model, 'win32'))).toEqual(names)
})

const limited = { min: 1, max: 60 }
const unlimited = { ...limited, unlimited: true }
test.each([
  [300, unlimited, 4],
  [90, unlimited, 0],
  [61 * 60, unlimited, 59],
  [0, unlimited, 60],
  [0, { ...limited, unlimited: false }, -1],
  [0, limited, 0],
])('%i s of %o are shown as entry %i', (seconds, range, place) => {
  expect(minutesOf(seconds, range)).toBe(place)
})

test('the last entry of an unlimited list writes no time', () => {
  expect([4, 59, 60].map((place) => secondsOf(place, unlimited))).toEqual([300, 3600, 0])
  expect(secondsOf(59, limited)).toBe(3600)
})
