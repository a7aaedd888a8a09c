import type { Legends } from './keys.ts'
import { redrawn } from './redrawn.ts'

/** The European form of a drawing: a tall Enter, and one more key beside the left Shift. */
export const european = (drawing: string): string =>
  redrawn(drawing, ['Enter:2.25', 'Hash _:1.25'], ['|:1.5', '_:.25 Enter:1.25x2'], ['LShift:2.25', 'LShift:1.25 Iso'])

/** The Japanese form: a tall Enter, and one more key beside Backspace. */
export const japanese = (drawing: string): string =>
  redrawn(european(drawing), ['LShift:1.25 Iso', 'LShift:2.25'], ['Backspace:2', 'Yen Backspace'])

/** The backslash key of some American boards is wired as the European one. */
export const EUROPEAN_BACKSLASH = { legends: { Hash: '\\' } }
export const europeanBackslash = (drawing: string) => redrawn(drawing, ['|:1.5', 'Hash:1.5'])

/** The keys keep their values; only what is printed on them changes places. */
export const GERMAN: Legends = { Y: 'Z', Z: 'Y' }

export const JAPANESE: Legends = {
  '~': '半角\n全角',
  '=': '^',
  Yen: '￥',
  '[': '@',
  ']': '[',
  "'": ':',
  Hash: ']',
  Ro: '_＼',
  Kana: 'カナ\nかな',
  Convert: '変換',
  NoConvert: '無\n変換',
}
