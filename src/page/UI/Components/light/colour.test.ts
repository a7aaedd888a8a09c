import { expect, test } from 'vitest'
import { fromHex, toHex } from '../../../utils/rgbNum.ts'
import { hsvToRgb, rgbToHsv } from './colour.ts'

test.each([
  [
    { r: 18, g: 52, b: 86 },
    { h: 210, s: 79.07, v: 33.73 },
  ],
  [
    { r: 188, g: 188, b: 188 },
    { h: 0, s: 0, v: 73.73 },
  ],
  [
    { r: 0, g: 0, b: 206 },
    { h: 240, s: 100, v: 80.78 },
  ],
  [
    { r: 255, g: 0, b: 0 },
    { h: 0, s: 100, v: 100 },
  ],
  [
    { r: 64, g: 128, b: 64 },
    { h: 120, s: 50, v: 50.2 },
  ],
])('%o is %o and back', (rgb, hsv) => {
  expect(rgbToHsv(rgb)).toEqual(hsv)
  expect(hsvToRgb(hsv)).toEqual(rgb)
})

test('a full circle is red again', () => {
  expect(hsvToRgb({ h: 360, s: 100, v: 100 })).toEqual({ r: 255, g: 0, b: 0 })
  expect(hsvToRgb({ h: 30, s: 100, v: 100 })).toEqual({ r: 255, g: 128, b: 0 })
})

test('colours are typed as hexadecimal text', () => {
  expect(['#abc', 'AABBCC', '#12345', 'red'].map(fromHex)).toEqual([0xaabbcc, 0xaabbcc, undefined, undefined])
  expect(toHex(0x00ff0a)).toBe('#00ff0a')
})
