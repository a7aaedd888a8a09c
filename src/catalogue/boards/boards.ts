import type { Board } from './board.ts'
import { COMPACT } from './compact.ts'
import { FIRST_LINES } from './firstLines.ts'
import { FULL_SIZE } from './fullSize.ts'
import { MOUSE } from './mouse.ts'
import { NINETY_SIX } from './ninetySix.ts'
import { PADS } from './pads.ts'
import { RO100 } from './ro100.ts'
import { SEVENTY_FIVE } from './seventyFive.ts'
import { SEVENTY_FIVE_KNOB } from './seventyFiveKnob.ts'
import { SIXTY_FIVE } from './sixtyFive.ts'
import { SPLIT } from './split.ts'
import { TENKEYLESS } from './tenkeyless.ts'
import { TWO_FUNCTION_ROWS } from './twoFunctionRows.ts'

/**
 * Every board by the name that stands in its models' device names: `k` and about as many keys as it has, and letters
 * that tell boards of one size apart (`iso`, `de`, `uk`, `br` and `jp` their region). The matrices are this project's
 * own: a real keyboard's goes in here before its keys are written.
 */
export const BOARDS = {
  ...FIRST_LINES,
  ...COMPACT,
  ...SIXTY_FIVE,
  ...SEVENTY_FIVE,
  ...SEVENTY_FIVE_KNOB,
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
