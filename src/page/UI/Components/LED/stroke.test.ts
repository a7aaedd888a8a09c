import { expect, test } from 'vitest'
import { strokeCells } from './stroke.ts'

const drawn = (cells: { x: number; y: number }[]) => new Set(cells.map(({ x, y }) => `${x},${y}`))

test.each([
  [1, ['5,5']],
  [2, ['4,4', '5,4', '4,5', '5,5']],
  [3, ['4,4', '5,4', '6,4', '4,5', '5,5', '6,5', '4,6', '5,6', '6,6']],
])('a brush of width %i covers its cells', (weight, cells) => {
  expect(drawn(strokeCells(weight, { x: 5, y: 5 }))).toEqual(new Set(cells))
})

test('a quick stroke has no holes', () => {
  expect(drawn(strokeCells(1, { x: 4, y: 2 }, { x: 0, y: 0 }))).toEqual(new Set(['0,0', '1,1', '2,1', '3,2', '4,2']))
})

test('a stroke that stays in its cell draws nothing beside it', () => {
  expect(drawn(strokeCells(3, { x: 4, y: 2 }, { x: 4, y: 2 }))).toEqual(new Set(['4,2']))
})
