import type { KeyAddress, MagnetismMode } from '../../../contract/profile.ts'
import { res } from '../../res/index.ts'
import type { LayerProfile } from '../../sdk/DBService/profile.ts'
import { isKey } from '../../store/deviceStore/keyAssignments.ts'
import { isForAllKeys } from '../../store/deviceStore/magneticSwitches.ts'

type Layer = LayerProfile | undefined

export const ownSetting = (layer: Layer, key: KeyAddress): MagnetismMode | undefined =>
  layer?.magnetismModes?.find(isKey(key))

export const settingForAll = (layer: Layer): MagnetismMode | undefined => layer?.magnetismModes?.find(isForAllKeys)

/** The switch setting that holds for a key in a layer: its own, or that of all keys. */
export const getMagnetismMode = (layer: Layer, key: KeyAddress): MagnetismMode | undefined =>
  ownSetting(layer, key) ?? settingForAll(layer)

/** The ways in which a key can answer to how far or how long it is pressed, with their names. */
export const dynamicKinds = { DKS: '动态键程', MT: '按住单击', TGL: '切换开关' } as const

export type DynamicKind = keyof typeof dynamicKinds

const kinds: Partial<Record<string, DynamicKind>> = { dks: 'DKS', mt: 'MT', tgl_hold: 'TGL', tgl_dots: 'TGL' }

/** Nothing for an ordinary key. */
export const kindOf = (setting: MagnetismMode | undefined): DynamicKind | undefined =>
  setting?.mode === 'normal' ? kinds[setting.option ?? ''] : undefined

export function magnetismToName(setting: MagnetismMode): string {
  const kind = kindOf(setting)
  return kind ? res.text[dynamicKinds[kind]]() : ''
}
