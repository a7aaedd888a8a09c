import type { DrawType } from '../../../store/pictures/deviceBitmaps.ts'
import { numToRgb } from '../../../unitys/rgbNum.ts'

/** Seen through, as it takes most of the room where a pixel is small. */
const GRID = 'rgba(108, 108, 108, 0.4)'

/** Draws a frame with each pixel as a square of `side`, `gap` of which stays free for the grid. */
export function paintFrame(
  canvas: HTMLCanvasElement,
  pixels: DrawType[],
  width: number,
  side: number,
  gap: number,
): void {
  const picture = new ImageData(width, pixels.length / width)
  for (const [at, { rgb }] of pixels.entries()) {
    const { r, g, b } = numToRgb(rgb)
    picture.data.set([r, g, b, 255], at * 4)
  }
  const small = new OffscreenCanvas(picture.width, picture.height)
  small.getContext('2d')?.putImageData(picture, 0, 0)
  canvas.width = picture.width * side
  canvas.height = picture.height * side
  const surface = canvas.getContext('2d')
  if (!surface) return
  surface.imageSmoothingEnabled = false
  surface.drawImage(small, 0, 0, canvas.width, canvas.height)
  surface.fillStyle = GRID
  for (let x = side - gap; gap > 0 && x < canvas.width; x += side) surface.fillRect(x, 0, gap, canvas.height)
  for (let y = side - gap; gap > 0 && y < canvas.height; y += side) surface.fillRect(0, y, canvas.width, gap)
}
