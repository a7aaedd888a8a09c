import { board } from './board.ts'
import { ARROWS, CAPS, NUMBERS, SHIFT, SPACE, SPREAD, TAB } from './rows.ts'
import { CLOSE_FUNCTION_ROW, TEMPLATE } from './template.ts'
import { across, down, rewired } from './wiring.ts'

const k98 = rewired(
  TEMPLATE,
  down(84, 'Del NumLk Num7 Num4 Num1'),
  down(90, 'Ins Num/ Num8 Num5 Num2 Num0'),
  down(96, 'PgUp Num* Num9 Num6 Num3 Num.'),
  down(102, 'PgDn Num- Num+ NumEnter'),
)
const k97 = rewired(k98, CLOSE_FUNCTION_ROW, across(84, 'Del PgUp PgDn _'))

const besidePad = (aboveThePad: string) => `
  ${SPREAD} ${aboveThePad}

  ${NUMBERS} NumLk Num/ Num* Num-
  ${TAB} Num7 Num8 Num9 Num+:1x2
  ${CAPS} Num4 Num5 Num6
  ${SHIFT} RShift:1.75 Up Num1 Num2 Num3 NumEnter:1x2
  ${SPACE} RAlt Fn RCtrl ${ARROWS} Num0 Num.`

export const K98 = besidePad('Del Ins PgUp PgDn')

/** Boards with a number pad close to the main block. */
export const NINETY_SIX = {
  k97: board(k97, besidePad('_ Del PgUp PgDn')),
  /** Without the positions of the European keys. */
  k97a: board(rewired(k97, down(10, '_'), down(75, '_')), besidePad('_ Del PgUp PgDn')),
  k98: board(k98, K98),
  k98r: board(
    rewired(k98, down(102, 'Mute'), down(108, 'VolDown VolUp')),
    besidePad('Del Ins PgUp <VolDown,Mute,VolUp>'),
  ),
  /** A dot display over the function row. */
  k98d: board(k98, `_:2 <Display>:12\n${K98}`),
  /** Buttons on the left side of the case. */
  k98b: board(
    rewired(k98, down(108, 'VolUp VolDown')),
    `
      _:.4 ${SPREAD} Del Ins PgUp PgDn

      _:.4 ${NUMBERS} NumLk Num/ Num* Num-
      {VolUp}:.4 ${TAB} Num7 Num8 Num9 Num+:1x2
      {VolDown}:.4 ${CAPS} Num4 Num5 Num6
      {Microphone}:.4 ${SHIFT} RShift:1.75 Up Num1 Num2 Num3 NumEnter:1x2
      _:.4 ${SPACE} RAlt Fn RCtrl ${ARROWS} Num0 Num.`,
  ),
}
