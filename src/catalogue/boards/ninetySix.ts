import { board, usual } from './board.ts'
import { redrawn } from './redrawn.ts'
import { european, GERMAN } from './regions.ts'
import {
  ARROWS,
  CAPS,
  F1_TO_4,
  F5_TO_8,
  F9_TO_12,
  FN_ON_THE_LEFT,
  FUNCTION_ROW,
  functionRow,
  LOW_ARROWS,
  MUTING,
  NUMBERS,
  PLAYING,
  SHIFT,
  SPACE,
  SPACE_PARTS,
  TAB,
  two,
  WITHOUT_PUSH,
  wide,
} from './rows.ts'
import { CLOSE_FUNCTION_ROW, TEMPLATE } from './template.ts'
import { usualWiring } from './usualWiring.ts'
import { across, down, rewired } from './wiring.ts'

const k98 = rewired(
  TEMPLATE,
  down(84, 'Del NumLk Num7 Num4 Num1'),
  down(90, 'Ins Num/ Num8 Num5 Num2 Num0'),
  down(96, 'PgUp Num* Num9 Num6 Num3 Num.'),
  down(102, 'PgDn Num- Num+ NumEnter'),
)
const k97 = rewired(k98, CLOSE_FUNCTION_ROW, across(84, 'Del PgUp PgDn _'))

/** The number pad a little apart; the arrow keys reach under its first column. */
const spaced = (afterF12: string, aboveThePad: string, rightOfSpace = 'RAlt Fn RCtrl') => `
  ${functionRow(afterF12)} _:.5 ${aboveThePad}

  ${NUMBERS} _:.5 NumLk Num/ Num* Num-
  ${TAB} _:.5 Num7 Num8 Num9 Num+:1x2
  ${CAPS} _:.5 Num4 Num5 Num6
  ${SHIFT} RShift:1.75 _:.25 Up! _:.25 Num1 Num2 Num3 NumEnter:1x2
  ${SPACE} ${rightOfSpace} _:.25 ${LOW_ARROWS} _:.25 Num0 Num.`

/** Every key at one pitch. */
const even = (afterF12: string) => `
  Esc ${F1_TO_4} ${F5_TO_8} ${F9_TO_12} ${afterF12}
  ${NUMBERS} NumLk Num/ Num* Num-
  ${TAB} Num7 Num8 Num9 Num+:1x2
  ${CAPS} Num4 Num5 Num6
  ${SHIFT} RShift:1.75 Up Num1 Num2 Num3 NumEnter:1x2
  ${SPACE} RAlt Fn RCtrl ${ARROWS} Num0 Num.`

const K100A = even('PrtSc Ins Home Del PgUp PgDn')
export const K98 = spaced('', 'Del Ins PgUp PgDn')
/** Without Num Lock: the last column of the pad begins one row lower, under a knob. */
const K96N = redrawn(
  spaced('Del', `PgUp PgDn _:.5 ${MUTING}`, two('RAlt Fn')),
  ['NumLk Num/ Num* Num-', 'Num/ Num*'],
  ['Num+:1x2', 'Num-'],
  ['Num6', 'Num6 Num+'],
)
const K100E = spaced('Ins Del', 'Home End PgUp PgDn')

/** A column between the main block and the pad, with the arrows below it. */
function withMiddle(column: string, aboveThePad: string, rightOfSpace = `${wide('RAlt Fn RCtrl')} _:.5`) {
  const [top, second, third] = column.split(' ')
  return `
    ${FUNCTION_ROW} _:.25 ${top} _:.25 ${aboveThePad}

    ${NUMBERS} _:.25 ${second} _:.25 NumLk Num/ Num* Num-
    ${TAB} _:.25 ${third} _:.25 Num7 Num8 Num9 Num+:1x2
    ${CAPS} _:1.5 Num4 Num5 Num6
    ${SHIFT} RShift:2.75 _:.25 Up! _:.25 Num1 Num2 Num3 NumEnter:1x2
    ${SPACE} ${rightOfSpace} ${LOW_ARROWS} _:.25 Num0 Num.`
}

