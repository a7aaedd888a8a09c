import { type DeviceLayout, drawn, type Look } from './drawing.ts'
import { usualWiring } from './usualWiring.ts'
import { type KeyMatrix, keyMatrix, type Wiring } from './wiring.ts'

export interface Board {
  matrix: KeyMatrix
  layout: DeviceLayout
}

export interface BoardOptions extends Look {
  positions?: 112 | 128 | 160
}

/** Matrix and layout are worked out at first use: a page needs one board of many. */
function lazily(wiring: () => Wiring, drawing: string, { positions = 128, ...look }: BoardOptions = {}): Board {
  let matrix: KeyMatrix | undefined
  let layout: DeviceLayout | undefined
  return {
    get matrix() {
      matrix ??= keyMatrix(wiring(), positions)
      return matrix
    },
    get layout() {
      layout ??= drawn(drawing, look)
      return layout
    },
  }
}

/** A board that is wired in its own way. */
export const board = (wiring: Wiring, drawing: string, options?: BoardOptions): Board =>
  lazily(() => wiring, drawing, options)

/** A board whose wiring follows from its drawing. */
export const usual = (drawing: string, options?: BoardOptions): Board =>
  lazily(() => usualWiring(drawing), drawing, options)
