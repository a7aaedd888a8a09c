/*
 * Describes the full-size boards, each as a drawing with the wiring that belongs to it. `fullSize`
 * puts the drawing together from shared rows, and `redrawn`, `european` and `japanese` then change
 * single keys in that text. Entries made with `board` name their wiring, while those made with
 * `usual` give only the drawing. A key that is swapped in a drawing therefore needs the same swap
 * in a wiring that is named beside it, as `k108c` does for its three computer keys.
 */
import { board, usual } from './board.ts'
import { redrawn } from './redrawn.ts'
import { european, JAPANESE, japanese } from './regions.ts'
import {
  ARROWS,
  CAPS,
  F1_TO_4,
  F5_TO_8,
  F9_TO_12,
  FUNCTION_ROW,
  MUTING,
  NUMBERS,
  PLAYING,
  SHIFT,
  SPACE,
  SWITCHING,
  TAB,
  wide,
} from './rows.ts'
import { CLOSE_FUNCTION_ROW, TEMPLATE } from './template.ts'
import { usualWiring } from './usualWiring.ts'
import { across, down, rewired, wiredRows } from './wiring.ts'

/**
 * Nineteen columns of six make positions 0 to 113, counted down each column: the position is six
 * times the column plus the row. `k109jp` fills some of the gaps by number, NoConvert at 4 x 6 + 5
 * = 29 and Yen at 17 x 6 + 2 = 104, so a column added here would put its keys, and those of the
 * boards in firstLines.ts, in the wrong place.
 */
export const FULL_SIZE_WIRING = wiredRows(
  'Esc    _   F1   F2   F3 F4 F5    F6 F7 F8   F9  F10 F11    F12       PrtSc ScrLk Pause NumLk Num/',
  '~      1   2    3    4  5  6     7  8  9    0   -   =      Backspace Ins   Home  PgUp  Num*  Num-',
  'Tab    Q   W    E    R  T  Y     U  I  O    P   [   ]      |         Del   End   PgDn  _     Num+',
  "Caps   A   S    D    F  G  H     J  K  L    ;   '   Hash   Enter     _     Num7  Num8  Num9  NumEnter",
  'LShift Iso Z    X    C  V  B     N  M  ,    .   /   RShift Up        _     Num4  Num5  Num6  Num.',
  'LCtrl  _   LWin LAlt _  _  Space _  RAlt App Fn RCtrl Left Down      Right Num1  Num2  Num3  Num0',
)
/**
 * Num+ and NumEnter end up at 112 and 113, just past the last position of a board with 112, which
 * is why the short wiring below moves them to 29 and 35. It also wires Hash at 75, which is left
 * empty here.
 */
const wiredByBlocks = rewired(
  TEMPLATE,
  across(47, 'RAlt Fn App RCtrl Left Down Right'),
  down(75, '_'),
  down(84, 'PrtSc Ins Del Num7 Num4 Num1'),
  down(90, 'ScrLk Home End Num8 Num5 Num2'),
  down(96, 'Pause PgUp PgDn Num9 Num6 Num3'),
  down(102, 'VolUp Calculator NumLk Num* Num. Num0'),
  down(108, 'VolDown Mute Num/ Num- Num+ NumEnter'),
)
/** The first lines write 112 positions: the last two keys of the pad are wired left of the space bar. */
export const SHORT_FULL_SIZE_WIRING = rewired(
  wiredByBlocks,
  down(112, '_ _'),
  across(29, 'Num+ NumEnter'),
  down(75, 'Hash'),
)
/**
 * Enter is at 75, one column further left than in `FULL_SIZE_WIRING`, and Num4 takes 81. The pad's
 * columns are written in pieces that leave out 89 and 95, because the bottom row has already put
 * Down and Right there; a longer piece would overwrite them.
 */
const wiredClose = rewired(
  TEMPLATE,
  CLOSE_FUNCTION_ROW,
  across(59, 'RAlt Fn App RCtrl Left Down Right'),
  down(75, 'Enter'),
  across(78, 'PrtSc ScrLk Pause VolDown VolUp Mute'),
  down(81, 'Num4'),
  down(85, 'Ins Del Num5 Num1'),
  down(91, 'Home End Num6 Num2'),
  down(97, 'PgUp PgDn Num9 Num3 Num0'),
  down(103, 'NumLk Num7 Num* Num+ Num.'),
  down(109, 'Num/ Num8 Calculator Num- NumEnter'),
)

