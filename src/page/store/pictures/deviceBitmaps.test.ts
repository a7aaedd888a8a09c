import { expect, it } from 'vitest'
import { getImgStyle, pic2DataArr, pic2Rgb565Arr, pic2Rgb888Arr } from './deviceBitmaps.ts'
import { pictureOf } from './picture.ts'

/** Rows of colours; "." is unlit. */
const COLOURS: Record<string, number> = { '.': 0, R: 0xff0000, G: 0x00ff00, B: 0x0000ff, W: 0xffffff }
const picture = (...rows: string[]) =>
  pictureOf({ width: rows[0]?.length ?? 0, height: rows.length }, (x, y) => COLOURS[rows[y]?.[x] ?? ''] ?? 0)

it.each([
  ['the lit box, column by column', ['.R.', '..G'], { left: 1, top: 0, right: 3, bottom: 2 }, 'f800 0000 0000 07e0'],
  ['one pixel', ['...', '.B.'], { left: 1, top: 1, right: 2, bottom: 2 }, '001f'],
  [
    'the whole picture when nothing is lit',
    ['..', '..'],
    { left: 0, top: 0, right: 0, bottom: 0 },
    '0000 0000 0000 0000',
  ],
])('a colour screen gets %s', (_, rows, box, words) => {
  const pixels = picture(...rows)
  expect(getImgStyle(pixels)).toEqual(box)
  const hex = pic2Rgb565Arr(pixels, box).map((byte) => byte.toString(16).padStart(2, '0'))
  expect(hex.join('')).toBe(words.replaceAll(' ', ''))
  expect(pic2Rgb888Arr(pixels, box)).toHaveLength((hex.length / 2) * 3)
})

it('a screen of dots gets bytes of eight rows, page by page', () => {
  const rows = Array.from({ length: 9 }, (_, row) => (row === 0 ? 'W.' : row === 8 ? '.W' : '..'))
  expect(pic2DataArr(picture(...rows, '..'))).toEqual([1, 0, 0, 1])
})
