import { arrTo16 } from '../../../catalogue/keyValue.ts'
import type { ConfigMacro, ConfigValue, KeyAddress } from '../../../contract/profile.ts'
import { specialFunctionMap } from '../../res/映射.ts'

const functions = new Map<string, readonly number[]>(Object.entries(specialFunctionMap))

/** Finds what belongs to a key, in a list of assignments or of switch settings. */
export const isKey =
  ({ original, index }: KeyAddress) =>
  (entry: Partial<KeyAddress>): boolean =>
    entry.original === original && entry.index === index

/** Whether an assignment gives the key what it does anyway. */
export function isDefault(item: ConfigValue): boolean {
  switch (item.type) {
    case 'combo':
      return (item.skey ?? 'none') === 'none' && !item.key2 && item.key === item.original
    case 'ConfigChangeToMouseBtn':
      return item.key === item.original
    case 'ConfigFunction':
      return arrTo16(functions.get(item.key) ?? []) === item.original
    default:
      return false
  }
}

/** The assignments of a layer after one key got another. */
export const assign = (list: ConfigValue[], item: ConfigValue): ConfigValue[] => [
  ...list.filter((other) => !isKey(item)(other)),
  item,
]

export const macrosOf = (list: ConfigValue[]): ConfigMacro[] => list.filter((item) => item.type === 'ConfigMacro')
