import { expect, test } from 'vitest'
import { numToRgb, rgb2Rgb565, rgbToNum } from './rgbNum.ts'

test('a colour and its parts', () => {
  expect(rgbToNum(255, 128, 0)).toBe(0xff8000)
  expect(numToRgb(0x1ff8000)).toEqual({ r: 255, g: 128, b: 0 })
})

test.each([
  [0xff8000, 0b11111_100000_00000],
  [0x070307, 0],
])('%i loses its low bits in a narrower pixel', (colour, pixel) => {
  const { r5, g6, b5 } = rgb2Rgb565(colour)
  expect(r5 | g6 | b5).toBe(pixel)
})
