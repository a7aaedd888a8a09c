import { entryValue, type HidCode, type KeyMatrixEntry } from '../../../../../catalogue/keyValue.ts'
import type { KeyAddress } from '../../../../../contract/profile.ts'

/** Four bytes for each key position, in the firmware's order. */
export type KeyMatrix = ArrayLike<number>

interface KeyChange extends KeyAddress {
  entry: KeyMatrixEntry
}

export const entryAt = (matrix: KeyMatrix, position: number): KeyMatrixEntry => [
  matrix[4 * position] ?? 0,
  matrix[4 * position + 1] ?? 0,
  matrix[4 * position + 2] ?? 0,
  matrix[4 * position + 3] ?? 0,
]

/** The name of every position, in order. An empty position has the value 0. */
export function keyAddresses(defaults: KeyMatrix): KeyAddress[] {
  const seen = new Map<HidCode, number>()
  return Array.from({ length: defaults.length / 4 }, (_, position) => {
    const original = entryValue(entryAt(defaults, position))
    const index = seen.get(original) ?? 0
    seen.set(original, index + 1)
    return index ? { original, index } : { original }
  })
}

export function positionOf(keys: readonly KeyAddress[], { original, index = 0 }: KeyAddress): number | undefined {
  const position = keys.findIndex((key) => key.original === original && (key.index ?? 0) === index)
  return position < 0 ? undefined : position
}

/** The default matrix with the changed keys in it; a change of a key that it lacks is left out. */
export function applyChanges(defaults: KeyMatrix, keys: readonly KeyAddress[], changes: KeyChange[]): Uint8Array {
  const matrix = Uint8Array.from(defaults)
  for (const change of changes) {
    const position = positionOf(keys, change)
    if (position !== undefined) matrix.set(change.entry, 4 * position)
  }
  return matrix
}
