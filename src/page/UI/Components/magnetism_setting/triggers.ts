import type { ConfigValue, KeyAddress, MagnetismMode } from '../../../../contract/profile.ts'
import type { LayerProfile } from '../../../sdk/DBService/profile.ts'
import { isKey } from '../../../store/deviceStore/keyAssignments.ts'
import { type DynamicKind, kindOf, ownSetting } from '../../utils/magnetism.ts'
import { defaultValue } from '../keysetting/assignment.ts'

/** A profile of a board with magnetic switches spans four layers: what a key does in layer n belongs to slot n. */
export const SLOTS = 4

/** What a key does in each slot. Without a function a slot's layer is left alone. */
type Functions = (ConfigValue | undefined)[]

/** Everything that the dynamic panels show of a key. */
export interface KeyEdit {
  /** Absent for an ordinary key. */
  kind: DynamicKind | undefined
  functions: Functions
  /** At which points of the travel each slot acts, two bits for each point. */
  triggerModes: number[]
  /** In 0.1 mm. */
  dynamicTravel: number
  /** In 10 ms. */
  holdTime: number
  toggle: 'tgl_hold' | 'tgl_dots'
}

const slots = Array.from({ length: SLOTS }, (_, slot) => slot)

/** A key as the layers of a profile hold it. */
export function editOf(layers: readonly LayerProfile[], profile: number, key: KeyAddress | undefined): KeyEdit {
  const setting = key && ownSetting(layers[profile], key)
  const bytes = setting?.option === 'dks' && setting.triggerModes?.length === SLOTS ? setting.triggerModes : []
  return {
    kind: kindOf(setting),
    functions: slots.map((slot) => key && layers[profile + slot]?.value?.find(isKey(key))),
    triggerModes: slots.map((slot) => bytes[slot] ?? 0),
    dynamicTravel: setting?.dynamicTravel || 7,
    holdTime: setting?.mt_time ?? 20,
    toggle: setting?.option === 'tgl_dots' ? 'tgl_dots' : 'tgl_hold',
  }
}

/** Ordinary again: its own function in the first layer, none in the others. */
export const resetFunctions = (key: KeyAddress): Functions =>
  slots.map((slot) => (slot === 0 ? defaultValue(key) : { ...key, type: 'forbidden' }))

/** The slots that a kind uses; its others must do nothing on the device. */
const used = { DKS: SLOTS, MT: 2, TGL: 1 }

/** What is written into the four layers. A function that was taken away gives way to the key itself. */
export const writtenFunctions = (
  kind: DynamicKind,
  key: KeyAddress,
  functions: Functions,
  before: Functions,
): Functions =>
  slots.map((slot) => {
    const config = functions[slot] ?? (before[slot] && defaultValue(key))
    return config && slot >= used[kind] ? { ...key, type: 'forbidden' } : config
  })

/** A setting of the kind for the key, with the rapid trigger of the one before it. */
export function dynamicSetting(
  kind: DynamicKind,
  key: KeyAddress,
  { triggerModes, dynamicTravel, holdTime, toggle }: KeyEdit,
  before: MagnetismMode | undefined,
): MagnetismMode {
  const { fire = false, firePressTravel = 0, fireLiftTravel = 0 } = before ?? {}
  const setting = { ...key, mode: 'normal', fire, firePressTravel, fireLiftTravel }
  if (kind === 'MT') return { ...setting, option: 'mt', mt_time: holdTime }
  if (kind === 'TGL') return { ...setting, option: toggle }
  return { ...setting, option: 'dks', dynamicTravel, triggerModes }
}
