import type { HidCode } from '../../../../catalogue/keyValue.ts'
import type { ConfigCombo, ConfigValue, KeyAddress, MagnetismMode, Modifier } from '../../../../contract/profile.ts'
import { startInfo } from '../../../desktop.ts'
import { res } from '../../../res/index.ts'
import { macChange } from '../../../res/映射.ts'
import { skeyToHidTable } from '../../../sdk/DriverIO/DeviceAPI/codec/keyEntry.ts'
import { valueForKey } from '../../../unitys/tableValueForKey.ts'
import { FN } from '../keyPath/fnKeys.ts'
import { basicFunctionLabel, mouseButtonLabel } from './functions.ts'

/** What the combination panel holds: up to two modifiers and a key, 0 for none. */
export interface Combination {
  hid: HidCode
  specialKey1: Modifier
  specialKey2: Modifier
}

const upperFirst = (text: string): string => text.charAt(0).toUpperCase() + text.slice(1)
const labelOf = res.映射.hidCodeMapKeyName

const findSpecialKey = (code: HidCode): Modifier => valueForKey(skeyToHidTable, code) ?? 'none'

export const combinationOf = (config: ConfigValue | undefined): Combination =>
  config?.type === 'combo'
    ? { hid: config.key2 || config.key, specialKey1: config.skey ?? 'none', specialKey2: findSpecialKey(config.key) }
    : { hid: 0, specialKey1: 'none', specialKey2: 'none' }

/** The key itself. */
export const defaultValue = (address: KeyAddress): ConfigCombo => ({
  ...address,
  type: 'combo',
  skey: 'none',
  key: address.original,
  key2: 0,
})

/** The assignment that a combination stands for; nothing when its key repeats its only modifier. */
export function combine(choice: Combination, address: KeyAddress): ConfigCombo | undefined {
  const { hid, specialKey1, specialKey2 } = choice
  const own = labelOf(address.original)
  const chosen = labelOf(hid)
  const modifiers = [specialKey1, specialKey2].filter((name) => name !== 'none')
  const names = modifiers.map((name) => (own === undefined ? '' : upperFirst(name)))

  const isOwnKey = modifiers.length === 0 ? chosen === own : modifiers.length === 1 && names[0] === own && hid === 0
  if (isOwnKey) return defaultValue(address)
  if (modifiers.length === 1 && names[0] === chosen) return undefined

  const [skey = 'none', second] = modifiers
  const item = { ...address, type: 'combo' } as const
  if (hid === FN && !second) return { ...item, skey: 'none', key: FN, key2: 0 }
  return second ? { ...item, skey, key: skeyToHidTable[second], key2: hid } : { ...item, skey, key: hid, key2: 0 }
}

/** Says that a key has a travel of its own. */
export const magnetismToMark = (mode: MagnetismMode | undefined): string =>
  mode?.mode === 'normal' && mode.option === 'normal' ? `(${res.text.行程设置()})` : ''

const keyLabel = (code: HidCode): string => {
  const label = code === 0 ? '' : (labelOf(code) ?? '')
  return upperFirst(label.toLowerCase())
}

function nameOf(config: ConfigValue, isFnMode: boolean): string {
  switch (config.type) {
    case 'combo': {
      const modifier = config.skey && config.skey !== 'none' ? upperFirst(config.skey) : ''
      const parts = [modifier, keyLabel(config.key), keyLabel(config.key2 ?? 0)]
      return macChange(parts.filter(Boolean).join(' + '))
    }
    case 'ConfigMacro':
      return res.text.宏()
    case 'ConfigFunction':
      return basicFunctionLabel(config.key)
    case 'ConfigChangeToMouseBtn':
      return mouseButtonLabel(config.key)
    case 'forbidden':
      return isFnMode ? res.text.未设置功能() : res.text.禁用按键()
    case 'ConfigUnknown':
      return res.text.系统按键()
  }
}

/** What a key does, in words. */
export const configToName = (config: ConfigValue, isFnMode: boolean, mode?: MagnetismMode): string =>
  nameOf(config, isFnMode) + magnetismToMark(mode)

const isMac = () => startInfo().platform === 'darwin'

/** The tabs of the dialog, in order. */
export const tabs = () => (isMac() ? (['组合键', '宏'] as const) : (['组合键', '宏', '基本功能', '鼠标'] as const))

/** The tab that an assignment belongs to; one that no tab can show belongs to none. */
export function getPageIndex(config: ConfigValue | undefined): number {
  if (config?.type === 'ConfigMacro') return 1
  if (isMac()) return 0
  if (config?.type === 'ConfigFunction') return config.key === 'adjust_shot' ? 4 : 2
  return config?.type === 'ConfigChangeToMouseBtn' ? 3 : 0
}
