import { board } from './board.ts'
import { ARROWS, F1_TO_4, F9_TO_12 } from './rows.ts'
import { wiredRows } from './wiring.ts'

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
      '_    LCtrl  LWin _ LAlt Space _ _    _ Space RAlt Fn RCtrl Left Down Right',
    ),
    `
      Esc _:.25 ~ 1 2 3 4 5 6 _:1.5 7 8 9 0 - = Backspace:2
      PgUp _:.25 Tab:1.5 Q W E R T _:1.5 Y U I O P [ ] |:1.5
      PgDn _:.25 Caps:1.75 A S D F G _:1.5 H J K L ; ' Enter:2.25
      _:1.25 LShift:2.25 Z X C V B _:.5 B#1 N M , . / RShift:1.75 Up
      _:1.25 LCtrl:1.25 LWin:1.25 LAlt:1.25 Space:2.75 _:1 Space:2.75#1 RAlt:1.25 Fn:1.25 RCtrl:1.25 _:.5 ${ARROWS}`,
  ),
  /** A second Backspace and Enter between them. */
  k88s: board(
    wiredRows(
      '_         F1     F2 F3   F4   F5 F6    F7    F8 _  F9    F10 F11    F12  PrtSc     Del  Mute',
      'Esc       ~      1  2    3    4  5     6     7  8  9     0   -      =    Backspace Home VolUp',
      'Tab       _      Q  W    E    R  T     Y     U  I  O     P   [      ]    |         End  VolDown',
      "Backspace Caps   A  S    D    F  G     H     J  K  L     ;   '      _    Enter     PgUp",
      'Enter     LShift Z  X    C    V  B     N     M  ,  .     /   RShift Up   _         PgDn',
      '_         LCtrl  _  LWin LAlt _  Space Space _  Fn RCtrl _   Left   Down _         Right',
    ),
    `
      <VolDown,Mute,VolUp> _:1.25 ${F1_TO_4} F5 F6 _:1.2 F7 F8 ${F9_TO_12} _:2 PrtSc Del

      Esc _:1.25 ~ 1 2 3 4 5 _:1.2 6 7 8 9 0 - = Backspace:2#1 Home
      _:1.4 Tab:1.5 Q W E R T _:1.9 Y U I O P [ ] |:1.5 _:.15 End
      _:.65 Caps:1.75 A S D F G _:.9 Backspace _:.9 H J K L ; ' Enter:2.25#1 PgUp
      LShift:2 Z X C V B _:1 Enter:1.7 _:1 N M , . / RShift:1.75 Up PgDn
      LCtrl:1.25 _:1.15 LWin:1.25 LAlt:1.25 Space:2.1 _:3.7 Space:2.1#1 Fn:1.25 RCtrl:1.25 _:1.15 ${ARROWS}`,
  ),
}
