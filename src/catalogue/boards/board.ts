import { type DeviceLayout, drawn, type Measures } from './drawing.ts'
import type { Legends } from './keys.ts'
import { type KeyMatrix, keyMatrix, type Wiring } from './wiring.ts'

export interface Board {
  matrix: KeyMatrix
  layout: DeviceLayout
}

export interface BoardOptions {
  measures?: Measures
  legends?: Legends
  positions?: 112 | 128 | 160
}

/** Matrix and layout are worked out at first use: a page needs one board of many. */
export function board(wiring: Wiring, drawing: string, options: BoardOptions = {}): Board {
  let matrix: KeyMatrix | undefined
  let layout: DeviceLayout | undefined
  return {
    get matrix() {
      matrix ??= keyMatrix(wiring, options.positions ?? 128)
      return matrix
    },
    get layout() {
      layout ??= drawn(drawing, options.measures, options.legends)
      return layout
    },
  }
}
