import { board } from './board.ts'
import { european, JAPANESE, japanese } from './regions.ts'
import { ARROWS, CAPS, DIGITS, SHIFT, SPACE, TAB, withColumn } from './rows.ts'
import { TEMPLATE } from './template.ts'
import { across, down, rewired, wiredRows } from './wiring.ts'

/** No function row: Esc takes the place of the key left of 1. */
const compact = rewired(TEMPLATE, across(0, '_ _ _ _ _ _ _ _ _ _ _ _ _ _'), down(1, 'Esc'))
const noArrows = rewired(compact, down(82, '_ _'), down(85, '_ _ _ _ _'))
const sixtyFive = rewired(compact, across(53, 'RAlt Fn _'), down(75, '_'), down(85, '~'))
const splitSpace = rewired(sixtyFive, across(35, 'Space _ Space _ Space Fn RCtrl'))

const TOP = `Esc ${DIGITS} Backspace:2`
const WIDE_FN_AND_CTRL = 'Fn:1.25 RCtrl:1.25 _:.5'
const K68 = withColumn(TOP, ['~', 'Del', 'PgUp', 'PgDn'])

/** Boards without a function row. */
export const COMPACT = {
  /** 40 %: without digits too. */
  k45: board(
    wiredRows(
      '_',
      '_',
      'Esc Q W E R T Y U I O P Backspace',
      'Tab A S D F G H J K L ; Enter',
      'LShift Z X C V B N M , . Up RShift',
      'LCtrl LWin LAlt _ Space _ Space _ Fn Left Down Right',
    ),
    `
      Esc Q W E R T Y U I O P Backspace:1.75
      Tab:1.25 A S D F G H J K L ; Enter:1.5
      LShift:1.75 Z X C V B N M , . Up RShift
      LCtrl:1.25 LWin LAlt:1.25 Space:2.25 Space:2.75#1 Fn:1.25 ${ARROWS}`,
  ),
  k61: board(
    rewired(noArrows, across(65, 'App RCtrl Fn')),
    `
      ${TOP}
      ${TAB}
      ${CAPS}
      ${SHIFT} RShift:2.75
      ${SPACE} RAlt:1.25 App:1.25 RCtrl:1.25 Fn:1.25`,
  ),
  k63: board(
    rewired(noArrows, across(70, 'RShift Up /'), across(71, 'Left Down Right'), down(75, 'Enter'), down(81, '_')),
    `
      ${TOP}
      ${TAB}
      ${CAPS}
      LShift:2.25 Z X C V B N M , . RShift:1.75 Up /
      ${SPACE} RAlt Fn ${ARROWS}`,
  ),
  k64: board(
    rewired(
      noArrows,
      across(10, 'Z X C V B N M , . / RShift Up Del'),
      across(11, 'LWin LAlt _'),
      across(59, 'RCtrl Fn Left Down Right'),
      down(75, '_'),
    ),
    `
      ${TOP}
      ${TAB}
      ${CAPS}
      LShift:2 Z X C V B N M , . / RShift Up Del
      ${SPACE} RCtrl Fn ${ARROWS}`,
  ),
  k66: board(
    rewired(sixtyFive, across(53, '_ _ RAlt Fn'), down(85, 'Del PgUp PgDn _')),
    withColumn(TOP, ['Del', 'PgUp', 'PgDn'], `${SPACE} RAlt:1.5 Fn:1.5 ${ARROWS}`),
  ),
  k67: board(
    rewired(sixtyFive, across(53, '_ _ RAlt Fn'), down(85, 'Home')),
    withColumn(TOP, ['Home', 'Del', 'PgUp', 'PgDn'], `${SPACE} RAlt:1.25 Fn:1.25 _:.5 ${ARROWS}`),
  ),
  k68: board(sixtyFive, K68),
  k68iso: board(rewired(sixtyFive, down(75, 'Hash')), european(K68)),
  k68jp: board(
    rewired(sixtyFive, down(75, 'Hash'), down(79, 'Yen'), down(85, 'Backspace')),
    japanese(K68).replace('Backspace ~', 'Backspace'),
    { legends: JAPANESE },
  ),
  k68r: board(
    rewired(sixtyFive, down(85, 'Mute'), down(90, 'VolUp VolDown')),
    withColumn(TOP, ['<VolDown,Mute,VolUp>', 'Del', 'PgUp', 'PgDn']),
  ),
  /** A second Fn in the column on the right. */
  k68f: board(rewired(sixtyFive, down(85, 'Del PgUp RFn PgDn')), withColumn(TOP, ['Del', 'PgUp', 'RFn', 'PgDn'])),
  /** Two columns on the right. */
  k68c: board(
    rewired(sixtyFive, down(85, 'Ins Del _ _'), down(91, 'PgUp PgDn')),
    `
      ${TOP} _:.25 Ins PgUp
      ${TAB} _:.25 Del PgDn
      ${CAPS}
      ${SHIFT} RShift:2.75 _:.25 Up
      ${SPACE} RAlt:1.25 Fn:1.25 RCtrl:1.25 _:.5 ${ARROWS}`,
  ),
  /** The space bar in three parts. */
  k69s: board(
    splitSpace,
    K68.replace('Space:6.25', 'Space:2.25 Space:1.75#1 Space:2.25#2').replace('RAlt Fn RCtrl', WIDE_FN_AND_CTRL),
  ),
  /** The space bar in one part or in three: the lower caps stand in for the long one. */
  k68t: board(
    splitSpace,
    `
      ${K68.replace('Space:6.25', 'Space:6.25#1').replace('RAlt Fn RCtrl', WIDE_FN_AND_CTRL)}

      _:3.75 Space:2.25 Space:1.75#1 Space:2.25#2`,
  ),
  /** A number block in place of most signs. */
  k68n: board(
    wiredRows(
      '_',
      'Esc 1 2 3 4 5 6 7 8 9 0 = Num/ Num* Num-',
      'Tab Q W E R T Y U I O P Backspace Num7 Num8 Num9',
      'Caps A S D F G H J K L Enter _ Num4 Num5 Num6',
      'LShift _ Z X C V B N M / RShift Up Num1 Num2 Num3',
      'LCtrl _ LWin LAlt _ _ Space _ Fn _ Left Down Right Num0 Num.',
    ),
    `
      Esc 1 2 3 4 5 6 7 8 9 0 = Num/ Num* Num-
      Tab Q W E R T Y U I O P Backspace Num7 Num8 Num9
      Caps:1.25 A S D F G H J K L Enter:1.75 Num4 Num5 Num6
      LShift:1.75 Z X C V B N M / RShift:1.25 Up Num1 Num2 Num3
      LCtrl:1.25 LWin:1.25 LAlt:1.25 Space:4.25 Fn ${ARROWS} Num0:2 Num.`,
  ),
}