/** Two more keys after F12, and the number pad in the last columns. */
const wiredLong = rewired(
  TEMPLATE,
  CLOSE_FUNCTION_ROW,
  across(59, 'RWin Fn App RCtrl Left Down Right'),
  down(53, 'RAlt'),
  across(82, '_ Up'),
  across(90, 'PrtSc ScrLk Pause'),
  down(85, 'LockScreen Num- Num+'),
  down(91, 'Ins Del'),
  down(97, 'Home End'),
  down(103, 'PgUp PgDn'),
  down(109, 'NumLk Num7 Num4 Num1 Num0'),
  down(115, 'Num/ Num8 Num5 Num2 Num.'),
  down(121, 'Num* Num9 Num6 Num3 NumEnter'),
)

/**
 * The same order as in `FULL_SIZE_WIRING`, with which `k104` and `k104iso` are wired.
 */
const APP_THEN_FN = wide('RAlt App Fn RCtrl')
/**
 * The order of `wiredByBlocks` and `wiredClose`.
 */
const FN_THEN_APP = wide('RAlt Fn App RCtrl')
/**
 * Has no App key, so `k108l` rewires 53 and 59 from Fn and App to RWin and Fn.
 */
const WIN_THEN_FN = wide('RAlt RWin Fn RCtrl')

/**
 * The main block is 15 key widths wide, and everything to its right follows on from there.
 * `rightOfSpace` must therefore add up to 5, as in `RAlt:1.5 Fn App RCtrl:1.5`, or the arrows and
 * the pad's last row shift sideways. The `_:3.5` steps over the navigation keys and both gaps, .25
 * + 3 + .25. Num+ and NumEnter are two rows high, so the row after each lists only three pad keys.
 */
export const fullSize = (rightOfSpace: string, aboveThePad = '', functionRow = FUNCTION_ROW) => `
  ${functionRow} _:.25 PrtSc ScrLk Pause _:.25 ${aboveThePad}

  ${NUMBERS} _:.25 Ins Home PgUp _:.25 NumLk Num/ Num* Num-
  ${TAB} _:.25 Del End PgDn _:.25 Num7 Num8 Num9 Num+:1x2
  ${CAPS} _:3.5 Num4 Num5 Num6
  ${SHIFT} RShift:2.75 _:1.25 Up _:1.25 Num1 Num2 Num3 NumEnter:1x2
  ${SPACE} ${rightOfSpace} _:.25 ${ARROWS} _:.25 Num0:2 Num.`

/**
 * Four keys of one width, to fill the four columns of the pad below.
 */
const MEDIA = 'Calculator Mute VolDown VolUp'
/** The function row with two more keys close to F12, and two over the pad. */
const K109 = fullSize(
  'RAlt RWin Fn App RCtrl',
  'LockScreen Calculator',
  `Esc ${F1_TO_4} ${F5_TO_8} ${F9_TO_12} Return FnLock`,
)
/**
 * With two Fn keys the drawing has to say which is which, counted in the matrix. The left one is
 * wired at 17 and comes first; the right one is at 65, so it is the second and carries `#1`.
 */
const K110UK = redrawn(european(K109), ['LWin:1.25', 'Fn:1.25'], ['RWin Fn', 'RWin Fn#1'])

