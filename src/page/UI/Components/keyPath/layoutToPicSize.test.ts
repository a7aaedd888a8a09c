import { expect, test } from 'vitest'
import { layoutToPicSize } from './layoutToPicSize.ts'

test('a layout covers the area up to the far edges of its outermost keys', () => {
  const keys = [
    { x: 0, y: 0, w: 40, h: 40 },
    { x: 50, y: -50, w: 90, h: 40 },
    { x: 50, y: 0, w: 60, h: 40 },
  ]
  expect(layoutToPicSize(keys)).toEqual({ w: 140, h: 90 })
})
