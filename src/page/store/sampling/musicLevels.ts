/** The part of the spectrum that is measured, and the bins of it that the device gets. */
const MEASURED = 100
const FIRST = 27
const LAST = 58

/** 32 levels from 0 to the highest, over the quietest of the low bins. */
export function musicLevels(spectrum: ArrayLike<number>, highest: number): number[] {
  const bins = Array.from(spectrum).slice(0, MEASURED)
  const base = Math.min(...bins.slice(20, 40))
  const peak = Math.max(...bins) - base
  return bins
    .slice(FIRST, LAST + 1)
    .map((value) => (peak > 0 ? Math.min(highest, Math.max(0, Math.round((value - base) / (peak / highest)))) : 0))
}
