import type { OtherSetting, TravelLimits } from '../../../../contract/device.ts'
import type { KeyAddress, KeyMagnetismMode, MagnetismMode } from '../../../../contract/profile.ts'
import { kindOf } from '../../utils/magnetism.ts'

/** The travels of a key as the user sets them: in mm, those of rapid trigger in 0.1 mm. */
export interface Travel {
  /** Where a press counts. */
  press: number
  /** Where a release counts. */
  lift: number
  /** Rapid trigger: the key answers to a change of direction. */
  fire: boolean
  firePress: number
  fireLift: number
  deadZone: number
}

export const travelLimits = (options: OtherSetting | undefined): Required<TravelLimits> => ({
  min: 0.1,
  max: 4,
  deadzoneMin: 0,
  deadzoneMax: 4,
  defalutDeadZone: 3.7,
  ...options?.travel,
})

type Mode = KeyMagnetismMode['mode']

/** What the keyboard itself sets in its ready modes. */
const presets: Record<Exclude<Mode, 'custom'>, Omit<Travel, 'deadZone'>> = {
  comfort: { press: 2, lift: 2, fire: false, firePress: 2, fireLift: 3 },
  sensitive: { press: 0.5, lift: 2, fire: false, firePress: 2, fireLift: 3 },
  gaming: { press: 0.5, lift: 2, fire: true, firePress: 3, fireLift: 3 },
}

/** Sums of tenths without the rests of binary fractions. */
const tenth = (value: number): number => Math.round(value * 10) / 10

export function travelOf(mode: Mode, setting: MagnetismMode | undefined, limits: Required<TravelLimits>): Travel {
  const { min, deadzoneMax, defalutDeadZone } = limits
  if (mode !== 'custom') return { ...presets[mode], deadZone: setting?.deadZoneTravel ?? defalutDeadZone }
  if (setting?.mode !== 'normal') {
    return { press: 2, lift: 2, fire: false, firePress: 2, fireLift: 3, deadZone: defalutDeadZone }
  }
  const isOff = setting.deadZoneTravel === 0
  const hasTravel = setting.liftTravel !== undefined
  const shown = (sent = 0) => (isOff ? 0 : hasTravel ? tenth(sent / 10 + min) : 2)
  return {
    press: shown(setting.travel),
    lift: shown(setting.liftTravel),
    fire: setting.fire ?? false,
    firePress: setting.firePressTravel || 2,
    fireLift: setting.fireLiftTravel || 3,
    deadZone: setting.deadZoneTravel ?? deadzoneMax,
  }
}

/** Neither travel can lie in the dead zone. A key that was nothing but dead zone answers at once when it gets room. */
export function withDeadZone(travel: Travel, deadZone: number): Travel {
  const outside = (value: number) => Math.min(value || 0.1, deadZone)
  return { ...travel, deadZone, press: outside(travel.press), lift: outside(travel.lift) }
}

/** The setting to write. A key with functions of its own keeps them and takes only the rapid trigger. */
export function settingOf(
  travel: Travel,
  before: MagnetismMode | undefined,
  target: KeyAddress | 'all',
  { min }: Required<TravelLimits>,
): MagnetismMode {
  const { press, lift, fire, firePress, fireLift, deadZone } = travel
  const rapid = { fire, firePressTravel: firePress, fireLiftTravel: fireLift }
  if (before && kindOf(before)) return { ...before, ...rapid }
  const sent = (value: number) => Math.max(0, Math.round(10 * value - 10 * min))
  return {
    mode: 'normal',
    option: 'normal',
    travel: sent(press),
    liftTravel: sent(lift),
    ...rapid,
    all: target === 'all',
    ...(target === 'all' ? { original: -1, index: -1 } : target),
    deadZoneTravel: deadZone,
  }
}
