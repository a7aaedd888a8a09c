/*
 * Writes the mouse out by hand instead of deriving it from a drawing: sixteen matrix entries of
 * four numbers, flattened into one frozen list of 64, and a layout of five buttons.
 */
import { MouseKey } from '../../contract/profile.ts'
import type { Board } from './board.ts'
import type { KeyLayoutEntry } from './drawing.ts'

/**
 * Buttons share one size, 22 by 22; `x` and `y` need no shift, because `delt` is zero.
 */
const button = (mark: string, keyName: string, value: MouseKey, x: number, y: number): KeyLayoutEntry => ({
  keyName,
  value,
  x,
  y,
  w: 22,
  h: 22,
  mark,
})

/** The mouse. Its buttons stand on the mouse page itself: left = x, top = y. */
export const MOUSE = {
  matrix: Object.freeze(
    [
      [0, 0, 240, 0],
      [0, 0, 241, 0],
      [0, 0, 242, 0],
      [0, 0, 243, 0],
      [0, 0, 244, 0],
      [19, 0, 0, 0],
      ...Array<number[]>(6).fill([0, 0, 0, 0]),
      [0, 0, 252, 0],
      [0, 0, 253, 0],
      [0, 0, 254, 0],
      [0, 0, 255, 0],
    ].flat(),
  ),
  layout: {
    layout: [
      button('1', '左', MouseKey.Left, 645, 99),
      button('2', '右', MouseKey.Right, 737, 99),
      button('3', '中', MouseKey.Middle, 694, 98),
      button('4', '前进', MouseKey.Forward, 609, 191),
      button('5', '后退', MouseKey.Back, 601, 229),
    ],
    delt: { deltX: 0, deltY: 0 },
  },
} satisfies Board
