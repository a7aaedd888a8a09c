/*
 * Pairs drawings that have a gap down the middle with matrices in which some keys occur twice. A
 * `#1` in a drawing tells the second key of a name from the first, as with the two space bars. The
 * `lean` numbers go with the widths in a drawing, so the two have to change together.
 */
import { board, usual } from './board.ts'
import { ARROWS, F1_TO_4, F9_TO_12, LOW_ARROWS, MUTING } from './rows.ts'
import { across, rewired, wiredRows } from './wiring.ts'

/**
 * Only the keys after F12 differ between the two boards, and each name passed here needs a
 * position in the wiring used with it.
 */
const arched = (afterF12: string) => `
  ${MUTING} _:1.25 ${F1_TO_4} F5 F6 _:.6 F7 F8 ${F9_TO_12} _:.4 ${afterF12}

  Esc _:1.25 ~ 1 2 3 4 5 _:.9 6 7 8 9 0 - = Backspace:2#1 _:.5 Home
  _:1.4 Tab:1.5 Q W E R T _:1.7 Y U I O P [ ] |:1.5 _:.55 End
  _:.65 Caps:1.75 A S D F G _:.8 Backspace _:.8 H J K L ; ' Enter:2.25#1 _:.4 PgUp
  LShift:2 Z X C V B _:.9 Enter:2 _:.9 N M , . / RShift:1.75 _:.1 Up! _:.1 PgDn
  LCtrl:1.25 _:1.25 LWin:1.25 LAlt:1.25 Space:2.1 _:3.4 Space:2.1#1 Fn:1.25 RCtrl:1.25 _:1.3 ${LOW_ARROWS}`

/**
 * Backspace and Enter between the halves sit at 3 and 4, ahead of the usual ones at 85 and 87;
 * hence the `#1` on the usual ones in the drawing. For `k90s`, `across` steps by six from 90:
 * ScrLk takes Del's position, Mute stays at 96, Ins gets 102 and Del moves to 108.
 */
const archedWiring = wiredRows(
  '_         F1     F2 F3   F4   F5 F6    F7    F8 _  F9    F10 F11    F12  PrtSc     Del  Mute',
  'Esc       ~      1  2    3    4  5     6     7  8  9     0   -      =    Backspace Home VolUp',
  'Tab       _      Q  W    E    R  T     Y     U  I  O     P   [      ]    |         End  VolDown',
  "Backspace Caps   A  S    D    F  G     H     J  K  L     ;   '      _    Enter     PgUp",
  'Enter     LShift Z  X    C    V  B     N     M  ,  .     /   RShift Up   _         PgDn',
  '_         LCtrl  _  LWin LAlt _  Space Space _  Fn RCtrl _   Left   Down _         Right',
)
/**
 * The split lies inside the gap: in the number row the left half ends at 1 + 1.25 + 6 = 8.25 key
 * widths and the right one begins at 9.15, with 8.7 midway.
 */
const ARCH = { lean: { split: 8.7, reach: 5, slope: 0.11 } }

/** Boards in two halves. */
export const SPLIT = {
  /** B and the space bar on both sides. */
  k69a: board(
    wiredRows(
      '_',
      'Esc  ~      1    2 3    4    5 6     7 8 9    0  -     =    Backspace',
      'PgUp Tab    Q    W E    R    T Y     U I O    P  [     ]    |',
      "PgDn Caps   A    S D    F    G H     J K L    ;  '     _    Enter",
      '_    LShift Z    X C    V    B B     N M ,    .  /     Up   RShift',
      '_    LCtrl  LWin _ LAlt Space _ _ Space _ Fn _ Left Down Right',
    ),
    `
      _:.5 Esc ~ 1 2 3 4 5 6 _:.7 7 8 9 0 - = Backspace:2
      _:.25 PgUp _:.1 Tab:1.5 Q W E R T _:1.2 Y U I O P [ ] |:1.5
      PgDn _:.1 Caps:1.75 A S D F G _:1.3 H J K L ; ' Enter:2.25
      _:1 LShift:2.25 Z X C V B _:.9 B#1 N M , . / Up RShift:1.75
      _:1 LCtrl:1.25 LWin:1.25 LAlt:1.25 Space:2.4 _:1 Space:3#1 Fn:1.25 _:1 ${ARROWS}`,
    { lean: { split: 8.6, reach: 5, slope: 0.16 } },
  ),
  /** The Windows key between the two space bars. */
  k68x: usual(
    `
      _:.6 Esc 1 2 3 4 5 6 _:.65 7 8 9 0 - = Backspace:2 _:.6 Del
      _:.4 Tab:1.5 Q W E R T _:1 Y U I O P [ ] |:1.5 _:.45 PgUp
      _:.25 Caps:1.75 A S D F G _:1.3 H J K L ; ' Enter:2.25 _:.3 PgDn
      LShift:2.25 Z X C V B _:.75 B#1 N M , . / RShift:1.75 _:.1 Up!
      LCtrl:1.5 LAlt:1.5 Space:2.25 _:.2 LWin _:.2 Space:2.75#1 RAlt:1.5 Fn _:2.95 ${LOW_ARROWS}`,
    { lean: { split: 7.6, reach: 5, slope: 0.16 } },
  ),
  /** A second Backspace and Enter between the halves. */
  k88s: board(archedWiring, arched('PrtSc Del'), ARCH),
  k90s: board(rewired(archedWiring, across(90, 'ScrLk Mute Ins Del')), arched('PrtSc ScrLk Ins _:.4 Del'), ARCH),
}
