import { board } from './board.ts'
import { european, GERMAN } from './regions.ts'
import { ARROWS, CAPS, FUNCTION_ROW, NUMBERS, SHIFT, SPACE, TAB } from './rows.ts'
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

export const tenkeyless = (besideFn: string, aboveUp = '') => `
  ${FUNCTION_ROW} _:.25 PrtSc ScrLk Pause

  ${NUMBERS} _:.25 Ins Home PgUp
  ${TAB} _:.25 Del End PgDn
  ${CAPS} ${aboveUp}
  ${SHIFT} RShift:2.75 _:1.25 Up
  ${SPACE} RAlt:1.25 ${besideFn}:1.25 Fn:1.25 RCtrl:1.25 _:.25 ${ARROWS}`

/** Boards with all keys but the number pad. */
export const TENKEYLESS = {
  k87: board(TENKEYLESS_WIRING, tenkeyless('RWin')),
  k87iso: board(TENKEYLESS_WIRING, european(tenkeyless('RWin'))),
  k87de: board(TENKEYLESS_WIRING, european(tenkeyless('RWin')), { legends: GERMAN }),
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
    tenkeyless('App'),
  ),
  k87r: board(
    rewired(TENKEYLESS_WIRING, down(108, 'VolDown VolUp Mute')),
    tenkeyless('RWin', '_:2.25 <VolDown,Mute,VolUp>'),
  ),
}
