import { expect, test } from 'vitest'
import { byteOf, fieldsOf, spanOf, withSpan } from './triggerByte.ts'

test.each([
  [1, [1, 0, 0, 0], 'once at the first point'],
  [2, [2, 0, 0, 0], 'to the next point'],
  [11, [3, 2, 0, 0], 'to the third point'],
  [47, [3, 3, 2, 0], 'over the whole travel'],
  [65, [1, 0, 0, 1], 'once at both ends'],
])('byte %i acts %s', (byte, fields) => {
  expect(fieldsOf(byte)).toEqual(fields)
  expect(byteOf(fields)).toBe(byte)
})

test('a bar is drawn out and back again, and frees the points that it no longer covers', () => {
  const once = fieldsOf(1)
  const toThird = withSpan(once, 0, 3)
  const toLast = withSpan(toThird, 0, 4)
  expect([toThird, toLast, withSpan(toLast, 0, 1), withSpan(toLast, 0, 2)].map(byteOf)).toEqual([11, 47, 1, 2])
  expect(spanOf(toLast, 0)).toBe(4)
  expect(spanOf([0, 0, 3, 0], 2)).toBe(1)
})