/** Boards with a number pad close to the main block, and the keys between the two in the function row. */
export const NINETY_SIX = {
  k94: usual(spaced('', '', 'RAlt Fn Del')),
  /** The pad in three columns. */
  k94a: usual(
    redrawn(
      spaced('', 'Del Num+ Num-'),
      ['NumLk Num/ Num* Num-', 'NumLk Num/ Num*'],
      ['Num9 Num+:1x2', 'Num9'],
      ['NumEnter:1x2', ''],
    ),
  ),
  k96a: usual(spaced('Del', 'Home Ins', two('RAlt Fn'))),
  k96b: usual(spaced('', '_ _ PrtSc Del')),
  k96r: usual(spaced('Del', `_:3 ${MUTING}`)),
  k96n: usual(K96N),
  k96niso: usual(european(K96N)),
  k97: board(k97, spaced('', '_ Del PgUp PgDn')),
  /** Without the positions of the European keys. */
  k97a: board(rewired(k97, down(10, '_'), down(75, '_')), spaced('', '_ Del PgUp PgDn')),
  k97b: usual(spaced('', 'Del Ins PgUp PgDn', two('Fn RCtrl'))),
  k97c: usual(spaced('', 'Ins Del PgUp PgDn', two('Fn RCtrl'))),
  k97d: usual(spaced('', 'Del Ins PgUp PgDn', two('RAlt Fn'))),
  k97p: usual(spaced('', `Del PrtSc _:.5 ${PLAYING}`)),
  k97r: usual(spaced('', `Del Ins _ ${MUTING}`)),
  k97ar: usual(spaced('PrtSc Del', `_:3 ${MUTING}`)),
  k97t: usual(spaced('Ins', `Del _:2 ${WITHOUT_PUSH}`)),
  k98: board(k98, K98),
  k98de: usual(european(K98), { legends: GERMAN }),
  k98a: usual(spaced('', 'PgUp PgDn Del Ins')),
  k98c: usual(spaced('PrtSc', 'Ins Del PgUp PgDn', two('Fn RCtrl'))),
  k98e: usual(spaced('Del', 'Home End PgUp PgDn', two('RAlt Fn'))),
  k98f: usual(spaced('Fn', 'Del Ins PgUp PgDn', two('RAlt RCtrl'))),
  /** The order of a Mac's keys. */
  k98m: usual(spaced('Fn', 'Del Ins PgUp PgDn', two('RWin RAlt'))),
  k98g: usual(spaced('Del', 'Home Ins PgUp PgDn', two('RAlt Fn'))),
  k98h: usual(spaced('Del', 'Home Ins PgUp PgDn', two('Fn RCtrl'))),
  k98i: usual(spaced('PrtSc', 'Del Ins PgUp PgDn', two('Fn RCtrl'))),
  k98j: usual(spaced('Del', 'Ins Home PgUp PgDn', two('RAlt Fn'))),
  k98k: usual(spaced('', 'Calculator VolDown VolUp Mute'), {
    legends: { Calculator: 'M1', VolDown: 'M2', VolUp: 'M3', Mute: 'M4' },
  }),
  k98l: usual(even('Del PrtSc ScrLk Pause')),
  k98r: usual(spaced('', `Del PgUp PgDn ${MUTING}`)),
  k98p: usual(spaced('', `Del PgUp PgDn ${PLAYING}`)),
  k98q: usual(spaced('', 'Del PgUp PgDn <VolDown,(Play),VolUp>')),
  k98t: usual(spaced('', `Del PgUp PgDn ${WITHOUT_PUSH}`)),
  /** A dot display over the function row. */
  k98d: board(k98, `_:2 <Display>:12\n${K98}`),
  k99a: usual(spaced('PrtSc', 'Del Ins PgDn PgUp')),
  k99b: usual(redrawn(spaced('', 'Del Ins PgDn PgUp'), ['LShift:2.25', 'LShift:1.25 Iso'])),
  k99c: usual(spaced('Del', 'Ins Home PgUp PgDn')),
  k99d: usual(spaced('Del', 'Home Ins PgUp PgDn')),
  k99e: usual(spaced('Del', 'Ins Home PgDn PgUp')),
  /** The space bar in one part or in three, and a knob beside it. */
  k99s: usual(`
    ${redrawn(spaced('Del', 'PgUp PgDn Home End'), [SPACE, FN_ON_THE_LEFT], ['RAlt Fn RCtrl', `RAlt:1.25 ${MUTING}`])}

    _:4.5 ${SPACE_PARTS}`),
  k100a: usual(K100A),
  /** For the 112 positions of the first lines: Page Down is wired beside Esc. */
  k100af: board(rewired(usualWiring(K100A), down(6, 'PgDn'), down(114, '_')), K100A, { positions: 112 }),
  k100b: usual(even('PrtSc Del Home End PgUp PgDn')),
  k100c: usual(even('PrtSc Home Del End PgUp PgDn')),
  k100d: usual(even('PrtSc Del Ins Home PgUp PgDn')),
  k100e: usual(K100E),
  /** Buttons on the left side of the case. */
  k98b: usual(
    redrawn(
      K100E.trim().replaceAll(/^ *(?=\S)/gm, '_:.4 '),
      ['_:.4 ~', '{VolUp}:.4 ~'],
      ['_:.4 Tab', '{VolDown}:.4 Tab'],
      ['_:.4 Caps', '{*Microphone}:.4 Caps'],
    ),
  ),
  k101: usual(withMiddle('PrtSc Ins Del', 'Home End PgUp PgDn')),
  k101a: usual(withMiddle('Ins Del _', 'PrtSc ScrLk PgUp PgDn', 'RAlt Fn App RCtrl _:.25')),
  k99r: usual(withMiddle('Del PgUp PgDn', `Calculator _:2 ${MUTING}`)),
  k102: usual(`
    Esc ${F1_TO_4} ${F5_TO_8} ${F9_TO_12} PrtSc Ins Del
    ${NUMBERS} Home _:.25 NumLk Num/ Num* Num-
    ${TAB} End _:.25 Num7 Num8 Num9 Num+:1x2
    ${CAPS} PgUp _:.25 Num4 Num5 Num6
    ${SHIFT} RShift:1.75 Up PgDn _:.25 Num1 Num2 Num3 NumEnter:1x2
    LCtrl Fn LWin LAlt Space:6 RAlt App RCtrl ${ARROWS} _:.25 Num0:2 Num.`),
}
