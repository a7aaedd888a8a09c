import type { ConfigValue, KeyAddress, MagnetismMode } from '../../../../contract/profile.ts'
import type { LayerProfile } from '../../../sdk/DBService/profile.ts'
import { skeyToHidTable } from '../../../sdk/DriverIO/DeviceAPI/codec/keyEntry.ts'
import { isKey } from '../../../store/deviceStore/keyAssignments.ts'
import { FN } from '../keyPath/fnKeys.ts'
import { type Combination, defaultValue } from '../keysetting/assignment.ts'

/** A profile of a board with magnetic switches spans four layers: what a key does in layer n belongs to slot n. */
export const SLOTS = 4

export interface TriggerSlot {
  config: ConfigValue | undefined
  /** At which points of the travel the slot acts, two bits for each point; 0 outside DKS. */
  value: number
}

export type DynamicKind = 'DKS' | 'MT' | 'TGL'

export const ownSetting = (layer: LayerProfile | undefined, key: KeyAddress): MagnetismMode | undefined =>
  layer?.magnetismModes?.find(isKey(key))

export const isDynamic = (setting: MagnetismMode | undefined): boolean =>
  setting?.mode === 'normal' && ['dks', 'mt', 'tgl_hold', 'tgl_dots'].includes(setting.option ?? '')

/** What a key does at each of its trigger slots. */
export function slotsOf(layers: readonly LayerProfile[], profile: number, key: KeyAddress): TriggerSlot[] {
  const setting = ownSetting(layers[profile], key)
  const bytes = setting?.option === 'dks' && setting.triggerModes?.length === SLOTS ? setting.triggerModes : []
  return Array.from({ length: SLOTS }, (_, slot) => ({
    config: layers[profile + slot]?.value?.find(isKey(key)),
    value: bytes[slot] ?? 0,
  }))
}

/** Ordinary again: its own function in the first layer, none in the others. */
export const resetSlots = (key: KeyAddress): TriggerSlot[] =>
  Array.from({ length: SLOTS }, (_, slot) => ({
    config: slot === 0 ? defaultValue(key) : { ...key, type: 'forbidden' },
    value: 0,
  }))

/** The slots that a setting uses; its others must do nothing on the device. */
const used = { normal: SLOTS, dks: SLOTS, gamepadKey: SLOTS, mt: 2, tgl_hold: 1, tgl_dots: 1 }

/** What is written into the four layers. A slot without a function leaves its layer alone. */
export const writtenSlots = (slots: readonly TriggerSlot[], option: MagnetismMode['option'] = 'normal') =>
  slots.map(({ config }, slot): ConfigValue | undefined => {
    if (!config || slot < used[option]) return config
    const { original, index } = config
    return { original, index, type: 'forbidden' }
  })

/** The function of a slot, as the binding dialog hands it back; nothing when nothing was chosen. */
export function boundCombination(choice: Combination, key: KeyAddress): ConfigValue | undefined {
  const { hid, specialKey1, specialKey2 } = choice
  const [skey = 'none', second] = [specialKey1, specialKey2].filter((name) => name !== 'none')
  if (!hid && skey === 'none') return undefined
  const item = { ...key, type: 'combo' } as const
  if (second) return { ...item, skey, key: skeyToHidTable[second], key2: hid }
  return { ...item, skey: hid === FN ? 'none' : skey, key: hid, key2: 0 }
}

const options = { DKS: 'dks', MT: 'mt', TGL: 'tgl_hold' } as const

/** A setting of the kind for the key, with what the one before it has for it. */
export function dynamicSetting(
  kind: DynamicKind,
  key: KeyAddress,
  before: MagnetismMode | undefined,
  slots: readonly TriggerSlot[],
): MagnetismMode {
  const { fire = false, firePressTravel = 0, fireLiftTravel = 0 } = before ?? {}
  const option = kind === 'TGL' && before?.option === 'tgl_dots' ? 'tgl_dots' : options[kind]
  const setting: MagnetismMode = { ...key, mode: 'normal', option, fire, firePressTravel, fireLiftTravel }
  if (kind === 'MT') return { ...setting, mt_time: before?.mt_time ?? 20 }
  if (kind === 'TGL') return setting
  return { ...setting, dynamicTravel: before?.dynamicTravel ?? 7, triggerModes: slots.map(({ value }) => value) }
}