export const FULL_SIZE = {
  k104: board(FULL_SIZE_WIRING, fullSize(APP_THEN_FN)),
  k104iso: board(FULL_SIZE_WIRING, european(fullSize(APP_THEN_FN))),
  k104b: usual(fullSize(FN_THEN_APP)),
  k104r: board(wiredByBlocks, fullSize(FN_THEN_APP, 'Calculator _:.5 <VolDown,Mute,VolUp>:1.5')),
  k105r: usual(fullSize(FN_THEN_APP, `_:2.5 ${MUTING}`)),
  k105p: usual(fullSize(FN_THEN_APP, `_:2.5 ${PLAYING}`)),
  k105s: usual(fullSize(WIN_THEN_FN, `_:2.5 ${SWITCHING}`)),
  /** Two buttons in the place of a knob. */
  k105m: usual(fullSize(FN_THEN_APP, '_:.5 <Play,Mute>')),
  /** One knob over each end of the board, the second one for zooming. */
  k104z: usual(`
    _:.25 ${MUTING}:1.25 _:19.25 <ZoomOut,Play,ZoomIn>:1.25
    ${redrawn(fullSize('RAlt:1.5 Fn App RCtrl:1.5').trim(), [SPACE, 'LCtrl:1.5 LWin LAlt:1.5 Space:6'])}`),
  k108: board(wiredByBlocks, fullSize(FN_THEN_APP, MEDIA)),
  k108f: board(SHORT_FULL_SIZE_WIRING, fullSize(FN_THEN_APP, 'Calculator VolDown VolUp Mute')),
  k108a: board(wiredClose, fullSize(FN_THEN_APP, MEDIA)),
  k108b: usual(fullSize(FN_THEN_APP, 'VolDown VolUp Mute Calculator')),
  k108d: usual(fullSize(FN_THEN_APP, 'VolUp VolDown Mute Calculator')),
  k108e: usual(fullSize(FN_THEN_APP, 'Calculator VolDown VolUp Mute')),
  k108eiso: usual(european(fullSize(FN_THEN_APP, 'Calculator VolDown VolUp Mute'))),
  k108w: usual(fullSize(WIN_THEN_FN, MEDIA)),
  k108wiso: usual(european(fullSize(WIN_THEN_FN, MEDIA))),
  /** The order and the names of a Mac's keys. */
  k108m: usual(european(fullSize(FN_THEN_APP, 'Prev Play Next Mute')), {
    legends: { LWin: 'Option', LAlt: 'Command', RAlt: 'r_Command', App: 'r_Option' },
  }),
  /** Keys for the computer in place of the media keys. */
  k108c: board(
    rewired(wiredClose, across(96, 'Return LockScreen FnLock')),
    fullSize(FN_THEN_APP, 'Calculator Return LockScreen FnLock'),
  ),
  /** Keys for the lighting, which are the keyboard's own. */
  k108l: board(
    rewired(wiredByBlocks, down(102, 'Computer LightLoop'), down(108, 'Calculator OnOff'), across(53, 'RWin Fn')),
    fullSize(WIN_THEN_FN, 'Computer Calculator *LightLoop *OnOff'),
  ),
  k109: usual(K109),
  k109jp: board(
    rewired(FULL_SIZE_WIRING, down(29, 'NoConvert'), down(47, 'Convert'), down(87, 'Kana Ro'), down(104, 'Yen')),
    redrawn(
      japanese(fullSize('Convert:1.25 Kana:1.25 RAlt Fn App RCtrl')),
      ['RShift:2.75', 'Ro RShift:1.75'],
      ['Space:6.25', 'NoConvert:1.25 Space:3.5'],
    ),
    { legends: JAPANESE },
  ),
  /** A second Fn in place of the left Windows key. */
  k110uk: board(
    rewired(usualWiring(K110UK), down(17, 'Fn'), across(53, 'RAlt RWin Fn'), down(95, '_'), down(125, '_')),
    K110UK,
  ),
  k111: board(
    rewired(wiredLong, across(78, 'Return FnLock'), across(108, 'Calculator Search HomePage')),
    fullSize(
      'RAlt RWin Fn App RCtrl',
      'Calculator LockScreen HomePage Search',
      `Esc ${F1_TO_4} ${F5_TO_8} ${F9_TO_12} Return FnLock`,
    ),
  ),
  /** Two keys with a colour of the user's own, and a second Fn. */
  k111u: board(
    rewired(wiredLong, across(78, 'Search FnLock'), across(108, 'User1 User2 HomePage'), down(11, 'Fn'), down(71, '_')),
    redrawn(
      fullSize(
        'RAlt RWin Fn#1 RCtrl:1.5',
        '*User1 *User2 HomePage LockScreen',
        `Esc ${F1_TO_4} ${F5_TO_8} ${F9_TO_12} Search FnLock`,
      ),
      ['LWin:1.25 LAlt:1.25', 'Fn LWin LAlt'],
    ),
  ),
}
