import { MACRO_KIND } from './keyEntry.ts'
import { entryAt, type KeyMatrix } from './keyMatrix.ts'

/** The slot of the macro that the key at a position runs. */
export function slotAt(matrix: KeyMatrix, position: number): number | undefined {
  const [kind, , slot] = entryAt(matrix, position)
  return kind === MACRO_KIND ? slot : undefined
}

/** The slot of every key that runs a macro. Keys of several layers may share one. */
export const slotsOf = (matrix: KeyMatrix): number[] =>
  Array.from({ length: matrix.length / 4 }, (_, position) => slotAt(matrix, position) ?? []).flat()

/** The slots that no key of these matrices runs, the lowest first. */
export function freeSlots(matrices: KeyMatrix[], slotCount: number): number[] {
  const used = new Set(matrices.flatMap(slotsOf))
  return Array.from({ length: slotCount }, (_, slot) => slot).filter((slot) => !used.has(slot))
}
