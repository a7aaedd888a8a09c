/** Whole minutes; after them, where the light can stay on for good, stands one more entry. */
interface MinuteRange {
  min: number
  max: number
  unlimited?: boolean
}

/** The place of a time in the list of minutes; 0 seconds are no limit where there is such an entry. */
export function minutesOf(seconds: number, { min, max, unlimited }: MinuteRange): number {
  const place = Math.floor(seconds / 60) - min
  if (place < 0) return unlimited ? max - min + 1 : 0
  return Math.min(place, max - min)
}

export const secondsOf = (place: number, { min, max, unlimited }: MinuteRange): number =>
  unlimited && place > max - min ? 0 : 60 * (place + min)
