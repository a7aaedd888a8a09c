import type { Board } from './board.ts'
import { COMPACT } from './compact.ts'
import { FIRST_LINES } from './firstLines.ts'
import { FULL_SIZE } from './fullSize.ts'
import { MOUSE } from './mouse.ts'
import { NINETY_SIX } from './ninetySix.ts'
import { PADS } from './pads.ts'
import { RO100 } from './ro100.ts'
import { SEVENTY_FIVE } from './seventyFive.ts'
import { SPLIT } from './split.ts'
import { TENKEYLESS } from './tenkeyless.ts'
import { TWO_FUNCTION_ROWS } from './twoFunctionRows.ts'

/**
 * Every board by the name that stands in its models' device names. The matrices are this project's own: a real
 * keyboard's goes in here before its keys are written.
 */
export const BOARDS = {
  ...FIRST_LINES,
  ...COMPACT,
  ...SEVENTY_FIVE,
  ...TENKEYLESS,
  ...NINETY_SIX,
  ...FULL_SIZE,
  ...TWO_FUNCTION_ROWS,
  ...SPLIT,
  ...PADS,
  ...RO100,
  mouse: MOUSE,
} satisfies Record<string, Board>

export type BoardName = keyof typeof BOARDS
