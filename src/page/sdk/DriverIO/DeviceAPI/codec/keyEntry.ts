import { arrTo16, type KeyMatrixEntry, numToByte4 } from '../../../../../catalogue/keyValue.ts'
import { type ConfigMacro, type ConfigValue, type Modifier, MouseKey } from '../../../../../contract/profile.ts'
import { type SpecialFunction, specialFunctionMap, specialFunctionName } from '../../../../res/映射.ts'
import { valueForIndex, valueForKey } from '../../../../utils/tableValueForKey.ts'

/** The key usage of each modifier. */
export const skeyToHidTable: Readonly<Record<Modifier, number>> = {
  none: 0,
  ctrl: 0xe0,
  shift: 0xe1,
  alt: 0xe2,
  win: 0xe3,
}

/** Action and argument of each mouse action that a keyboard can carry out. */
export const mouseActionTable: Readonly<Partial<Record<MouseKey, readonly [action: number, argument: number]>>> = {
  [MouseKey.Left]: [0xf0, 0],
  [MouseKey.Right]: [0xf1, 0],
  [MouseKey.Middle]: [0xf2, 0],
  [MouseKey.Forward]: [0xf3, 0],
  [MouseKey.Back]: [0xf4, 0],
  [MouseKey.WheelLeft]: [0xf5, 0],
  [MouseKey.WheelRight]: [0xf6, 0],
  [MouseKey.WheelForward]: [0xf7, 0],
  [MouseKey.WheelBack]: [0xf8, 0],
  [MouseKey.SCROLLUP]: [0xf5, 1],
  [MouseKey.SCROLLDOWN]: [0xf5, 0xff],
  [MouseKey.XUP]: [0xf6, 0xfb],
  [MouseKey.XDOWN]: [0xf6, 5],
  [MouseKey.YUP]: [0xf7, 0xfb],
  [MouseKey.YDOWN]: [0xf7, 5],
}

export const mouseKeyOf = (action: number, argument = 0): MouseKey | undefined =>
  valueForIndex(mouseActionTable, [action, argument]) as MouseKey | undefined

const macroModes: Readonly<Record<ConfigMacro['macroType'], number>> = { repeat_times: 0, on_off: 1, touch_repeat: 2 }

const NOTHING: KeyMatrixEntry = [0, 0, 0, 0]
/** The first byte of the entries that profiles store by the name of their function. */
const FUNCTION_KINDS = [2, 3, 8, 10, 13, 14, 18, 19]
const FN = arrTo16(specialFunctionMap.fn)
/** The first byte of an entry that runs a macro. */
export const MACRO_KIND = 9

/** What a key assignment does, without the key that it stands on. */
export type KeyAction<Value extends ConfigValue = ConfigValue> = Value extends ConfigValue
  ? Omit<Value, 'original' | 'index'>
  : never

/** The matrix entry of an assignment; a macro has its slot by then. */
export function encodeEntry(item: KeyAction): KeyMatrixEntry {
  switch (item.type) {
    case 'combo':
      return item.key > 0xff
        ? numToByte4(item.key)
        : [0, skeyToHidTable[item.skey ?? 'none'] ?? 0, item.key, item.key2 ?? 0]
    case 'ConfigChangeToMouseBtn': {
      const action = item.key && mouseActionTable[item.key]
      return action ? [1, 0, ...action] : NOTHING
    }
    case 'ConfigFunction':
      return functionEntry(item.key)
    case 'ConfigUnknown':
      return [item.value[0] ?? 0, item.value[1] ?? 0, item.value[2] ?? 0, item.value[3] ?? 0]
    case 'ConfigMacro':
      return [MACRO_KIND, macroModes[item.macroType] ?? 0, item.macroIndex ?? 0, 0]
    default:
      return NOTHING
  }
}

const functionEntry = (name: string): KeyMatrixEntry =>
  Object.hasOwn(specialFunctionMap, name) ? numToByte4(arrTo16(specialFunctionMap[name as SpecialFunction])) : NOTHING

/**
 * What a matrix entry does. A macro comes back without its events, which stand in its slot. An entry that has no name
 * here keeps its bytes, so that it outlives the next write of its layer.
 */
export function decodeEntry(entry: KeyMatrixEntry): KeyAction {
  const action = namedAction(entry)
  const isExact = action && (action.type === 'ConfigMacro' || arrTo16(encodeEntry(action)) === arrTo16(entry))
  return isExact ? action : { type: 'ConfigUnknown', value: [...entry] }
}

function namedAction(entry: KeyMatrixEntry): KeyAction | undefined {
  const [kind, a, b, c] = entry
  const value = arrTo16(entry)
  if (value === 0x100) return undefined
  if (value === 0) return { type: 'forbidden' }
  if (kind === 0) return { type: 'combo', skey: valueForKey(skeyToHidTable, a), key: b, key2: c }
  if (kind === 1) return { type: 'ConfigChangeToMouseBtn', key: mouseKeyOf(b, c) }
  if (kind === MACRO_KIND) {
    const macroType = valueForKey(macroModes, a) ?? 'repeat_times'
    return { type: 'ConfigMacro', macro: [], macroType, repeatCount: 0, macroIndex: b }
  }
  const key = specialFunctionName(value)
  if (!key) return undefined
  return FUNCTION_KINDS.includes(kind) && value !== FN
    ? { type: 'ConfigFunction', key }
    : { type: 'combo', skey: 'none', key: value, key2: 0 }
}
