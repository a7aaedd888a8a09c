export interface MinuteRange {
  min: number
  max: number
  /** Of a light: whether it can stay on for good, which is one more entry after the minutes. */
  unlimited?: boolean
}

/** The place of a time in the list of minutes. A light that stays on where no entry says so has none (-1). */
export function minutesOf(seconds: number, { min, max, unlimited }: MinuteRange): number {
  const place = Math.floor(seconds / 60) - min
  if (place < 0 && unlimited !== undefined) return unlimited ? max - min + 1 : -1
  return Math.max(0, Math.min(place, max - min))
}

export const secondsOf = (place: number, { min, max, unlimited }: MinuteRange): number =>
  unlimited && place > max - min ? 0 : 60 * (place + min)
