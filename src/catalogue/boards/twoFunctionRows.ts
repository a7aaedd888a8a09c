import { board } from './board.ts'
import { FULL_SIZE_WIRING, fullSize } from './fullSize.ts'
import { FUNCTION_ROW, wide } from './rows.ts'
import { CLOSE_FUNCTION_ROW, TEMPLATE } from './template.ts'
import { tenkeyless } from './tenkeyless.ts'
import { across, down, rewired } from './wiring.ts'

/** The upper of two function rows: its keys are the second ones in the matrix. */
const UPPER_ROW = `${FUNCTION_ROW} _:.25 PrtSc ScrLk Pause`.replaceAll(/(?<!\S)[^_\s]\S*/g, '$&#1')

/** Boards whose matrices are too long for the ordinary transfer. */
export const TWO_FUNCTION_ROWS = {
  wide: board(
    rewired(
      TEMPLATE,
      CLOSE_FUNCTION_ROW,
      down(10, '_'),
      across(53, 'RAlt RWin'),
      down(75, '_'),
      across(78, 'PrtSc ScrLk Pause'),
      down(85, 'Ins Del _ _'),
      down(91, 'Home End'),
      down(93, 'Esc F1 F2 F3 PgUp PgDn F4 F5 F6 F7 F8 _ F9 F10 F11 F12 PrtSc ScrLk Pause'),
    ),
    `
      ${UPPER_ROW}
      ${tenkeyless(wide('RAlt RWin Fn RCtrl'))}`,
    { positions: 160 },
  ),
  widefull: board(
    rewired(
      FULL_SIZE_WIRING,
      down(114, 'Mute VolDown VolUp Calculator LightUp LightDown'),
      down(120, 'Esc F1 F2 F3 F4 _ F5 F6 F7 F8 _ F9 F10 F11 F12 _ _ _ _ PrtSc ScrLk Pause'),
    ),
    `
      ${UPPER_ROW}
      ${fullSize(wide('RAlt App Fn RCtrl'), 'Calculator Mute VolDown VolUp')}`,
    { positions: 160 },
  ),
}
