/*
 * Pairs the wiring of each board with a drawing of its keys and hands both to `board`. Most
 * wirings start from a shared table and move a few keys with `rewired`, and boards that look alike
 * share one drawing. In the drawings `@` gives a key's left edge in pixels and `=` its width, with
 * the height after an `x`; where these are absent, drawing.ts works them out from `pitch` and
 * `key`. `tops` needs one number for each drawn line, in the same order, because a line without
 * one lands at 0.
 */
import { type BoardOptions, board } from './board.ts'
import type { Measures } from './drawing.ts'
import { FULL_SIZE_WIRING, SHORT_FULL_SIZE_WIRING } from './fullSize.ts'
import { K98 } from './ninetySix.ts'
import { FUNCTION_ROW } from './rows.ts'
import { TEMPLATE } from './template.ts'
import { across, down, rewired, wiredRows } from './wiring.ts'

/**
 * Positions count down the columns, six to a column, so Esc is 0, ~ is 1 and F1 is 6. An `_` keeps
 * an empty position; leaving one out would move the rest of its row one column, six positions, to
 * the left.
 */
const orvane = wiredRows(
  'Esc    F1   F2   F3 F4 F5 F6    F7 F8 F9 F10  F11 F12    _         PrtSc ScrLk Pause',
  '~      1    2    3  4  5  6     7  8  9  0    -   =      Backspace Ins   Home  PgUp',
  'Tab    Q    W    E  R  T  Y     U  I  O  P    [   ]      |         Del   End   PgDn',
  "Caps   A    S    D  F  G  H     J  K  L  ;    '   _      Enter",
  'LShift _    Z    X  C  V  B     N  M  ,  .    /   RShift _         _     _     Up',
  'LCtrl  LWin LAlt _  _  _  Space _  _  _  RAlt _   App    Fn        RCtrl Left  Down  Right',
)
/**
 * Moved keys also need their old positions emptied, or they would be wired twice. RAlt goes from
 * 65 to 53, and the three `_` at the end of that row clear the old Left, Down and Right; `down(96,
 * ...)` does the same for Pause, PgUp, PgDn and Up.
 */
const marl = rewired(
  orvane,
  down(0, '~ Esc'),
  across(53, 'RAlt Fn App RCtrl Left Down Right _ _ _'),
  down(82, 'Up'),
  down(85, 'Pause Del PgUp PgDn'),
  down(96, '_ _ _ _ _'),
)
/**
 * Empties the first 14 columns of the top row, because this board has no function row, and wires
 * Esc at 1, the start of the number row.
 */
const quorMarl = rewired(
  TEMPLATE,
  across(0, '_ _ _ _ _ _ _ _ _ _ _ _ _ _'),
  down(1, 'Esc'),
  across(53, 'RAlt Fn App'),
  down(85, 'Pause'),
)
/**
 * Closes the pad up by one column or more. The eight `_` at the end clear 106 to 113, where Num6,
 * Num3 and the last column stood, since those keys now have places between 91 and 105.
 */
const quor3098 = rewired(
  FULL_SIZE_WIRING,
  across(59, 'Fn App'),
  down(84, 'Del NumLk Num7 Num4 Num1 Right'),
  down(90, 'Ins Num/ Num8 Num5 Num2 Num0'),
  down(96, 'PgUp Num* Num9 Num6 Num3 Num.'),
  down(102, 'PgDn Num- Num+ NumEnter _ _ _ _ _ _ _ _'),
)

/**
 * Eight tops for six rows of keys: the lines at 82 and 159 hold only the tall Num+ and NumEnter,
 * which start 2 and 3 pixels below the rows at 80 and 156.
 */
const REFERENCE: Measures = {
  deltX: 24,
  deltY: 31,
  pitch: 37.75,
  key: [26, 30],
  tops: [0, 42, 80, 82, 119, 156, 159, 195],
}
const REFERENCE_PICTURE: BoardOptions = { measures: REFERENCE, legends: { Hash: 'K42', Iso: 'K45' } }
/**
 * The four keys over the pad come with their own `@` positions; they have to start near 688, 726,
 * 763 and 800 to line up with the columns below.
 */
const reference = (topRight: string) => `
  Esc@0 F1@75 F2@113 F3@151 F4@189 F5@244 F6@281 F7@319 F8@357 F9@413 F10@451 F11@488 F12@526 PrtSc@570 ScrLk@607 Pause@645 ${topRight}
  ~@0 1@37 2@75 3@112 4@151 5@188 6@226 7@264 8@302 9@340 0@378 -@415 =@453 Backspace=64@490 Ins@570 Home@607 PgUp@645 NumLk@688 Num/@726 Num*@762 Num-@800
  Tab=46@0 Q@57 W@94 E@132 R@170 T@208 Y@246 U@283 I@321 O@359 P@397 [@434 ]@472 |=46@509 Del@571 End@608 PgDn@646 Num7@689 Num8@727 Num9@763
  Num+=26x63@800
  Caps=55@0 A@67 S@105 D@142 F@180 G@217 H@255 J@294 K@331 L@369 ;@407 '@445 Hash@481 Enter=32@520 Num4@689 Num5@727 Num6@763
  LShift=41@0 Iso@49 Z@87 X@124 C@162 V@200 B@238 N@276 M@313 ,@351 .@389 /@426 RShift=93@465 Up@609 Num1@690 Num2@728 Num3@764
  NumEnter=26x63@800
  LCtrl=35@0 LWin=35@48 LAlt=35@95 Space=225@141 RAlt=35@378 Fn=35@425 App=35@473 RCtrl=35@520 Left@570 Down@607 Right@645 Num0=63@688 Num.@762`
