import { expect, test } from 'vitest'
import { numToRgb, rgb2Rgb565, rgb332ToRgb888, rgb5652Rgb, rgbToNum } from './rgbNum.ts'

test('a colour and its parts', () => {
  expect(rgbToNum(255, 128, 0)).toBe(0xff8000)
  expect(numToRgb(0x1ff8000)).toEqual({ r: 255, g: 128, b: 0 })
})

test.each([
  [0xff8000, 0xf8_80_00, 0b111_100_00, 0xe0_80_00],
  [0xffffff, 0xf8_fc_f8, 0xff, 0xe0_e0_c0],
])('%x loses its low bits in a narrower pixel', (colour, from565, as332, from332) => {
  const { r5, g6, b5 } = rgb2Rgb565(colour)
  expect(rgb5652Rgb(r5 | g6 | b5)).toBe(from565)
  expect(rgb332ToRgb888(as332)).toBe(from332)
})
