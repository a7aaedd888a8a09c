import { board, usual } from './board.ts'
import { redrawn } from './redrawn.ts'
import { european, GERMAN } from './regions.ts'
import {
  ARROWS,
  CAPS,
  FUNCTION_ROW,
  functionRow,
  LOW_ARROWS,
  MUTING,
  NUMBERS,
  SHIFT,
  SPACE,
  TAB,
  wide,
} from './rows.ts'
import { CLOSE_FUNCTION_ROW, TEMPLATE } from './template.ts'
import { across, down, rewired } from './wiring.ts'

export const TENKEYLESS_WIRING = rewired(
  TEMPLATE,
  across(59, 'RAlt RWin Fn _ RCtrl Left Down Right'),
  across(76, '_ RShift'),
  down(84, 'PrtSc Ins Del _ _'),
  down(90, 'ScrLk Home End _ Up'),
  down(96, 'Pause PgUp PgDn'),
)

export const tenkeyless = (rightOfSpace: string, aboveUp = '', topRight = 'PrtSc ScrLk Pause') => `
  ${FUNCTION_ROW} _:.25 ${topRight}

  ${NUMBERS} _:.25 Ins Home PgUp
  ${TAB} _:.25 Del End PgDn
  ${CAPS} ${aboveUp}
  ${SHIFT} RShift:2.75 _:1.25 Up
  ${SPACE} ${rightOfSpace} _:.25 ${ARROWS}`

const WIN_THEN_FN = wide('RAlt RWin Fn RCtrl')
const APP_THEN_FN = wide('RAlt App Fn RCtrl')
const FN_THEN_APP = wide('RAlt Fn App RCtrl')

const K85 = `
  ${FUNCTION_ROW} _:.25 PrtSc ScrLk

  ${NUMBERS} _:.25 Ins Home
  ${TAB} _:.25 Del End
  ${CAPS} _:.25 PgUp PgDn
  ${SHIFT} RShift:2.75 _:.25 Up!
  ${SPACE} ${wide('RAlt Fn RCtrl')} _:.5 ${LOW_ARROWS}`

/** Boards with all keys but the number pad, or with all but that and some of the keys between. */
export const TENKEYLESS = {
  k83n: usual(redrawn(K85, ['PrtSc ScrLk', ''])),
  /** Nothing between the function row and the arrows. */
  k83o: usual(`
    ${functionRow('PrtSc ScrLk')} _:.25 Ins Home Pause

    ${NUMBERS}
    ${TAB}
    ${CAPS}
    ${SHIFT} RShift:2.75 _:1.25 Up
    ${SPACE} ${FN_THEN_APP} _:.25 ${ARROWS}`),
  k85: usual(K85),
  k86r: usual(tenkeyless(FN_THEN_APP, '', `_:2 ${MUTING}`)),
  k87: board(TENKEYLESS_WIRING, tenkeyless(WIN_THEN_FN)),
  k87iso: board(TENKEYLESS_WIRING, european(tenkeyless(WIN_THEN_FN))),
  k87de: board(TENKEYLESS_WIRING, european(tenkeyless(WIN_THEN_FN)), { legends: GERMAN }),
  k87a: board(
    rewired(
      TEMPLATE,
      CLOSE_FUNCTION_ROW,
      across(59, 'RAlt App Fn RCtrl _ Left Down Right'),
      across(78, 'PrtSc ScrLk Pause'),
      down(82, '_'),
      down(85, 'Ins Del _ _'),
      down(91, 'Home End _ Up'),
      down(96, 'PgUp _ PgDn'),
    ),
    tenkeyless(APP_THEN_FN),
  ),
  /** The same keys with other words on them. */
  k87p: usual(tenkeyless(APP_THEN_FN), { legends: { PrtSc: 'POWER', ScrLk: 'SLEEP', Pause: 'WAKE' } }),
  k87b: usual(tenkeyless(FN_THEN_APP)),
  k87biso: usual(european(tenkeyless(FN_THEN_APP))),
  k87c: usual(tenkeyless(wide('RAlt Fn RWin RCtrl'))),
  /** The order of a Mac's keys. */
  k87m: usual(tenkeyless(wide('RWin RAlt Fn RCtrl'))),
  k87f: usual(tenkeyless(wide('RAlt RFn App RCtrl'))),
  k87r: board(rewired(TENKEYLESS_WIRING, down(108, 'VolDown VolUp Mute')), tenkeyless(WIN_THEN_FN, `_:2.25 ${MUTING}`)),
  /** A knob that can only be pushed, above the board. */
  k88m: usual(`_:17.25 <Mute>\n${tenkeyless(FN_THEN_APP)}`),
  /** The function row close to the number row. */
  k88: usual(`
    ${functionRow('PrtSc ScrLk')} _:.25 Pause
    ${NUMBERS} _:.25 Ins Home PgUp
    ${TAB} _:.25 Del End PgDn
    ${CAPS}
    ${SHIFT} RShift:2.75 _:1.25 Up
    ${SPACE} RAlt RWin Fn App RCtrl _:.25 ${ARROWS}`),
  /** One more key beside each Shift. */
  k89: usual(redrawn(tenkeyless(FN_THEN_APP), ['LShift:2.25', 'LShift:1.25 Iso'], ['RShift:2.75', 'Ro RShift:1.75'])),
}
