import { res } from '../../res/index.ts'
import { keyOnBoard } from '../selectedBoard.ts'

/** Places by the browser's names, each line from the usage of its first on. */
const RUNS: [first: number, codes: string[]][] = [
  [4, [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ'].map((letter) => `Key${letter}`)],
  [30, [...'1234567890'].map((digit) => `Digit${digit}`)],
  [40, ['Enter', 'Escape', 'Backspace', 'Tab', 'Space', 'Minus', 'Equal', 'BracketLeft', 'BracketRight', 'Backslash']],
  [51, ['Semicolon', 'Quote', 'Backquote', 'Comma', 'Period', 'Slash', 'CapsLock']],
  [58, Array.from({ length: 12 }, (_, at) => `F${at + 1}`)],
  [70, ['PrintScreen', 'ScrollLock', 'Pause', 'Insert', 'Home', 'PageUp', 'Delete', 'End', 'PageDown']],
  [79, ['ArrowRight', 'ArrowLeft', 'ArrowDown', 'ArrowUp', 'NumLock']],
  [84, ['Divide', 'Multiply', 'Subtract', 'Add', 'Enter', ...'1234567890', 'Decimal'].map((key) => `Numpad${key}`)],
  [100, ['IntlBackslash', 'ContextMenu']],
  [135, ['IntlRo', 'KanaMode', 'IntlYen', 'Convert', 'NonConvert']],
  [224, ['Left', 'Right'].flatMap((side) => ['Control', 'Shift', 'Alt', 'Meta'].map((key) => key + side))],
]

const PLACES = new Map(RUNS.flatMap(([first, codes]) => codes.map((code, at) => [code, first + at])))

const BACKSLASH = 49
/** The key beside a tall Enter, which the browser names as it does the backslash. */
const HASH = 50

/** Some American boards have their backslash wired as that key. */
const hasTallEnter = (): boolean => !keyOnBoard(BACKSLASH) && (keyOnBoard(HASH)?.keyName ?? '\\') !== '\\'

/** From Insert to the arrows. */
const isNavigation = (usage = 0): boolean => usage >= 73 && usage <= 82

/** A usage names a place on the keyboard, as `code` does; `keyCode` follows the system's layout. 0 for an unknown key. */
export function keyUsage({ code, keyCode }: KeyboardEvent): number {
  const place = PLACES.get(code)
  const meaning = res.映射.keyCodeMapHIDCode(keyCode)
  if (place === BACKSLASH && (meaning === HASH || hasTallEnter())) return HASH
  // Without Num Lock the keypad stands for the keys that it then imitates.
  const isImitating = code.startsWith('Numpad') && isNavigation(meaning)
  return (isImitating ? meaning : (place ?? meaning)) ?? 0
}
