import { expect, it } from 'vitest'
import { musicLevels } from './musicLevels.ts'

/** A spectrum of one level, with other levels in some bins. */
const spectrum = (level: number, peaks: Record<number, number> = {}) =>
  Array.from({ length: 1024 }, (_, bin) => peaks[bin] ?? level)

it.each([
  ['silence', spectrum(80), 6, {}],
  ['a loud tone', spectrum(20, { 27: 220, 30: 120, 58: 70 }), 6, { 27: 6, 30: 3, 58: 2 }],
  ['a louder tone that the device does not show', spectrum(20, { 10: 220, 40: 120 }), 9, { 40: 5 }],
  ['a bin under the quietest', spectrum(50, { 45: 10, 50: 150 }), 6, { 50: 6 }],
])('gives 32 levels of %s', (_, bytes, highest, expected) => {
  const levels = musicLevels(bytes, highest)
  expect(levels).toHaveLength(32)
  expect(Object.fromEntries(levels.map((level, at) => [at + 27, level]).filter(([, level]) => level))).toEqual(expected)
})
