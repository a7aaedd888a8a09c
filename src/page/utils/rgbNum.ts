/** Colours travel as one number, 0xRRGGBB. */

export interface Rgb {
  r: number
  g: number
  b: number
}

export const rgbToNum = (r: number, g: number, b: number): number => (r << 16) | (g << 8) | b

export const numToRgb = (color: number): Rgb => ({
  r: (color >> 16) & 0xff,
  g: (color >> 8) & 0xff,
  b: color & 0xff,
})

/** The parts of an RGB565 word, each at its place in the word. */
export function rgb2Rgb565(color: number): { r5: number; g6: number; b5: number } {
  const { r, g, b } = numToRgb(color)
  return { r5: (r >> 3) << 11, g6: (g >> 2) << 5, b5: b >> 3 }
}

export const toHex = (colour: number): string => `#${colour.toString(16).padStart(6, '0')}`

/** "#rrggbb" or "#rgb", also without the mark; nothing for another text. */
export function fromHex(text: string): number | undefined {
  const digits = /^#?([0-9a-f]{6}|[0-9a-f]{3})$/i.exec(text)?.[1]
  if (!digits) return undefined
  return Number.parseInt(digits.length === 3 ? digits.replace(/./g, '$&$&') : digits, 16)
}
