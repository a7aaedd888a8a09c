import { board, usual } from './board.ts'
import { redrawn } from './redrawn.ts'
import { EUROPEAN_BACKSLASH, european, europeanBackslash, GERMAN } from './regions.ts'
import { ARROWS, CAPS, DIGITS, LOW_ARROWS, SHIFT, SPACE, SPACE_PARTS, TAB, wide } from './rows.ts'
import { TEMPLATE } from './template.ts'
import { across, down, rewired, wiredRows } from './wiring.ts'

/** No function row: Esc takes the place of the key left of 1. */
export const COMPACT_WIRING = rewired(TEMPLATE, across(0, '_ _ _ _ _ _ _ _ _ _ _ _ _ _'), down(1, 'Esc'))
const noArrows = rewired(COMPACT_WIRING, down(82, '_ _'), down(85, '_ _ _ _ _'))

export const TOP = `Esc ${DIGITS} Backspace:2`

const sixty = (rightOfSpace: string) => `
  ${TOP}
  ${TAB}
  ${CAPS}
  ${SHIFT} RShift:2.75
  ${SPACE} ${wide(rightOfSpace)}`

const K61 = sixty('RAlt App RCtrl Fn')

/** Boards without a function row and without a column of keys right of the main block. */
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
      LCtrl:1.25 LWin:1.25 LAlt:1.25 Space:2.25 Space:2.75#1 Fn ${ARROWS}`,
  ),
  k43: usual(`
    Esc Q W E R T Y U I O P Backspace
    Tab:1.25 A S D F G H J K L Enter:1.75
    LShift:1.75 Z X C V B N M , Up RShift:1.25
    LCtrl:1.25 LWin LAlt:1.25 Space:2 Space:2#1 Fn Left:1.25 Down Right:1.25`),
  k61: board(rewired(noArrows, across(65, 'App RCtrl Fn')), K61),
  k61a: usual(sixty('RAlt Fn App RCtrl')),
  k61b: usual(sixty('RAlt RCtrl App Fn')),
  k61c: usual(redrawn(sixty('Left Down Right Fn'), ['/', 'Up'])),
  /** Without Esc. */
  k61g: usual(redrawn(K61, ['Esc', '~'])),
  k61h: usual(europeanBackslash(K61), EUROPEAN_BACKSLASH),
  k62: usual(`
    ${TOP}
    ${TAB}
    ${CAPS}
    LShift:2.25 Z X C V B N M , . RShift:1.75 Up /
    ${SPACE} Fn:1.25 _:.75 ${ARROWS}`),
  k62iso: usual(european(K61)),
  k62de: usual(european(K61), { legends: GERMAN }),
  /** The space bar in three parts or in one: the lower cap stands in for the others. */
  k63s: usual(`
    ${redrawn(K61, ['Space:6.25', SPACE_PARTS])}

    _:3.75 Space:6.25#1`),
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
  k64a: usual(`
    ${TOP}
    ${TAB}
    ${CAPS}
    LShift:2 Z X C V B N M , . / RShift Up Del
    ${SPACE} RAlt Fn ${ARROWS}`),
  k65iso: usual(
    redrawn(
      european(`
      ${TOP}
      ${TAB}
      ${CAPS}
      ${SHIFT} RShift Up Fn
      ${SPACE} RAlt RCtrl ${ARROWS}`),
      ['LShift:1.25', 'LShift'],
    ),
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
      Esc 1 2 3 _:.25 4 5 6 7 _:.25 8 9 0 = _:.5 Num/ Num* Num-

      Tab:1.5 Q W E R T Y U I O P Backspace _:.5 Num7 Num8 Num9
      Caps:1.75 A S D F G H J K L Enter:1.75 _:.5 Num4 Num5 Num6
      LShift:2.25 Z X C V B N M / RShift:1.25 _:.25 Up! _:.25 Num1 Num2 Num3
      LCtrl:1.25 LWin LAlt Space:6.25 Fn _:.25 ${LOW_ARROWS} _:.25 Num0 Num.`,
  ),
  k69n: usual(`
    ${TOP} Del
    Tab:1.5 Q W E R T Y U I O P |:1.5 Num7 Num8 Num9
    Caps:1.75 A S D F G H J K L Enter:2.25 Num4 Num5 Num6
    LShift:2 Z X C V B N M , . / Up Num1 Num2 Num3
    ${SPACE} Fn ${ARROWS} Num0 Num.`),
  /** A whole number pad. */
  k81n: usual(`
    ${TOP} _:.5 NumLk Num/ Num* Num-
    ${TAB} _:.5 Num7 Num8 Num9 Num+:1x2
    ${CAPS} _:.5 Num4 Num5 Num6
    ${SHIFT} RShift:1.75 _:.25 Up! _:.25 Num1 Num2 Num3 NumEnter:1x2
    ${SPACE} RAlt Fn RCtrl _:.25 ${LOW_ARROWS} _:.25 Num0 Num.`),
}
