import { board, usual } from './board.ts'
import { redrawn } from './redrawn.ts'
import { european } from './regions.ts'
import {
  ARROWS,
  CAPS,
  DIGITS,
  each,
  F1_TO_4,
  F5_TO_8,
  F9_TO_12,
  FN_ON_THE_LEFT,
  FUNCTION_ROW,
  functionRow,
  LOW_ARROWS,
  NUMBERS,
  SHIFT,
  SPACE,
  SPACE_PARTS,
  TAB,
  two,
  wide,
  withColumn,
} from './rows.ts'
import { CLOSE_FUNCTION_ROW, TEMPLATE } from './template.ts'
import { across, down, rewired } from './wiring.ts'

const RIGHT_OF_SPACE = 'RAlt Fn RCtrl'

/** Every key at one pitch: three keys or more after F12, the column close to the main block, the arrows in their rows. */
export const even = (afterF12: string, column: string, bottomRow?: string): string => `
  Esc ${F1_TO_4} ${F5_TO_8} ${F9_TO_12} ${afterF12}
  ${withColumn(NUMBERS, column, bottomRow).trim()}`

/** The function row in groups, and the arrows and the column, which begins in that row, a little apart. */
export function spaced(afterF12: string, column: string, rightOfSpace = RIGHT_OF_SPACE): string {
  const [top, first, second, third, fourth] = column.split(' ')
  return `
    ${functionRow(afterF12)} _:.5 ${top}

    ${NUMBERS} _:.5 ${first}
    ${TAB} _:.5 ${second}
    ${CAPS} _:.5 ${third}
    ${SHIFT} RShift:1.75 _:.25 Up! _:.25 ${fourth}
    ${SPACE} ${rightOfSpace} _:.25 ${LOW_ARROWS}`
}

const SPREAD = `Esc _:.5 ${F1_TO_4} _:.5 ${F5_TO_8} _:.5 ${F9_TO_12} _:.5`
const K82 = `
  ${SPREAD} Del
  ${withColumn(NUMBERS, 'Home End PgUp PgDn')}`
const k82 = rewired(TEMPLATE, CLOSE_FUNCTION_ROW, down(78, 'Del'), down(85, 'Home End PgUp PgDn'))
const k84 = rewired(
  TEMPLATE,
  CLOSE_FUNCTION_ROW,
  down(78, 'PrtSc'),
  down(84, 'Pause Ins End PgUp PgDn'),
  down(90, 'Del'),
)
const K84C = even('PrtSc Pause Del', 'Home PgUp PgDn End')
const K84D = even('PrtSc Ins Del', 'Home End PgUp PgDn')

