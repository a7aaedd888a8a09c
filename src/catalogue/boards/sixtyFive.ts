import { board, usual } from './board.ts'
import { COMPACT_WIRING, TOP } from './compact.ts'
import { redrawn } from './redrawn.ts'
import { EUROPEAN_BACKSLASH, european, europeanBackslash, GERMAN, JAPANESE, japanese } from './regions.ts'
import {
  ARROWS,
  CAPS,
  FN_ON_THE_LEFT,
  LOW_ARROWS,
  MUTING,
  NUMBERS,
  PLAYING,
  SHIFT,
  SPACE,
  SPACE_PARTS,
  SWITCHING,
  TAB,
  two,
  wide,
  withColumn,
} from './rows.ts'
import { usualWiring } from './usualWiring.ts'
import { across, down, rewired } from './wiring.ts'

const sixtyFive = rewired(COMPACT_WIRING, across(53, 'RAlt Fn _'), down(75, '_'), down(85, '~'))
const splitSpace = rewired(sixtyFive, across(35, 'Space _ Space _ Space Fn RCtrl'))

/** The column's keys from the number row to the Shift row. */
const column = (keys: string, rightOfSpace = 'RAlt Fn RCtrl', top = TOP) =>
  withColumn(top, keys, `${SPACE} ${rightOfSpace} ${ARROWS}`)

/** A knob over the column; both and the arrows stand a little apart. */
function withKnob(name: string, keys: string, rightOfSpace = 'RAlt Fn RCtrl') {
  const [first, second, third = ''] = keys.split(' ')
  return `
    ${TOP} _:.5 ${name}
    ${TAB} _:.5 ${first}
    ${CAPS} _:.5 ${second}
    ${SHIFT} RShift:1.75 _:.25 Up! _:.25 ${third}
    ${SPACE} ${rightOfSpace} _:.25 ${LOW_ARROWS}`
}

const twoColumns = (rows: [string, string, string?], rightOfSpace: string) => `
  ${TOP} _:.25 ${rows[0]}
  ${TAB} _:.25 ${rows[1]}
  ${CAPS} _:.25 ${rows[2] ?? ''}
  ${SHIFT} RShift:2.75 _:.25 Up
  ${SPACE} ${rightOfSpace} ${ARROWS}`

const K67F = column('_ Del RFn PrtSc', undefined, redrawn(TOP, ['Backspace:2', 'Backspace _']))
const K68 = column('~ Del PgUp PgDn')

