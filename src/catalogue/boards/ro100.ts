/*
 * Builds four boards by handing `board` three things that have to agree: a wiring that places key
 * names in the matrix, a drawing that names the same keys, and measures in the units of the
 * picture. Each drawing has one row for each entry in `tops`, so a row added to one needs its
 * entry in the other. `ro83` has eight of both, with Up at 174 and the other arrows at 213, ten
 * below the Shift row and the bottom row. The @ numbers can be checked against the pitch: Fn in
 * `ro100` starts 11.25 key widths in, and 11.25 × 37.58 is about 423.
 */
import { board } from './board.ts'
import { FULL_SIZE_WIRING } from './fullSize.ts'
import { F1_TO_4, F5_TO_8, F9_TO_12, FUNCTION_ROW } from './rows.ts'
import { TEMPLATE } from './template.ts'
import { TENKEYLESS_WIRING } from './tenkeyless.ts'
import { down, rewired } from './wiring.ts'

/**
 * Shared by `ro100` and `ro108`. Positions count down the columns, six to a column, so 114 is the
 * top of column 19, counted from 0, and the four keys take 114 to 117. Their order here is that of
 * the matrix: `ro108` draws Calculator first and still uses this wiring, as keys are matched by
 * name. It only adds RWin at 59, the bottom of column 9.
 */
const fullSize = rewired(FULL_SIZE_WIRING, down(114, 'Mute VolDown VolUp Calculator'))

/** The RO100 line's boards, measured on their pictures. */
export const RO100 = {
  ro100: board(
    fullSize,
    `
      ${FUNCTION_ROW} _:.25 PrtSc ScrLk Pause Mute@696 VolDown@733 VolUp@771 Calculator@808
      ~ 1 2 3 4 5 6 7 8 9 0 - = Backspace:2=62 _:.25 Ins Home PgUp _:.25 NumLk Num/ Num* Num-
      Tab:1.5=43 Q W E R T Y U I O P [ ] |:1.5=43 _:.25 Del End PgDn _:.25 Num7 Num8 Num9 Num+=24x66
      Caps:1.75=52 A S D F G H J K L ; ' Enter:2.25=72 _:3.5 Num4 Num5 Num6
      LShift:2.25=71 Z X C V B N M , . / RShift:2.75=90 _:1.25 Up _:1.25 Num1 Num2 Num3 NumEnter=24x66
      LCtrl:1.25=32 LWin:1.25=32 LAlt:1.25=32 Space:6.25=221 RAlt:1.25=32 Fn:1.25=32@423 App:1.25=32@470 RCtrl:1.25=32 _:.25 Left Down Right _:.25 Num0:2=61 Num.`,
    { measures: { deltX: 18, deltY: 25, pitch: 37.58, key: [24, 28], tops: [0, 55, 92, 130, 167, 205] } },
  ),
  ro108: board(
    rewired(fullSize, down(59, 'RWin')),
    `
      ${FUNCTION_ROW} _:.25 PrtSc ScrLk Pause Calculator@695 Mute@733 VolDown@770 VolUp@808
      ~ 1 2 3 4 5 6 7 8 9 0 - = Backspace:2=64 _:.25 Ins Home PgUp _:.25 NumLk Num/ Num* Num-
      Tab:1.5=44 Q W E R T Y U I O P [ ] |:1.5=47 _:.25 Del End PgDn _:.25 Num7 Num8 Num9 Num+=26x66
      Caps:1.75=53 A S D F G H J K L ; ' Enter:2.25=73 _:3.5 Num4 Num5 Num6
      LShift:2.25=72 Z X C V B N M , . / RShift:2.75=92 _:1.25 Up _:1.25 Num1 Num2 Num3 NumEnter=26x66
      LCtrl:1.25=34 LWin:1.25=34 LAlt:1.25=34 Space:6.25=221 RAlt:1.25=34 RWin:1.25=34@423 Fn:1.25=34@470 RCtrl:1.25=34 _:.25 Left Down Right _:.25 Num0:2=64 Num.`,
    { measures: { deltX: 18, deltY: 25, pitch: 37.58, key: [26, 29], tops: [0, 55, 93, 130, 167, 205] } },
  ),
  ro87: board(
    TENKEYLESS_WIRING,
    `
      ${FUNCTION_ROW} PrtSc@595 ScrLk@635 Pause@674
      ~ 1 2 3 4 5 6 7 8 9 0 - = Backspace:2 Ins@595 Home@635 PgUp@674
      Tab:1.5 Q W E R T Y U I O P [ ] |:1.5 Del@595 End@635 PgDn@674
      Caps:1.75 A S D F G H J K L ; ' Enter:2.25
      LShift:2.25 Z X C V B N M , . / RShift:2.75 Up@635
      LCtrl:1.25=38 LWin:1.25=38 LAlt:1.25=38 Space:6.25=231 RAlt:1.25=38 RWin:1.25=38 Fn:1.25=38@486 RCtrl:1.25=38 Left@595 Down@635 Right@674`,
    { measures: { deltX: 88, deltY: 21, pitch: 38.9, key: [26, 25], tops: [0, 57, 96, 135, 174, 213] } },
  ),
  /** The arrow keys stand a little lower than the rows beside them. */
  ro83: board(
    rewired(TEMPLATE, down(84, 'Del Home PgUp PgDn End'), down(90, 'Ins')),
    `
      Esc _:.25 ${F1_TO_4} _:.25 ${F5_TO_8} _:.25 ${F9_TO_12} Del@539 Ins@600
      ~ 1 2 3 4 5 6 7 8 9 0 - = Backspace:2=65 Home@600
      Tab:1.5=45 Q W E R T Y U I O P [ ] |:1.5=45 PgUp@600
      Caps:1.75=55 A S D F G H J K L ; ' Enter:2.25=74 PgDn@600
      LShift:2.25=75 Z X C V B N M , . / RShift:1.75=54 End@600
      LCtrl:1.25=36 LWin:1.25=36 LAlt:1.25=36 Space:6.25=227 RAlt Fn@423 RCtrl
      Up@550
      Left@512 Down@550 Right@588`,
    { measures: { deltX: 123, deltY: 23, pitch: 38.4, key: [25, 26], tops: [0, 49, 88, 125, 164, 203, 174, 213] } },
  ),
}
