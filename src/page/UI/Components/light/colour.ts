import type { Rgb } from '../../../utils/rgbNum.ts'

/** Hue in degrees, saturation and value in percent. */
export interface Hsv {
  h: number
  s: number
  v: number
}

const within = (value: number, max: number) => Math.min(max, Math.max(0, value))
const twoDecimals = (value: number) => Math.round(value * 100) / 100

export function hsvToRgb({ h, s, v }: Hsv): Rgb {
  const part = within(h, 360) / 60
  const saturation = within(s, 100) / 100
  const value = within(v, 100) / 100
  /** The channel that is full at the given sixth of the circle. */
  const channel = (full: number) => {
    const distance = Math.min((part + full) % 6, 4 - ((part + full) % 6), 1)
    return Math.floor(255 * (value - value * saturation * Math.max(0, distance)) + 0.5)
  }
  return { r: channel(5), g: channel(3), b: channel(1) }
}

export function rgbToHsv({ r, g, b }: Rgb): Hsv {
  const max = Math.max(r, g, b)
  const span = max - Math.min(r, g, b)
  const v = twoDecimals((max / 255) * 100)
  if (span === 0) return { h: 0, s: 0, v }
  const sixth = max === r ? (g - b) / span : max === g ? 2 + (b - r) / span : 4 + (r - g) / span
  return { h: Math.round(((sixth + 6) % 6) * 60), s: twoDecimals((span / max) * 100), v }
}