/** Boards without a function row, but with the arrows and one or two columns of keys on the right. */
export const SIXTY_FIVE = {
  /** Without Fn. */
  k65: usual(column('_ PgUp PgDn _', two('RAlt RCtrl'))),
  k66: board(
    rewired(sixtyFive, across(53, '_ _ RAlt Fn'), down(85, 'Del PgUp PgDn _')),
    column('Del PgUp PgDn _', two('RAlt Fn')),
  ),
  k66a: usual(column('Del PgUp PgDn _', two('Fn RCtrl'))),
  k66b: usual(column('_ _ RFn Del')),
  k67: board(
    rewired(sixtyFive, across(53, '_ _ RAlt Fn'), down(85, 'Home')),
    column('Home Del PgUp PgDn', two('RAlt Fn')),
  ),
  k67a: usual(column('~ Del PgUp PgDn', two('RAlt Fn'))),
  k67b: usual(column('Home Del PgUp PgDn', two('Fn RCtrl'))),
  k67c: usual(column('Del Home PgUp PgDn', two('RAlt Fn'))),
  k67d: usual(column('Del PgUp PgDn Ins', two('RAlt Fn'))),
  k67e: usual(column('_ Del PgUp PgDn')),
  /** A second Fn. */
  k67f: usual(K67F),
  k67g: board(usualWiring(K67F), redrawn(K67F, ['RFn', 'Fn'], ['RAlt Fn', 'RAlt RFn'])),
  k67r: usual(withKnob(MUTING, 'PgUp PgDn')),
  k67ar: usual(withKnob(MUTING, 'PgUp PgDn Del', two('RCtrl Fn'))),
  k67riso: usual(european(withKnob(MUTING, 'PgUp PgDn'))),
  k67p: usual(withKnob(PLAYING, 'Del PgUp PgDn', two('Fn RCtrl'))),
  k68: board(sixtyFive, K68),
  k68iso: board(rewired(sixtyFive, down(75, 'Hash')), european(K68)),
  k68de: usual(european(K68), { legends: GERMAN }),
  k68jp: board(
    rewired(sixtyFive, down(75, 'Hash'), down(79, 'Yen'), down(85, 'Backspace')),
    redrawn(japanese(K68), ['Backspace ~', 'Backspace']),
    { legends: JAPANESE },
  ),
  k68a: usual(column('Del PgUp PgDn End')),
  k68b: usual(column('Del Pause PgUp PgDn')),
  k68d: usual(column('Pause Del PgUp PgDn')),
  k68e: usual(column('Ins Del PgUp PgDn')),
  k68f: usual(column('Del PgUp PgDn RFn')),
  k68g: usual(column('RFn Del PgUp PgDn')),
  k68h: usual(europeanBackslash(K68), EUROPEAN_BACKSLASH),
  /** Without Esc. */
  k68i: usual(column('Del Ins PgUp PgDn', undefined, NUMBERS)),
  /** A second Fn in the right Alt's place. */
  k68k: usual(
    redrawn(column('Home Del PgUp PgDn', 'RFn:1.25 RCtrl'), [SPACE, 'LCtrl:1.25 Fn LWin LAlt:1.25 Space:6.25']),
  ),
  k68fiso: usual(
    redrawn(european(K67F), [SPACE, 'LCtrl:1.25 Fn:1.25 LAlt:1.25 Space:6.25'], ['RAlt Fn RCtrl', 'RAlt RWin RCtrl']),
  ),
  k68r: usual(withKnob(MUTING, 'Del PgUp PgDn')),
  k68hr: usual(europeanBackslash(withKnob(MUTING, 'Del PgUp PgDn')), EUROPEAN_BACKSLASH),
  k68p: usual(withKnob(PLAYING, 'Del PgUp PgDn')),
  k68piso: usual(european(withKnob(PLAYING, 'Del PgUp PgDn'))),
  k68hp: usual(europeanBackslash(withKnob(PLAYING, 'Del PgUp PgDn')), EUROPEAN_BACKSLASH),
  /** The push of the knob cannot be given another function. */
  k68q: usual(withKnob('<VolDown,*Play,VolUp>', 'Del PgUp PgDn')),
  k68s: usual(withKnob(SWITCHING, 'PgUp PgDn Del')),
  /** Its matrix holds functions of the firmware's own, for which the board has no key. */
  k68v: board(
    rewired(
      sixtyFive,
      across(42, 'User1 User2 0x0e000200 LightLoop 0x0d050100 0x0a090000 0x0a050300 0x0e00ff00'),
      across(29, '0x0e010100 0x0e000500'),
      down(90, '0x0a070000 0x0a0a0000 0x0a800000 0x0a080000 0x13000000'),
    ),
    K68,
  ),
  k68c: board(
    rewired(sixtyFive, down(85, 'Ins Del _ _'), down(91, 'PgUp PgDn')),
    redrawn(twoColumns(['Ins PgUp', 'Del PgDn'], `${wide('RAlt Fn RCtrl')} _:.5`), ['RShift:2.75', 'RShift:1.75 _']),
  ),
  k69d: usual(twoColumns(['Del PgUp', 'Ins PgDn', 'End'], `${wide('RAlt Fn RCtrl')} _:.5`)),
  k69r: usual(twoColumns(['Ins PgUp', 'Del PgDn', `_ ${MUTING}`], 'RAlt Fn App RCtrl _:.25')),
  k70: usual(`
    ${TOP} _:.25 Ins Home
    ${TAB} _:.25 Del End PgDn
    ${CAPS}
    ${SHIFT} RShift:2.75 _:1.25 Up
    ${SPACE} ${wide('RAlt Fn App RCtrl')} _:.25 ${ARROWS}`),
  /** Three narrow keys in the place of a knob. */
  k70p: usual(withKnob('<(VolDown),(Play),(VolUp)>:1.5', 'Del PgUp PgDn', 'RAlt Fn App')),
  k69b: usual(redrawn(column('Ins Del PgUp PgDn', 'RAlt App RCtrl'), [SPACE, 'LCtrl LWin Fn LAlt Space:6'])),
  /** Esc on a row of its own. */
  k69e: usual(`
    Esc
    ${column('Del End PgUp PgDn', undefined, NUMBERS).trim()}`),
  /** The space bar in three parts. */
  k69s: board(splitSpace, redrawn(K68, ['Space:6.25', SPACE_PARTS], ['RAlt Fn RCtrl', two('Fn RCtrl')])),
  k69sr: usual(
    redrawn(withKnob(MUTING, 'Del PgUp End', two('RAlt Fn')), ['Space:6.25', 'Space:2.25 Space:1.25#1 Space:2.75#2']),
  ),
  /** The space bar in one part or in three: the lower caps stand in for the long one. */
  k68t: board(
    splitSpace,
    `
      ${redrawn(K68, ['Space:6.25', 'Space:6.25#1'], ['RAlt Fn RCtrl', two('Fn RCtrl')])}

      _:3.75 ${SPACE_PARTS}`,
  ),
  k70t: usual(`
    ${redrawn(column('Home Del PgUp PgDn', wide('RAlt App')), [SPACE, 'Fn LCtrl LWin LAlt:1.25 Space:6.25#1'])}

    _:4.25 ${SPACE_PARTS}`),
  /** Two Fn keys, and a knob whose push is the right Ctrl. */
  k70tr: usual(`
    ${redrawn(column('~ Del PgUp PgDn', 'RFn:1.25 <VolDown,RCtrl,VolUp>'), [SPACE, FN_ON_THE_LEFT])}

    _:4.5 ${SPACE_PARTS}`),
}
