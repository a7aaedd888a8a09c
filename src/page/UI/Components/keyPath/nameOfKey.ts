import type { HidCode } from '../../../../catalogue/keyValue.ts'
import { res } from '../../../res/index.ts'
import { jisKeyCodeTable, jisRow } from '../../../res/映射.ts'
import { keyOnBoard } from '../../../store/selectedBoard.ts'
import { capLegend } from './legend.ts'

/** Letters, digits, signs and the Japanese keys: countries print them in their own ways. */
const isRegional = (hid: HidCode): boolean =>
  (hid >= 4 && hid <= 39) || (hid >= 45 && hid <= 56) || hid === 100 || (hid >= 135 && hid <= 139)

/** What the selected board has printed on such a key: Z on a German one, where others have Y. */
export function printOnBoard(hid: HidCode): string | undefined {
  const key = isRegional(hid) && !jisRow(hid) ? keyOnBoard(hid) : undefined
  return key && capLegend(key.keyName, key.w).join('')
}

/** What a key is called in an assignment or a macro. Some have a name in Japanese alone. */
export const nameOfKey = (hid: HidCode): string =>
  printOnBoard(hid) ||
  res.映射.hidCodeMapKeyName(hid) ||
  (jisKeyCodeTable.find(({ hidCode }) => hidCode === hid)?.value ?? '')
