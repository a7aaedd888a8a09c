export interface Cell {
  x: number
  y: number
}

/** The cells that the brush covers: at width 2 it grows towards the upper left, at width 3 to all sides. */
function covered({ x, y }: Cell, weight: number): Cell[] {
  const left = weight === 1 ? 0 : -1
  const side = Array.from({ length: weight }, (_, n) => left + n)
  return side.flatMap((down) => side.map((across) => ({ x: x + across, y: y + down })))
}

/**
 * The cells that a stroke fills on its way to the next one, which takes its full width when the stroke goes on from
 * there.
 */
export function strokeCells(weight: number, to: Cell, from?: Cell): Cell[] {
  if (!from) return covered(to, weight)
  const steps = Math.max(Math.abs(to.x - from.x), Math.abs(to.y - from.y))
  const round = weight === 1 ? Math.ceil : Math.floor
  const way = Array.from({ length: steps }, (_, step) => ({
    x: round(from.x + (step * (to.x - from.x)) / steps),
    y: round(from.y + (step * (to.y - from.y)) / steps),
  }))
  return [...way.flatMap((cell) => covered(cell, weight)), to]
}
