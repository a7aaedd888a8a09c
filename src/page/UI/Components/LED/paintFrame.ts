import type { Picture } from '../../../store/pictures/picture.ts'

/** Seen through, and the more so where a pixel is small and the grid takes most of its room. */
const gridColour = (share: number) => `rgba(108, 108, 108, ${share > 0.25 ? 0.12 : 0.4})`

/** Draws a frame with each pixel as a square of `side`, `gap` of which stays free for the grid. */
export function paintFrame(canvas: HTMLCanvasElement, { data, width, height }: Picture, side = 1, gap = 0): void {
  canvas.width = width * side
  canvas.height = height * side
  const surface = canvas.getContext('2d')
  if (!surface) return
  surface.putImageData(new ImageData(data, width, height), 0, 0)
  if (side === 1) return
  surface.imageSmoothingEnabled = false
  surface.drawImage(canvas, 0, 0, width, height, 0, 0, canvas.width, canvas.height)
  surface.fillStyle = gridColour(gap / side)
  for (let x = side - gap; gap > 0 && x < canvas.width; x += side) surface.fillRect(x, 0, gap, canvas.height)
  for (let y = side - gap; gap > 0 && y < canvas.height; y += side) surface.fillRect(0, y, canvas.width, gap)
}
