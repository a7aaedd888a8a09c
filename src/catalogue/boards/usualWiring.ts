import { type Box, parseDrawing } from './boxes.ts'
import { keyValue } from './keys.ts'
import { TEMPLATE } from './template.ts'
import type { Wiring } from './wiring.ts'

const ROWS = 6
const LAST = 125
/** The template holds them whether a board has them or not. */
const EUROPEAN = ['Iso', 'Hash']

/** The wiring that follows from where a board's keys stand: in the template's place, or behind their left neighbour. */
export function usualWiring(drawing: string): Wiring {
  const { boxes } = parseDrawing(drawing)
  const isTab = ({ parts }: Box) => parts[0]?.name === 'Tab'
  const above = (boxes.find(isTab)?.line ?? 2) - 2
  const keys = boxes.flatMap(({ parts, line, index = 0 }) =>
    parts.flatMap((part) =>
      part && part.name !== 'Display'
        ? { value: keyValue(part.name), row: Math.min(Math.max(line - above, 0), ROWS - 1), index }
        : [],
    ),
  )

  const wiring: number[] = Array(LAST + 1).fill(0)
  const free = (row: number, after: number) => {
    const places = wiring.flatMap((value, place) => (value === 0 && place % ROWS === row ? place : []))
    const place = places.find((candidate) => candidate > after) ?? places[0]
    if (place === undefined) throw new Error('A row has more keys than the matrix has columns.')
    return place
  }

  for (const { value, row, index } of keys) {
    const place = TEMPLATE.indexOf(value)
    if (index === 0 && place % ROWS === row) wiring[place] = value
  }
  let neighbour = -1
  for (const { value, row, index } of keys) {
    const place = wiring.indexOf(value)
    if (place >= 0 || index) {
      neighbour = place
      continue
    }
    neighbour = free(row, neighbour % ROWS === row ? neighbour : -1)
    wiring[neighbour] = value
  }
  for (const index of [1, 2]) {
    for (const { value, row } of keys.filter((key) => key.index === index)) {
      const copies = wiring.flatMap((held, place) => (held === value ? place : []))
      if (copies.length === index) wiring[free(row, copies.at(-1) ?? 0)] = value
    }
  }
  for (const value of EUROPEAN.map(keyValue)) if (!wiring.includes(value)) wiring[TEMPLATE.indexOf(value)] ||= value
  return wiring
}
