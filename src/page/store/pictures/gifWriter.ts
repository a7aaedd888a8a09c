import { applyPalette, GIFEncoder, quantize } from 'gifenc'
import { numToRgb } from '../../unitys/rgbNum.ts'
import { colourAt, type Picture } from './picture.ts'

const MAX_COLOURS = 256

/** A picture as places in a palette. Only one with too many colours loses any. */
function indexed(picture: Picture): { palette: number[][]; places: Uint8Array } {
  const { width, height, data } = picture
  const known = new Map<number, number>()
  const places = new Uint8Array(width * height)
  for (let at = 0; at < places.length && known.size <= MAX_COLOURS; at++) {
    const colour = colourAt(picture, at % width, Math.floor(at / width))
    if (!known.has(colour)) known.set(colour, known.size)
    places[at] = known.get(colour) ?? 0
  }
  if (known.size <= MAX_COLOURS)
    return { places, palette: [...known.keys()].map((rgb) => Object.values(numToRgb(rgb))) }
  // Fine steps take long where the colours are many, and there the coarse ones fill the palette as well.
  const coarse = quantize(data, MAX_COLOURS, { format: 'rgb444' })
  const palette = coarse.length < MAX_COLOURS ? quantize(data, MAX_COLOURS) : coarse
  return { palette, places: applyPalette(data, palette) }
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
