import { behindHeader } from '../../usb/report.ts'

const WINDOW = 32
const ENOUGH = 5

/**
 * The 32 levels that a music frame shows. While fewer than five of them sound, the window moves towards the low end of
 * the spectrum.
 */
export function musicWindow(levels: ArrayLike<number>, start: number): Uint8Array {
  const all = Array.from(levels)
  let window = all.slice(start, start + WINDOW)
  for (let from = start; from > 0 && window.filter(Boolean).length < ENOUGH; ) {
    from -= 1
    window = all.slice(from, from + WINDOW)
  }
  return Uint8Array.from(window)
}

/** Two 4-bit levels a byte, the first in the low half: a receiver takes short packets only. */
const packedLevels = (levels: Uint8Array): number[] =>
  Array.from({ length: Math.ceil(levels.length / 2) }, (_, i) => (levels[2 * i] ?? 0) | ((levels[2 * i + 1] ?? 0) << 4))

/** The levels as they go by cable, a byte each. */
export const musicReport = (command: number, window: Uint8Array): number[] => behindHeader([command], window)

/** The levels for a wireless link, and the length that a receiver has to be told before them. */
export interface PackedMusic {
  report: number[]
  length: number
}

export function packedMusic(command: number, window: Uint8Array): PackedMusic {
  const report = [command, ...packedLevels(window)]
  return { report, length: report.length }
}

/** The QV500 line and the mouse don't count the id, and expect the upper half once more, unpacked, behind the rest. */
export function laterPackedMusic(command: number, window: Uint8Array): PackedMusic {
  const packed = packedLevels(window)
  return { report: [command, ...packed, ...window.subarray(packed.length)], length: packed.length }
}
