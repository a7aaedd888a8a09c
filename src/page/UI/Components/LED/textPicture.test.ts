import { expect, test } from 'vitest'
import { GLYPHS } from './pixelFont.ts'
import { textPicture } from './textPicture.ts'

test.each([
  ['il', 7],
  ['ABCDE', 31],
  ['ABCDEFGHIJKLM', 79],
  ['a 1', 16],
])('"%s" is %i pixels wide', async (text, width) => {
  expect(await textPicture(text, 0xff0000)).toMatchObject({ width, height: 7 })
})

test('letters stand in the chosen colour, from the second column on', async () => {
  const { data, width } = await textPicture('L', 0x123456)
  const column = (x: number) =>
    [0, 1, 2, 3, 4, 5, 6].map((y) => Array.from(data.slice((y * width + x) * 4, (y * width + x) * 4 + 3)))
  expect(column(0)).toEqual(Array(7).fill([0, 0, 0]))
  expect(column(1)).toEqual(Array(7).fill([0x12, 0x34, 0x56]))
})

test('every letter has seven rows of one width', () => {
  for (const [letter, glyph] of Object.entries(GLYPHS)) {
    const widths = glyph.split(' ').map((row) => row.length)
    expect(widths, letter).toEqual(Array(7).fill(widths[0]))
  }
})
