import type { LedScreenSpec } from '../../../contract/device.ts'
import type { Size } from '../../../contract/pictureSize.ts'
import { rgbToNum } from '../../utils/rgbNum.ts'

export const BLACK = 0
export const WHITE = 0xffffff

/** An opaque picture: four bytes (red, green, blue, 255) a pixel, row by row. It is replaced, never changed. */
export interface Picture extends Size {
  data: Uint8ClampedArray<ArrayBuffer>
}

/** A box of pixels; `right` and `bottom` lie outside. */
export interface Box {
  left: number
  top: number
  right: number
  bottom: number
}

/** 0xRRGGBB; black outside the picture. */
export function colourAt({ width, height, data }: Picture, x: number, y: number): number {
  if (x < 0 || y < 0 || x >= width || y >= height) return BLACK
  const at = (y * width + x) * 4
  return rgbToNum(data[at] ?? 0, data[at + 1] ?? 0, data[at + 2] ?? 0)
}

export function pictureOf({ width, height }: Size, colour: (x: number, y: number) => number): Picture {
  const data = new Uint8ClampedArray(width * height * 4)
  const pixels = new DataView(data.buffer)
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) pixels.setUint32((y * width + x) * 4, (colour(x, y) << 8) | 0xff)
  }
  return { width, height, data }
}

/** The picture in another size, from its top left corner: cut off, or filled up with black. */
const cutTo = (size: Size, picture: Picture): Picture =>
  picture.width === size.width && picture.height === size.height
    ? picture
    : pictureOf(size, (x, y) => colourAt(picture, x, y))

/** The picture as a screen shows it. A dot of one colour is lit by whatever is not black. */
export function shownOn({ kbW: width, kbH: height, isRgb }: LedScreenSpec, picture: Picture): Picture {
  const size = { width, height }
  return isRgb ? cutTo(size, picture) : pictureOf(size, (x, y) => colourAt(picture, x, y) && WHITE)
}

/** Black becomes white, every colour black. */
export const inverted = (picture: Picture): Picture =>
  pictureOf(picture, (x, y) => (colourAt(picture, x, y) ? BLACK : WHITE))

export function meanColour(picture: Picture, { left, top, right, bottom }: Box): number {
  let [red, green, blue, count] = [0, 0, 0, 0]
  for (let y = Math.round(top); y < Math.min(picture.height, Math.round(bottom)); y++) {
    for (let x = Math.round(left); x < Math.min(picture.width, Math.round(right)); x++) {
      const colour = colourAt(picture, x, y)
      red += colour >> 16
      green += (colour >> 8) & 0xff
      blue += colour & 0xff
      count += 1
    }
  }
  return count && rgbToNum(Math.round(red / count), Math.round(green / count), Math.round(blue / count))
}

/** Pictures with less between their darkest and brightest pixel are one plain area. */
const PLAIN = 16

const levelOf = (colour: number): number =>
  0.2126 * (colour >> 16) + 0.7152 * ((colour >> 8) & 0xff) + 0.0722 * (colour & 0xff)

/**
 * Only black and white: what a screen of single-colour dots can show. A dark picture is not all black. One threshold,
 * taken from the area that they fill, serves all frames, or what stands still would blink.
 */
export function blackAndWhite(frames: Picture[], { left, top, right, bottom }: Box): Picture[] {
  let [darkest, brightest] = [255, 0]
  for (const frame of frames) {
    for (let y = top; y < bottom; y++) {
      for (let x = left; x < right; x++) {
        const level = levelOf(colourAt(frame, x, y))
        darkest = Math.min(darkest, level)
        brightest = Math.max(brightest, level)
      }
    }
  }
  const middle = brightest - darkest < PLAIN ? 128 : (darkest + brightest) / 2
  return frames.map((frame) => pictureOf(frame, (x, y) => (levelOf(colourAt(frame, x, y)) >= middle ? WHITE : BLACK)))
}
