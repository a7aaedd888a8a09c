import { parseDrawing } from './boxes.ts'
import { keyValue } from './keys.ts'
import { TEMPLATE } from './template.ts'
import type { Wiring } from './wiring.ts'

const ESC = keyValue('Esc')
const ROWS = 6
const PLACES = 126
/** The matrix of a keyboard has them all, those of American and those of European boards. */
const REGIONAL = ['Iso', 'Hash', '|']

/**
 * The wiring that follows from where a board's keys stand: each in the place that most keyboards give it, if that is in
 * its row, else right behind its neighbour on the left.
 */
export function usualWiring(drawing: string): Wiring {
  const { boxes } = parseDrawing(drawing)
  const letterRow = boxes.find(({ parts }) => parts[0]?.name === 'A')?.line
  const top = letterRow === undefined ? 0 : letterRow - 3
  const keys = boxes
    .flatMap(({ parts, line, rows, left, index = 0 }) => {
      const row = Math.min(Math.max(line + rows - 1 - top, 0), ROWS - 1)
      return parts.flatMap((part) =>
        part && part.name !== 'Display' ? { value: keyValue(part.name), row, left, index } : [],
      )
    })
    .sort((a, b) => a.row - b.row || a.left - b.left)

  const wiring: number[] = Array(PLACES).fill(0)
  const free = (row: number, after: number) => {
    const places = wiring.flatMap((value, place) => (value === 0 && place % ROWS === row ? place : []))
    return places.find((place) => place > after) ?? places[0] ?? wiring.lastIndexOf(0)
  }

  for (const { value, row, index } of keys) {
    const place = value === ESC && row === 1 ? 1 : TEMPLATE.indexOf(value)
    if (index === 0 && place % ROWS === row) wiring[place] ||= value
  }
  let neighbour = -1
  for (const { value, row, index } of keys) {
    if (index === 0 && !wiring.includes(value)) wiring[free(row, neighbour % ROWS === row ? neighbour : -1)] = value
    neighbour = wiring.indexOf(value)
  }
  for (const copy of [1, 2]) {
    for (const { value, row } of keys.filter(({ index }) => index === copy)) {
      const places = wiring.flatMap((held, place) => (held === value ? place : []))
      if (places.length === copy) wiring[free(row, places.at(-1) ?? -1)] = value
    }
  }
  if (letterRow !== undefined)
    for (const value of REGIONAL.map(keyValue)) if (!wiring.includes(value)) wiring[TEMPLATE.indexOf(value)] ||= value
  return wiring
}
