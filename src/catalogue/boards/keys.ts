/*
 * Gives every key name used in the drawings its value and its legend. The names in `PLAIN` take
 * their values from their order, and `OTHERS` lists the rest one by one; both feed the lookup
 * table as well as the `KeyName` type. Legends are thus checked by the compiler, but names read
 * from a drawing are plain strings and are checked only when `keyValue` looks them up.
 */
import type { HidCode } from '../keyValue.ts'

/**
 * Splits a string type at its spaces: `Words<'A B'>` becomes `Words<'B', 'A'>` and then `'A' |
 * 'B'`. Collecting the words in `All` keeps the recursion in tail position, so that a long list
 * stays within the compiler's depth limit.
 */
type Words<S extends string, All = never> = S extends `${infer Word} ${infer Rest}` ? Words<Rest, All | Word> : All | S

/** The keyboard usages 4 to 101, in the order of their numbers. */
const PLAIN =
  "A B C D E F G H I J K L M N O P Q R S T U V W X Y Z 1 2 3 4 5 6 7 8 9 0 Enter Esc Backspace Tab Space - = [ ] | Hash ; ' ~ , . / Caps F1 F2 F3 F4 F5 F6 F7 F8 F9 F10 F11 F12 PrtSc ScrLk Pause Ins Home PgUp Del End PgDn Right Left Down Up NumLk Num/ Num* Num- Num+ NumEnter Num1 Num2 Num3 Num4 Num5 Num6 Num7 Num8 Num9 Num0 Num. Iso App"

/** Everything else that a board can hold; a number above 255 is the four bytes of its matrix entry. */
const OTHERS = {
  'Num,': 133,
  Ro: 135,
  Kana: 136,
  Yen: 137,
  Convert: 138,
  NoConvert: 139,
  LCtrl: 224,
  LShift: 225,
  LAlt: 226,
  LWin: 227,
  RCtrl: 228,
  RShift: 229,
  RAlt: 230,
  RWin: 231,
  Fn: 0x0a010000,
  RFn: 0x0a010100,
  Mute: 0x0300e200,
  VolUp: 0x0300e900,
  VolDown: 0x0300ea00,
  Play: 0x0300cd00,
  Prev: 0x0300b600,
  Next: 0x0300b500,
  Calculator: 0x03009201,
  Computer: 0x03009401,
  Search: 0x03002102,
  HomePage: 0x03002302,
  Return: 0x03002402,
  LockScreen: 0x0000e30f,
  ZoomOut: 0x0000e32d,
  ZoomIn: 0x0000e32e,
  Copy: 0x0000e006,
  Paste: 0x0000e019,
  '(': 0x0000e526,
  ')': 0x0000e527,
  Num00: 0x12006262,
  /** Pressing the knob: it then turns the backlight instead of the volume. */
  KnobMode: 0x0a0e0000,
  LightUp: 0x0d020100,
  LightDown: 0x0d020200,
  LightLoop: 0x0d010000,
  FnLock: 0x0a0d0000,
  OnOff: 0x0a0c0000,
  User1: 0x0e000000,
  User2: 0x0e000100,
  UserColour: 0x0e010000,
  WheelUp: 0x04010000,
  WheelDown: 0x04020000,
  Microphone: 0x05800000,
  /** A display on the board: no key, it opens its own page. */
  Display: -1,
  M1: 146,
  M2: 0x0300e200,
  M3: 234,
  M4: 233,
} as const satisfies Record<string, HidCode>

type KeyName = Words<typeof PLAIN> | keyof typeof OTHERS

/**
 * A plain name's value is its place in the list plus 4, so Esc, at index 37, gets 41. A word
 * inserted or removed in the middle would change every value after it.
 */
const VALUES = new Map<string, HidCode>([
  ...PLAIN.split(' ').map((name, i): [string, HidCode] => [name, i + 4]),
  ...Object.entries(OTHERS),
])

/** Legends that are not simply the key's name. */
const LEGENDS: Legends = {
  Display: '',
  Backspace: 'BackSpace',
  Space: '(space)',
  '|': '\\',
  Hash: '#',
  '~': '`',
  Caps: 'Caps Lock',
  PrtSc: 'Print\nScreen',
  ScrLk: 'Scroll\nLock',
  Ins: 'Insert',
  PgUp: 'Page\nUp',
  Del: 'Delete',
  PgDn: 'Page\nDown',
  Right: '→',
  Left: '←',
  Down: '↓',
  Up: '↑',
  NumLk: 'Num\nLock',
  Iso: '\\',
  App: '(Application)',
  Ro: '__\\',
  Yen: '__¥',
  LCtrl: 'Ctrl',
  LShift: 'Shift',
  LAlt: 'Alt',
  LWin: 'Win',
  Fn: 'FN',
  RFn: 'r_FN',
  VolUp: 'U+',
  VolDown: 'U-',
  Play: 'play',
  Computer: 'My Computer',
  HomePage: 'homepage',
  Return: 'return',
  LockScreen: 'win_L',
  ZoomOut: 'narrow',
  ZoomIn: 'enlarge',
  Copy: 'copy',
  Paste: 'paste',
  KnobMode: 'Volume/Backlight',
  LightLoop: 'LEDMODELOOP',
  FnLock: 'Fn Lock',
  OnOff: 'open/close',
  User1: '1',
  User2: '2',
  WheelUp: 'MouseWheelUp',
  WheelDown: 'MouseWheelDown',
}

/**
 * Throws on an unknown name, so a misspelt key in a drawing cannot slip through without a value.
 */
export function keyValue(name: string): HidCode {
  const value = VALUES.get(name)
  if (value === undefined) throw new Error(`No key is called "${name}".`)
  return value
}

export type Legends = Partial<Record<KeyName, string>>

/**
 * The board's own legend comes first, then the common one, then the name itself with its prefix
 * rewritten: Num7 gives num_7 and RCtrl gives r_Ctrl. `??` lets an empty legend stand, which keeps
 * Display blank.
 */
export const legend = (name: string, own: Legends = {}): string =>
  own[name as KeyName] ??
  LEGENDS[name as KeyName] ??
  name.replace(/^Num(?=.)/, 'num_').replace(/^R(?=Ctrl|Shift|Alt|Win)/, 'r_')