const DU108 = reference('Calculator@688 Mute@726 VolDown@763 VolUp@800')

/**
 * The left edges are measured, not calculated: Q stands at 81, where 1.5 key widths of 54.5 would
 * round to 82.
 */
const MARL_DRAWING = `
  Esc@0 1@54 2@108 3@163 4@218 5@272 6@327 7@382 8@436 9@490 0@545 -@599 =@654 Backspace=88@709 Pause@817
  Tab=60@0 Q@81 W@135 E@190 R@245 T@299 Y@354 U@409 I@463 O@517 P@572 [@626 ]@681 |=61@736 Del@817
  Caps=74@0 A@94 S@148 D@203 F@258 G@312 H@367 J@422 K@476 L@531 ;@585 '@640 Enter=103@694 PgUp@817
  LShift=103@0 Z@124 X@178 C@233 V@288 B@342 N@397 M@452 ,@506 .@560 /@615 RShift=74@669 Up@763 PgDn@817
  LCtrl=47@0 LWin=45@70 LAlt=45@139 Space=319@207 RAlt@546 Fn@601 RCtrl@655 Left@709 Down@763 Right@817`
/**
 * A legend equal to the key's name is still needed where keys.ts has another one: without it PgUp
 * would read "Page Up" on two lines.
 */
const MARL_PICTURE: BoardOptions = {
  measures: { deltX: 10, deltY: 13, pitch: 54.5, key: [34, 39], tops: [0, 55, 109, 163, 218] },
  legends: {
    Backspace: 'Backspace',
    Pause: 'pause',
    Del: 'Delete',
    "'": '"',
    PgUp: 'PgUp',
    PgDn: 'PgDn',
    RShift: 'R-Shift',
    LWin: 'win',
    Space: 'space',
    RAlt: 'r-Alt',
    Fn: 'Fn',
    RCtrl: 'r-Ctrl',
  },
}

/** The boards of the first firmware lines and the lines' reference boards, measured on their pictures. */
export const FIRST_LINES = {
  orvane: board(
    orvane,
    `
      ${FUNCTION_ROW} _:.25 PrtSc ScrLk Pause
      ~ 1 2 3 4 5 6 7 8 9 0 - = Backspace:2=64 _:.25 Ins Home PgUp _:.25 NumLk Num/ Num* Num-
      Tab:1.5=46 Q W E R T Y U I O P [ ] |:1.5=44 _:.25 Del End PgDn _:.25 Num7 Num8 Num9 Num+=26x65
      Caps:1.75=55 A S D F G H J K L ; ' Enter:2.25=74 _:3.5 Num4 Num5 Num6
      LShift:2.25=75 Z X C V B N M , . / RShift:2.75=92 _:1.25 Up _:1.25 Num1 Num2 Num3 NumEnter=26x65
      LCtrl:1.25=36x27 LWin:1.25=36x27 LAlt:1.25=36x27 Space:6.25=229x27 RAlt:1.25=36x27 Fn:1.25=36x27@432 App:1.25=36x27 RCtrl:1.25=36x27 _:.25 Left Down Right _:.25 Num0:2=65x26 Num.`,
    {
      positions: 112,
      measures: { deltX: 10, deltY: 50, pitch: 38.33, key: [26, 26], tops: [0, 47, 85, 123, 161, 199] },
      legends: {
        PrtSc: 'PRTSC',
        ScrLk: 'SCRLK',
        Pause: 'PaUSE',
        Backspace: 'Backspace',
        Ins: 'ins',
        Home: 'home',
        '|': '|',
        Del: 'DEL',
        End: 'end',
        Caps: 'caps lock',
        Enter: 'enter',
        LShift: 'shift',
        Up: '↑ ',
        LCtrl: 'ctrl',
        LWin: 'win',
        LAlt: 'alt',
        Space: 'Space',
        Fn: 'fn',
        App: 'Application',
      },
    },
  ),
  marl: board(marl, MARL_DRAWING, { ...MARL_PICTURE, positions: 112 }),
  quormarl: board(quorMarl, MARL_DRAWING, MARL_PICTURE),
  /** Also the matrix of the generic keyboards of these lines. */
  du108: board(FULL_SIZE_WIRING, DU108, REFERENCE_PICTURE),
  du108f: board(SHORT_FULL_SIZE_WIRING, DU108, REFERENCE_PICTURE),
  quorcommon: board(FULL_SIZE_WIRING, reference('M1@688 M2@726 M3@763 M4@800'), REFERENCE_PICTURE),
  quor3098: board(quor3098, K98),
}
