/*
 * Gives the top row 87 colours of its own over a reduced photo and reads them back from the
 * written palette.
 */
import { expect, it } from 'vitest'
import { encodeGif, withRoomFor } from './gifWriter.ts'
import { colourAt, pictureOf } from './picture.ts'

it('keeps the colours of keys exactly over a photo of their keyboard', () => {
  const size = { width: 87, height: 29 }
  const photo = pictureOf(size, (x, y) => ((2 * x) << 16) | ((8 * y) << 8) | (x + y))
  // This leaves the photo at most 256 - 87 = 169 colours, so encodeGif need not quantize the
  // frame.
  const background = withRoomFor(size.width, photo)
  const picture = pictureOf(size, (x, y) => (y === 0 ? 0xff8300 + x : colourAt(background, x, y)))
  const file = Buffer.from(encodeGif([{ picture, delay: 50 }]))
  // The palette follows the header, in the order of the pixels.
  const palette = Array.from({ length: size.width }, (_, place) => file.readUIntBE(13 + 3 * place, 3))
  expect(palette).toEqual(palette.map((_, x) => 0xff8300 + x))
  // The photo's red at x = 80 is 2 * 80 = 160.
  expect(Math.abs((colourAt(background, 80, 20) >> 16) - 160)).toBeLessThan(16)
})
