import type { KeyLayoutEntry } from '../../../../catalogue/boards/drawing.ts'
import type { HidCode } from '../../../../catalogue/keyValue.ts'
import type { ConfigCombo, ConfigValue, KeyAddress, Modifier } from '../../../../contract/profile.ts'
import { isMac } from '../../../desktop.ts'
import { res } from '../../../res/index.ts'
import { macChange } from '../../../res/映射.ts'
import { skeyToHidTable } from '../../../sdk/DriverIO/DeviceAPI/codec/keyEntry.ts'
import { valueForKey } from '../../../utils/tableValueForKey.ts'
import { FN } from '../keyPath/fnKeys.ts'
import { nameOfKey } from '../keyPath/nameOfKey.ts'
import { functionName, mouseButtonName } from './functions.ts'

/** What the combination panel holds: up to two modifiers and a key, 0 for none. */
export interface Combination {
  hid: HidCode
  specialKey1: Modifier
  specialKey2: Modifier
}

const upperFirst = (text: string): string => text.charAt(0).toUpperCase() + text.slice(1)

const findSpecialKey = (code: HidCode): Modifier => valueForKey(skeyToHidTable, code) ?? 'none'

export function combinationOf(config: ConfigValue | undefined): Combination {
  if (config?.type !== 'combo') return { hid: 0, specialKey1: 'none', specialKey2: 'none' }
  const { skey = 'none', key, key2 } = config
  // A modifier that stands alone is the key, and has no box.
  const specialKey2 = skey !== 'none' || key2 ? findSpecialKey(key) : 'none'
  return { hid: key2 || (specialKey2 === 'none' ? key : 0), specialKey1: skey, specialKey2 }
}

const modifiersOf = ({ specialKey1, specialKey2 }: Combination) =>
  [specialKey1, specialKey2].filter((name) => name !== 'none')

export const isEmpty = (choice: Combination): boolean => !choice.hid && modifiersOf(choice).length === 0

export const addressOf = ({ value: original, index }: KeyLayoutEntry): KeyAddress =>
  index === undefined ? { original } : { original, index }

/** The key itself. */
export const defaultValue = (address: KeyAddress): ConfigCombo => ({
  ...address,
  type: 'combo',
  skey: 'none',
  key: address.original,
  key2: 0,
})

/** A combination as keyboards hold it: a second modifier takes the key's place, and Fn has none. */
export function packed(choice: Combination, address: KeyAddress): ConfigCombo {
  const { hid } = choice
  const [skey = 'none', second] = modifiersOf(choice)
  const item = { ...address, type: 'combo' } as const
  if (second) return { ...item, skey, key: skeyToHidTable[second], key2: hid }
  return { ...item, skey: hid === FN ? 'none' : skey, key: hid, key2: 0 }
}

/** The assignment that a combination stands for; nothing when its key repeats its only modifier. */
export function combine(choice: Combination, address: KeyAddress): ConfigCombo | undefined {
  const [first, second] = modifiersOf(choice)
  const only = first && !second ? skeyToHidTable[first] : undefined
  if (only === address.original && !choice.hid) return defaultValue(address)
  return only === choice.hid ? undefined : packed(choice, address)
}

const keyLabel = (code: HidCode): string => upperFirst(nameOfKey(code).toLowerCase())

/** What a key does, in words. */
export function configToName(config: ConfigValue, isFnMode: boolean): string {
  switch (config.type) {
    case 'combo': {
      const modifier = config.skey && config.skey !== 'none' ? upperFirst(config.skey) : ''
      const parts = [modifier, keyLabel(config.key), keyLabel(config.key2 ?? 0)]
      return macChange(parts.filter(Boolean).join(' + '))
    }
    case 'ConfigMacro':
      return res.text.宏()
    case 'ConfigFunction':
      return functionName(config.key)
    case 'ConfigChangeToMouseBtn':
      return mouseButtonName(config.key)
    case 'forbidden':
      return isFnMode ? res.text.未设置功能() : res.text.禁用按键()
    case 'ConfigUnknown':
      return res.text.系统按键()
  }
}

/** The tabs of the dialog, in order. */
export const tabs = () => (isMac() ? (['组合键', '宏'] as const) : (['组合键', '宏', '基本功能', '鼠标'] as const))

/** The tab that an assignment belongs to; one that no tab can show belongs to none. */
export function getPageIndex(config: ConfigValue | undefined): number {
  if (config?.type === 'ConfigMacro') return 1
  if (isMac()) return 0
  if (config?.type === 'ConfigFunction') return config.key === 'adjust_shot' ? 4 : 2
  return config?.type === 'ConfigChangeToMouseBtn' ? 3 : 0
}
