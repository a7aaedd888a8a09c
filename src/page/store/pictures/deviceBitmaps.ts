import { numToRgb, rgb2Rgb565 } from '../../utils/rgbNum.ts'
import { type Box, colourAt, type Picture } from './picture.ts'

/** The box around the lit pixels; all 0 when nothing is lit. */
export function getImgStyle(picture: Picture): Box {
  const box = { left: picture.width, top: picture.height, right: 0, bottom: 0 }
  for (let y = 0; y < picture.height; y++) {
    for (let x = 0; x < picture.width; x++) {
      if (!colourAt(picture, x, y)) continue
      box.left = Math.min(box.left, x)
      box.top = Math.min(box.top, y)
      box.right = Math.max(box.right, x + 1)
      box.bottom = y + 1
    }
  }
  return box.right ? box : { left: 0, top: 0, right: 0, bottom: 0 }
}

/** The least box that holds both. */
export const unitedBox = (a: Box, b: Box): Box => ({
  left: Math.min(a.left, b.left),
  top: Math.min(a.top, b.top),
  right: Math.max(a.right, b.right),
  bottom: Math.max(a.bottom, b.bottom),
})

/** One bit a pixel: pages of eight rows, in each page a byte a column with the top row in the lowest bit. */
export function pic2DataArr(picture: Picture): number[] {
  const { width, height } = picture
  return Array.from({ length: width * Math.ceil(height / 8) }, (_, at) => {
    let byte = 0
    for (let row = 0; row < 8; row++) {
      if (colourAt(picture, at % width, 8 * Math.floor(at / width) + row)) byte |= 1 << row
    }
    return byte
  })
}

const rgb565 = (rgb: number): number[] => {
  const { r5, g6, b5 } = rgb2Rgb565(rgb)
  const word = r5 | g6 | b5
  return [word >> 8, word & 0xff]
}

const rgb888 = (rgb: number): number[] => Object.values(numToRgb(rgb))

/** The pixels of the box, column by column; those of the whole picture, which is black then, for an empty box. */
function columns(picture: Picture, box: Box, bytesOf: (rgb: number) => number[]): number[] {
  const { left, top, right, bottom } = box.right ? box : { ...box, right: picture.width, bottom: picture.height }
  const bytes: number[] = []
  for (let x = left; x < right; x++) {
    for (let y = top; y < bottom; y++) bytes.push(...bytesOf(colourAt(picture, x, y)))
  }
  return bytes
}

export const pic2Rgb565Arr = (picture: Picture, box: Box): number[] => columns(picture, box, rgb565)

export const pic2Rgb888Arr = (picture: Picture, box: Box): number[] => columns(picture, box, rgb888)
