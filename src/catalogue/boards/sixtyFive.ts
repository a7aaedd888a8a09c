import { board, usual } from './board.ts'
import { COMPACT_WIRING, TOP } from './compact.ts'
import { european, GERMAN, JAPANESE, japanese } from './regions.ts'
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

/** The backslash key of some American boards is wired as the European one. */
const EUROPEAN_BACKSLASH = { legends: { Hash: '\\' } }
const europeanBackslash = (drawing: string) => drawing.replace('|:1.5', 'Hash:1.5')

const twoColumns = (rows: [string, string, string?], rightOfSpace: string) => `
  ${TOP} _:.25 ${rows[0]}
  ${TAB} _:.25 ${rows[1]}
  ${CAPS} _:.25 ${rows[2] ?? ''}
  ${SHIFT} RShift:2.75 _:.25 Up
  ${SPACE} ${rightOfSpace} ${ARROWS}`

const K67F = column('_ Del RFn PrtSc', undefined, TOP.replace('Backspace:2', 'Backspace _'))
const K68 = column('~ Del PgUp PgDn')

/** Boards without a function row, but with the arrows and one or two columns of keys on the right. */
export const SIXTY_FIVE = {
  k66: board(
    rewired(sixtyFive, across(53, '_ _ RAlt Fn'), down(85, 'Del PgUp PgDn _')),
    column('Del PgUp PgDn _', two('RAlt Fn')),
  ),
  k66a: usual(column('Del PgUp PgDn _', two('Fn RCtrl'))),
  k66b: usual(column('_ _ RFn Del')),
  k67: board(
    rewired(sixtyFive, across(53, '_ _ RAlt Fn'), down(85, 'Home')),
    column('Home Del PgUp PgDn', `${wide('RAlt Fn')} _:.5`),
  ),
  k67a: usual(column('~ Del PgUp PgDn', two('RAlt Fn'))),
  k67b: usual(column('Home Del PgUp PgDn', two('Fn RCtrl'))),
  k67c: usual(column('Del Home PgUp PgDn', two('RAlt Fn'))),
  k67d: usual(column('Del PgUp PgDn Ins', two('RAlt Fn'))),
  k67e: usual(column('_ Del PgUp PgDn')),
  /** A second Fn. */
  k67f: usual(K67F),
  k67g: usual(K67F.replace('RFn', 'Fn').replace('RAlt Fn', 'RAlt RFn')),
  k67r: usual(withKnob(MUTING, 'PgUp PgDn')),
  k67ar: usual(withKnob(MUTING, 'PgUp PgDn Del', two('RCtrl Fn'))),
  k67riso: usual(european(withKnob(MUTING, 'PgUp PgDn'))),
  k67p: usual(withKnob(PLAYING, 'Del PgUp PgDn', two('Fn RCtrl'))),
  k68: board(sixtyFive, K68),
  k68iso: board(rewired(sixtyFive, down(75, 'Hash')), european(K68)),
  k68de: usual(european(K68), { legends: GERMAN }),
  k68jp: board(
    rewired(sixtyFive, down(75, 'Hash'), down(79, 'Yen'), down(85, 'Backspace')),
    japanese(K68).replace('Backspace ~', 'Backspace'),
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
  k68k: usual(column('Home Del PgUp PgDn', 'RFn:1.25 RCtrl').replace(SPACE, 'LCtrl:1.25 Fn LWin LAlt:1.25 Space:6.25')),
  k68fiso: usual(
    european(K67F)
      .replace(SPACE, 'LCtrl:1.25 Fn:1.25 LAlt:1.25 Space:6.25')
      .replace('RAlt Fn RCtrl', 'RAlt RWin RCtrl'),
  ),
  k68r: usual(withKnob(MUTING, 'Del PgUp PgDn')),
  k68hr: usual(europeanBackslash(withKnob(MUTING, 'Del PgUp PgDn')), EUROPEAN_BACKSLASH),
  k68p: usual(withKnob(PLAYING, 'Del PgUp PgDn')),
  k68piso: usual(european(withKnob(PLAYING, 'Del PgUp PgDn'))),
  k68hp: usual(europeanBackslash(withKnob(PLAYING, 'Del PgUp PgDn')), EUROPEAN_BACKSLASH),
  /** The push of the knob cannot be given another function. */
  k68q: usual(withKnob('<VolDown,*Play,VolUp>', 'Del PgUp PgDn')),
  k68s: usual(withKnob(SWITCHING, 'PgUp PgDn Del')),
  k68c: board(
    rewired(sixtyFive, down(85, 'Ins Del _ _'), down(91, 'PgUp PgDn')),
    twoColumns(['Ins PgUp', 'Del PgDn'], `${wide('RAlt Fn RCtrl')} _:.5`),
  ),
  k69d: usual(twoColumns(['Del PgUp', 'Ins PgDn', 'End'], `${wide('RAlt Fn RCtrl')} _:.5`)),
  k69r: usual(twoColumns(['Ins PgUp', 'Del PgDn', `_ ${MUTING}`], 'RAlt Fn App RCtrl _:.25')),
  k70: usual(`
    ${TOP} _:.25 Ins Home
    ${TAB} _:.25 Del End PgDn
    ${CAPS}
    ${SHIFT} RShift:2.75 _:1.25 Up
    ${SPACE} ${wide('RAlt Fn App RCtrl')} _:.25 ${ARROWS}`),
  k69b: usual(column('Ins Del PgUp PgDn', 'RAlt App RCtrl').replace(SPACE, 'LCtrl LWin Fn LAlt Space:6')),
  /** Esc on a row of its own. */
  k69e: usual(`
    Esc
    ${column('Del End PgUp PgDn', undefined, NUMBERS).trim()}`),
  /** The space bar in three parts. */
  k69s: board(splitSpace, K68.replace('Space:6.25', SPACE_PARTS).replace('RAlt Fn RCtrl', two('Fn RCtrl'))),
  k69sr: usual(
    withKnob(MUTING, 'Del PgUp End', two('RAlt Fn')).replace('Space:6.25', 'Space:2.25 Space:1.25#1 Space:2.75#2'),
  ),
  /** The space bar in one part or in three: the lower caps stand in for the long one. */
  k68t: board(
    splitSpace,
    `
      ${K68.replace('Space:6.25', 'Space:6.25#1').replace('RAlt Fn RCtrl', two('Fn RCtrl'))}

      _:3.75 ${SPACE_PARTS}`,
  ),
  k70t: usual(`
    ${column('Home Del PgUp PgDn', wide('RAlt App')).replace(SPACE, 'Fn LCtrl LWin LAlt:1.25 Space:6.25#1')}

    _:4.25 ${SPACE_PARTS}`),
  /** Two Fn keys, and a knob whose push is the right Ctrl. */
  k70tr: usual(`
    ${column('~ Del PgUp PgDn', 'RFn:1.25 <VolDown,RCtrl,VolUp>').replace(SPACE, FN_ON_THE_LEFT)}

    _:4.5 ${SPACE_PARTS}`),
}
