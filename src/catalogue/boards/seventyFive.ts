import { board } from './board.ts'
import { european } from './regions.ts'
import { ARROWS, F1_TO_4, F5_TO_8, F9_TO_12, NUMBERS, SPREAD, withColumn } from './rows.ts'
import { CLOSE_FUNCTION_ROW, TEMPLATE } from './template.ts'
import { across, down, rewired } from './wiring.ts'

const close = rewired(TEMPLATE, CLOSE_FUNCTION_ROW)
const seventyFive = (functionRow: string, column: [string, string, string, string]) => `
  ${functionRow}
  ${withColumn(NUMBERS, column)}`

const LESS_SPREAD = `Esc _:.25 ${F1_TO_4} _:.25 ${F5_TO_8} _:.25 ${F9_TO_12} _:.25`

const k82 = rewired(close, down(78, 'Del'), down(85, 'Home End PgUp PgDn'))
const K82 = seventyFive(`${SPREAD} Del`, ['Home', 'End', 'PgUp', 'PgDn'])
const k84 = rewired(close, down(78, 'PrtSc'), down(84, 'Pause Ins End PgUp PgDn'), down(90, 'Del'))

/** Boards with a function row and one column of keys right of the main block. */
export const SEVENTY_FIVE = {
  k82: board(k82, K82),
  k82iso: board(k82, european(K82)),
  k82r: board(
    rewired(TEMPLATE, down(84, 'Mute Ins'), down(90, 'VolUp VolDown')),
    seventyFive(`${SPREAD} <VolDown,Mute,VolUp>`, ['Ins', 'Del', 'PgUp', 'PgDn']),
  ),
  k83: board(
    rewired(TEMPLATE, down(84, 'Del Home PgUp PgDn End'), down(90, 'Ins')),
    seventyFive(`${LESS_SPREAD} Del Ins`, ['Home', 'PgUp', 'PgDn', 'End']),
  ),
  /** Measured on its picture; the arrow keys stand a little higher than the bottom row. */
  k84: board(
    k84,
    `
      Esc ${F1_TO_4} ${F5_TO_8} ${F9_TO_12} PrtSc Pause Del
      ~ 1 2 3 4 5 6 7 8 9 0 - = Backspace:2=74 Ins
      Tab:1.5=53 Q W E R T Y U I O P [ ] |:1.5=53 End
      Caps:1.75=65 A S D F G H J K L ; ' Enter:2.25=86 PgUp
      LShift:2.25=87 Z X C V B N M , . / RShift:1.75=63 Up PgDn
      LCtrl=44@0 LWin=44@59 LAlt=44@119 Space=265@178 RAlt@454 Fn@499 RCtrl@545
      _:13 ${ARROWS}`,
    { measures: { deltX: 80, deltY: 8, pitch: 45.4, key: [30, 33], tops: [0, 45, 91, 136, 181, 226, 224] } },
  ),
  /** The bottom row's keys stand side by side in the matrix too. */
  k84v: board(
    rewired(k84, across(11, 'LWin LAlt _ Space RAlt Fn RCtrl Left Down Right _ _ _ _')),
    seventyFive(`Esc ${F1_TO_4} ${F5_TO_8} ${F9_TO_12} PrtSc Pause Del`, ['Ins', 'End', 'PgUp', 'PgDn']),
  ),
  k84r: board(
    rewired(close, down(78, 'Del'), down(84, 'Mute Home PgUp PgDn End'), down(90, 'VolUp VolDown')),
    seventyFive(`${LESS_SPREAD} Del <VolDown,Mute,VolUp>`, ['Home', 'PgUp', 'PgDn', 'End']),
  ),
  /** Pressing the knob makes it turn the backlight. */
  k84b: board(
    rewired(
      TEMPLATE,
      down(84, 'KnobMode Del Home PgUp PgDn'),
      down(90, 'VolUp VolDown'),
      down(96, 'LightUp LightDown'),
    ),
    seventyFive(`${SPREAD} <VolDown,KnobMode,VolUp>`, ['Del', 'Home', 'PgUp', 'PgDn']),
  ),
  /** A mouse wheel in the bottom row; pressing it is the right Ctrl. */
  k82w: board(rewired(k82, down(90, 'WheelUp WheelDown')), K82.replace('RCtrl', '<WheelUp,RCtrl,WheelDown>')),
}
