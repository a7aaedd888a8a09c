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
export const packedLevels = (levels: Uint8Array): number[] =>
  Array.from({ length: Math.ceil(levels.length / 2) }, (_, i) => (levels[2 * i] ?? 0) | ((levels[2 * i + 1] ?? 0) << 4))
