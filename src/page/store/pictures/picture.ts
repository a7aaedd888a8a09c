/** A decoded picture: four bytes (red, green, blue, alpha) a pixel, row by row. */
export interface Picture {
  width: number
  height: number
  data: Uint8ClampedArray
}

/** Each pixel as one number, its bytes in the order of `data`. */
const wholePixels = ({ data }: Picture) => new Uint32Array(data.buffer, data.byteOffset, data.length / 4)

const [BLACK = 0] = new Uint32Array(Uint8Array.of(0, 0, 0, 255).buffer)

export const transparentPicture = (width: number, height: number): Picture => ({
  width,
  height,
  data: new Uint8ClampedArray(width * height * 4),
})

export function blackPicture(width: number, height: number): Picture {
  const picture = transparentPicture(width, height)
  wholePixels(picture).fill(BLACK)
  return picture
}

/** The mean colour of an area, whose edges may cut through pixels. Transparent pixels have no say in the colour. */
export function meanColour(
  { width, height, data }: Picture,
  left: number,
  top: number,
  right: number,
  bottom: number,
): [number, number, number, number] {
  let [red, green, blue, opacity, area] = [0, 0, 0, 0, 0]
  for (let y = Math.max(0, Math.floor(top)); y < Math.min(height, bottom); y++) {
    const high = Math.min(y + 1, bottom) - Math.max(y, top)
    for (let x = Math.max(0, Math.floor(left)); x < Math.min(width, right); x++) {
      const covered = high * (Math.min(x + 1, right) - Math.max(x, left))
      const at = (y * width + x) * 4
      const weight = covered * (data[at + 3] ?? 0)
      red += (data[at] ?? 0) * weight
      green += (data[at + 1] ?? 0) * weight
      blue += (data[at + 2] ?? 0) * weight
      opacity += weight
      area += covered
    }
  }
  return opacity > 0 ? [red / opacity, green / opacity, blue / opacity, opacity / area] : [0, 0, 0, 0]
}

export function scaled(picture: Picture, width: number, height: number): Picture {
  const result = transparentPicture(width, height)
  const across = picture.width / width
  const down = picture.height / height
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) {
      const colour = meanColour(picture, x * across, y * down, (x + 1) * across, (y + 1) * down)
      result.data.set(colour, (y * width + x) * 4)
    }
  }
  return result
}

/** Draws one picture over another, which it changes; what stands out is cut off. */
export function drawOver(canvas: Picture, picture: Picture, left: number, top: number): void {
  const source = wholePixels(picture)
  const target = wholePixels(canvas)
  for (let y = Math.max(0, -top); y < Math.min(picture.height, canvas.height - top); y++) {
    for (let x = Math.max(0, -left); x < Math.min(picture.width, canvas.width - left); x++) {
      const from = (y * picture.width + x) * 4
      const to = ((y + top) * canvas.width + x + left) * 4
      const over = (picture.data[from + 3] ?? 0) / 255
      if (over === 1) {
        target[to / 4] = source[from / 4] ?? 0
        continue
      }
      const under = ((canvas.data[to + 3] ?? 0) / 255) * (1 - over)
      if (over + under === 0) continue
      for (const channel of [0, 1, 2]) {
        const mixed = (picture.data[from + channel] ?? 0) * over + (canvas.data[to + channel] ?? 0) * under
        canvas.data[to + channel] = mixed / (over + under)
      }
      canvas.data[to + 3] = (over + under) * 255
    }
  }
}

/** Pictures with less between their darkest and brightest pixel are one plain area. */
const PLAIN = 16

/** Only black and white: what a screen of single-colour dots can show. A dark picture is not all black. */
export function blackAndWhite({ width, height, data }: Picture): Picture {
  const levels = Array.from({ length: width * height }, (_, pixel) => {
    const [red = 0, green = 0, blue = 0] = data.subarray(pixel * 4)
    return 0.2126 * red + 0.7152 * green + 0.0722 * blue
  })
  const darkest = levels.reduce((low, level) => Math.min(low, level), 255)
  const brightest = levels.reduce((high, level) => Math.max(high, level), 0)
  const middle = brightest - darkest < PLAIN ? 128 : (darkest + brightest) / 2
  const result = { width, height, data: new Uint8ClampedArray(data) }
  for (const [pixel, level] of levels.entries()) {
    result.data.fill(level >= middle ? 255 : 0, pixel * 4, pixel * 4 + 3)
  }
  return result
}

/** The share of the pixels that show nothing. */
export function checkTransparent(picture: Picture): number {
  const pixels = wholePixels(picture)
  return pixels.reduce((count, pixel) => (pixel === 0 ? count + 1 : count), 0) / pixels.length
}
