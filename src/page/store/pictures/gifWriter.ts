import { applyPalette, GIFEncoder, quantize } from 'gifenc'
import { numToRgb, rgbToNum } from '../../utils/rgbNum.ts'
import { BLACK, colourAt, type Picture, pictureOf } from './picture.ts'

const MAX_COLOURS = 256

/** A picture as places in a palette. Only one with too many colours loses any. */
function indexed(picture: Picture, colours = MAX_COLOURS): { palette: number[][]; places: Uint8Array } {
  const { width, height, data } = picture
  const known = new Map<number, number>()
  const places = new Uint8Array(width * height)
  for (let at = 0; at < places.length && known.size <= colours; at++) {
    const colour = colourAt(picture, at % width, Math.floor(at / width))
    if (!known.has(colour)) known.set(colour, known.size)
    places[at] = known.get(colour) ?? 0
  }
  if (known.size <= colours) return { places, palette: [...known.keys()].map((rgb) => Object.values(numToRgb(rgb))) }
  // Fine steps take long where the colours are many, and there the coarse ones fill the palette as well.
  const coarse = quantize(data, colours, { format: 'rgb444' })
  const palette = coarse.length < colours ? quantize(data, colours) : coarse
  return { palette, places: applyPalette(data, palette) }
}

/** The picture with so few colours that a frame has room for this many others, which then stay exactly as they are. */
export function withRoomFor(others: number, picture: Picture): Picture {
  const { palette, places } = indexed(picture, MAX_COLOURS - others)
  const colours = palette.map(([red = 0, green = 0, blue = 0]) => rgbToNum(red, green, blue))
  return pictureOf(picture, (x, y) => colours[places[y * picture.width + x] ?? 0] ?? BLACK)
}

export interface GifFrame {
  picture: Picture
  /** Milliseconds, of which a GIF keeps the tens. */
  delay: number
}

export function encodeGif(frames: GifFrame[]): Uint8Array {
  const gif = GIFEncoder()
  for (const { picture, delay } of frames) {
    const { palette, places } = indexed(picture)
    gif.writeFrame(places, picture.width, picture.height, { palette, delay })
  }
  gif.finish()
  return gif.bytes()
}
