import type { KeyLayoutEntry } from '../../../../catalogue/boards/drawing.ts'

/** The size of the area that a layout covers, from its origin to the far edges of the outermost keys. */
export function layoutToPicSize(keys: readonly Pick<KeyLayoutEntry, 'x' | 'y' | 'w' | 'h'>[]): {
  w: number
  h: number
} {
  const right = Math.max(...keys.map(({ x }) => x))
  const bottom = Math.min(...keys.map(({ y }) => y))
  return {
    w: right + Math.max(...keys.filter(({ x }) => x === right).map(({ w }) => w)),
    h: -bottom + Math.max(...keys.filter(({ y }) => y === bottom).map(({ h }) => h)),
  }
}
