import { numToRgb, rgb2Rgb565 } from '../../unitys/rgbNum.ts'

/** One pixel. A picture is the list of all its pixels, row by row. */
export interface DrawType {
  x: number
  y: number
  /** 0xRRGGBB; 0 is off. */
  rgb: number
}

/** A box of pixels; `right` and `bottom` lie outside. All 0 when nothing is lit. */
export interface ImgStyle {
  left: number
  top: number
  right: number
  bottom: number
}

/** The box around the lit pixels. */
export function getImgStyle(pixels: DrawType[]): ImgStyle {
  const box = { left: Number.POSITIVE_INFINITY, top: Number.POSITIVE_INFINITY, right: 0, bottom: 0 }
  for (const { x, y, rgb } of pixels) {
    if (!rgb) continue
    box.left = Math.min(box.left, x)
    box.top = Math.min(box.top, y)
    box.right = Math.max(box.right, x + 1)
    box.bottom = Math.max(box.bottom, y + 1)
  }
  return box.right ? box : { left: 0, top: 0, right: 0, bottom: 0 }
}

/** The least box that holds both. */
export const unitedBox = (a: ImgStyle, b: ImgStyle): ImgStyle => ({
  left: Math.min(a.left, b.left),
  top: Math.min(a.top, b.top),
  right: Math.max(a.right, b.right),
  bottom: Math.max(a.bottom, b.bottom),
})

/** One bit a pixel: pages of eight rows, in each page a byte a column with the top row in the lowest bit. */
export function pic2DataArr(pixels: DrawType[], width: number, height: number): number[] {
  const bytes = Array<number>(width * Math.ceil(height / 8)).fill(0)
  for (const { x, y, rgb } of pixels) {
    const at = Math.floor(y / 8) * width + x
    if (rgb) bytes[at] = (bytes[at] ?? 0) | (1 << (y % 8))
  }
  return bytes
}

const rgb565 = (rgb: number): number[] => {
  const { r5, g6, b5 } = rgb2Rgb565(rgb)
  const word = r5 | g6 | b5
  return [word >> 8, word & 0xff]
}

const rgb888 = (rgb: number): number[] => Object.values(numToRgb(rgb))

/** The pixels of the box, column by column; the whole picture in black when the box is empty. */
function columns(
  pixels: DrawType[],
  { left, top, right, bottom }: ImgStyle,
  bytesOf: (rgb: number) => number[],
): number[] {
  const inside = pixels.filter(({ x, y }) => x >= left && x < right && y >= top && y < bottom)
  if (inside.length === 0) return pixels.flatMap(() => bytesOf(0))
  return inside.toSorted((a, b) => a.x - b.x || a.y - b.y).flatMap(({ rgb }) => bytesOf(rgb))
}

export const pic2Rgb565Arr = (pixels: DrawType[], box: ImgStyle): number[] => columns(pixels, box, rgb565)

export const pic2Rgb888Arr = (pixels: DrawType[], box: ImgStyle): number[] => columns(pixels, box, rgb888)
