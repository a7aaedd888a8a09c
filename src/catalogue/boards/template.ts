import { across, wiredRows } from './wiring.ts'

/** The matrix that most keyboards follow. It holds the keys of both the American and the European boards. */
export const TEMPLATE = wiredRows(
  'Esc    _   F1   F2   F3 F4 F5    F6 F7 F8   F9 F10   F11    F12       _',
  '~      1   2    3    4  5  6     7  8  9    0  -     =      Backspace Ins',
  'Tab    Q   W    E    R  T  Y     U  I  O    P  [     ]      |         Del',
  "Caps   A   S    D    F  G  H     J  K  L    ;  '     Hash   Enter     PgUp",
  'LShift Iso Z    X    C  V  B     N  M  ,    .  /     RShift Up        PgDn',
  'LCtrl  _   LWin LAlt _  _  Space _  _  RAlt Fn RCtrl Left   Down      Right',
)

/** The other wiring of the function row: without the free position after Esc. */
export const CLOSE_FUNCTION_ROW = across(6, 'F1 F2 F3 F4 F5 F6 F7 F8 F9 F10 F11 F12 _')
