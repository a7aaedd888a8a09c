import { type HidCode, matrixEntry } from '../keyValue.ts'
import { keyValue } from './keys.ts'

/** A key matrix, four bytes a position. */
export type KeyMatrix = readonly number[]

/**
 * The key value at each position of a keyboard's own matrix. Positions run down the columns, six rows to a column:
 * function row, number row, Tab, Caps Lock, Shift and bottom row.
 */
export type Wiring = readonly HidCode[]

/** Keys at some positions; `_` stands for a position without a key, `0x…` for an entry without a name. */
type Placing = readonly (readonly [position: number, name: string])[]

/** Keys below each other, from a position on. */
export const down = (from: number, keys: string): Placing => keys.split(/ +/).map((name, i) => [from + i, name])

/** Keys beside each other, from a position on. */
export const across = (from: number, keys: string): Placing => keys.split(/ +/).map((name, i) => [from + 6 * i, name])

/** A wiring with some positions changed. */
export function rewired(wiring: Wiring, ...changes: Placing[]): Wiring {
  const result = [...wiring]
  for (const [position, name] of changes.flat()) {
    while (result.length < position) result.push(0)
    result[position] = name === '_' ? 0 : name.startsWith('0x') ? Number(name) : keyValue(name)
  }
  return result
}

/** A wiring from its rows, top row first. */
export const wiredRows = (...rows: string[]): Wiring => rewired([], ...rows.map((keys, row) => across(row, keys)))

export const keyMatrix = (wiring: Wiring, positions: number): KeyMatrix =>
  Object.freeze(Array.from({ length: positions }, (_, position) => matrixEntry(wiring[position] ?? 0)).flat())
