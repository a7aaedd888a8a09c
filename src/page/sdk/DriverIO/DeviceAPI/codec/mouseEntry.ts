import type { KeyMatrixEntry } from '../../../../../catalogue/keyValue.ts'
import type { KeyAddress, MouseKey } from '../../../../../contract/profile.ts'
import { decodeEntry, encodeEntry, type KeyAction, mouseKeyOf } from './keyEntry.ts'
import { type KeyMatrix, keyAddresses } from './keyMatrix.ts'

/** The buttons that can be assigned stand first; what follows them in the matrix is the mouse's own. */
const BUTTONS = 6

/** The buttons of a mouse by position, under the names that profiles give them. */
export const mouseButtons = (defaults: KeyMatrix): KeyAddress[] =>
  keyAddresses(defaults)
    .slice(0, BUTTONS)
    .map((key) => ({ ...key, original: mouseKeyOf(key.original) ?? key.original }))

/** Functions whose entries carry settings of their own, by their kind. */
const RAPID_FIRE = 11
const DPI = 19
const DPI_SHIFT = 4
const ADJUST_SHOT = 20

function adjustableFunction([kind, , action]: KeyMatrixEntry): string | undefined {
  if (kind === RAPID_FIRE) return '火力'
  if (kind === DPI && action === DPI_SHIFT) return 'dpi_shift'
  return kind === ADJUST_SHOT ? 'adjust_shot' : undefined
}

/** As for a keyboard, but a mouse's buttons are of the same kind as keys. */
export function encodeMouseEntry(item: KeyAction): KeyMatrixEntry {
  if (item.type === 'ConfigFunction' && item.value?.length === 4)
    return encodeEntry({ type: 'ConfigUnknown', value: item.value })
  // A button that is to be itself again comes as a combination of nothing but its own name, as a key does.
  if (item.type === 'combo' && item.key < 0)
    return encodeMouseEntry({ type: 'ConfigChangeToMouseBtn', key: item.key as MouseKey })
  const [kind, ...action] = encodeEntry(item)
  return [item.type === 'ConfigChangeToMouseBtn' ? 0 : kind, ...action]
}

export function decodeMouseEntry(entry: KeyMatrixEntry): KeyAction {
  const [kind, modifier, code, argument] = entry
  const button = kind === 0 && modifier === 0 ? mouseKeyOf(code, argument) : undefined
  if (button) return { type: 'ConfigChangeToMouseBtn', key: button }
  const key = adjustableFunction(entry)
  return key ? { type: 'ConfigFunction', key, value: [...entry] } : decodeEntry(entry)
}