/** Boards with a function row and one or two columns of keys right of the main block. */
export const SEVENTY_FIVE = {
  /** Function row and arrows half as high as the other keys. */
  k79: usual(
    `
      ${each(`Esc ${F1_TO_4} ${F5_TO_8} ${F9_TO_12} Ins Del`, ':.967=36x19')}
      ~ ${DIGITS} Backspace:1.5
      Tab:1.4 Q W E R T Y U I O P [ ] |:1.1
      Caps:1.5 A S D F G H J K L ; ' Enter:2
      ${SHIFT} RShift:2.25
      LCtrl Fn LWin LAlt Space:5.5 RAlt RCtrl
      _:12.5 Up=36x17
      _:11.5 ${each(ARROWS, '=36x17')}`,
    { measures: { deltX: 129, deltY: 26, pitch: 42.5, key: [37, 37], tops: [0, 26, 68, 111, 153, 196, 196, 216] } },
  ),
  k80a: usual(spaced('', '_ Del PgUp PgDn Home', two('Fn RCtrl'))),
  k80b: usual(spaced('', '_ Del PgUp PgDn End', two('Fn RCtrl'))),
  k80c: usual(spaced('', 'Del PgUp PgDn _ _')),
  k81a: usual(spaced('', '_ Ins Del PgUp PgDn')),
  k81b: usual(spaced('Del', '_ Home PgUp PgDn _')),
  k81c: usual(spaced('Home', '_ Del PgUp PgDn _')),
  k81d: usual(spaced('Del', '_ Home PgUp PgDn End', two('RAlt Fn'))),
  k82: board(k82, K82),
  k82iso: board(k82, european(K82)),
  k82a: usual(spaced('Home End', 'Del PgUp PgDn _ _')),
  k82b: usual(spaced('Del', '_ Ins End PgUp PgDn')),
  k82c: usual(spaced('Del', '_ Home PgUp PgDn End')),
  k82d: usual(spaced('PrtSc', 'Del Ins PgUp PgDn _')),
  /** Fn in the function row. */
  k82f: usual(`
    Esc:1.5 ${F1_TO_4} ${F5_TO_8} ${F9_TO_12} Fn Del:1.5
    ${NUMBERS} Home
    ${TAB} PgUp
    ${CAPS} PgDn
    ${SHIFT} RShift:1.25 Up:1.25 End:1.25
    ${SPACE} RAlt:1.25 RCtrl Left:1.25 Down:1.25 Right:1.25`),
  k83: usual(spaced('Del', 'Ins Home PgUp PgDn End')),
  k83a: usual(spaced('Ins', 'Del Home End PgUp PgDn')),
  k83b: usual(spaced('Del', 'PrtSc Home End PgUp PgDn')),
  k83c: usual(`
    ${FUNCTION_ROW} _:.25 PrtSc ScrLk

    ${NUMBERS} _:.25 Ins PgUp
    ${TAB} _:.25 Del PgDn
    ${CAPS}
    ${SHIFT} RShift:2.75 _:.25 Up
    ${SPACE} ${wide(RIGHT_OF_SPACE)} _:.5 ${ARROWS}`),
  k83d: usual(`
    ${functionRow('Del')}

    ${NUMBERS}
    ${TAB} _:.25 Home PgUp
    ${CAPS} _:.25 End PgDn
    ${SHIFT} RShift:2.75 _:.25 Up!
    ${SPACE} RAlt Fn App RCtrl _:.25 ${LOW_ARROWS}`),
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
    even('PrtSc Pause Del', 'Ins End PgUp PgDn'),
  ),
  k84c: usual(K84C),
  k84ciso: usual(european(K84C)),
  k84d: usual(K84D),
  k84diso: usual(european(K84D)),
  k84e: usual(even('PrtSc Pause Del', 'Home End PgUp PgDn')),
  k84f: usual(even('PrtSc ScrLk Pause', 'Home Del PgUp PgDn')),
  k84g: usual(redrawn(K84C, ['Fn RCtrl', 'RCtrl Fn'])),
  k84h: usual(`
    Esc _:.25 ${F1_TO_4} ${F5_TO_8} ${F9_TO_12}
    ${NUMBERS} PrtSc Pause
    ${TAB} Home PgUp
    ${CAPS} End PgDn
    ${SHIFT} RShift:2.75 Up Del
    _:.75 LCtrl:1.25 LWin LAlt:1.25 Space:6.25 RAlt:1.25 Fn RCtrl:1.25 ${ARROWS}`),
  /** The space bar in one part or in three: the lower caps stand in for the long one. */
  k84t: usual(`
    ${even('PrtSc ScrLk Del', 'Home End PgUp PgDn', `${FN_ON_THE_LEFT} RAlt:1.25 RCtrl ${ARROWS}`)}

    _:4.5 ${SPACE_PARTS}`),
  k85a: usual(even('PrtSc Ins Del', 'Home End PgUp PgDn', `LCtrl Fn LWin LAlt Space:6 RAlt App RCtrl ${ARROWS}`)),
  k85b: usual(
    even(
      'PrtSc Del LightLoop',
      'PgUp PgDn Home End',
      `LCtrl:1.25 Fn:1.25 LAlt LWin:1.25 Space:5 RWin:1.25 RAlt RCtrl ${ARROWS}`,
    ),
  ),
  /** Fn and the volume keys in the outer column. */
  k85c: usual(`
    ${FUNCTION_ROW}

    ${NUMBERS} _:.5 Ins _:.25 Home
    ${TAB} _:.5 Del _:.25 End
    ${CAPS} _:.5 PgUp _:.25 PgDn
    ${SHIFT} RShift:1.75 _:.5 Up Fn _:.25 VolUp
    ${SPACE} RAlt:1.25 RCtrl:1.25 _ Left Down Right _:.25 VolDown`),
}
