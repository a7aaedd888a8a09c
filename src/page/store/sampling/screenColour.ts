export interface Area {
  left: number
  top: number
  width: number
  height: number
}

/** Where one of the screens lies in a picture of them all. */
export function placeInPicture(screen: Area, screens: readonly Area[], width: number, height: number): Area {
  const left = Math.min(...screens.map((each) => each.left))
  const top = Math.min(...screens.map((each) => each.top))
  const across = width / (Math.max(...screens.map((each) => each.left + each.width)) - left)
  const down = height / (Math.max(...screens.map((each) => each.top + each.height)) - top)
  return {
    left: (screen.left - left) * across,
    top: (screen.top - top) * down,
    width: screen.width * across,
    height: screen.height * down,
  }
}

/** One pixel of four bytes that is the mean of many. */
export function meanColour(pixels: Uint8ClampedArray): Uint8ClampedArray {
  const sums = [0, 0, 0, 0]
  pixels.forEach((byte, at) => {
    sums[at % 4] = (sums[at % 4] ?? 0) + byte
  })
  return Uint8ClampedArray.from(sums, (sum) => (4 * sum) / pixels.length)
}
