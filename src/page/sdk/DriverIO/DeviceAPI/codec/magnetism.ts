import type { KeyAddress, KeyMagnetismFast, KeyMagnetismMode, MagnetismMode } from '../../../../../contract/profile.ts'
import { fullReport } from '../../usb/report.ts'
import { positionOf } from './keyMatrix.ts'
import { numbered } from './lightVariants.ts'
import { KEY_MAGNETISM_MODE, MAGNETISM_FAST, MAGNETISM_MODE } from './qv500Numbering.ts'

const triggerKinds = numbered({ normal: 0, dks: 2, mt: 3, tgl_hold: 4, tgl_dots: 5, gamepadKey: 6 })
const RAPID_TRIGGER = 0x80
/** In the dynamic keystroke's first trigger point, which is set in tenths of a millimetre. */
const DYNAMIC_OFFSET = 2
const DEFAULT_HOLD = 20
const GAMEPAD_PAIRS = 4

/** Distances come as fractions that binary numbers only nearly hold; a report cuts off what follows the point. */
const whole = (value = 0): number => Math.round(value * 1e6) / 1e6

/** How one key, or every key, triggers. Nothing for a key that the keyboard lacks. */
export function encodeMagnetism(
  setting: MagnetismMode,
  profile: number,
  keys: readonly KeyAddress[],
): Uint8Array | undefined {
  const { mode, option, fire, all, original, index, deadZoneTravel } = setting
  if (mode !== 'normal') return fullReport([MAGNETISM_MODE, profile])
  const isGamepad = option === 'gamepadKey'
  const forAll = option === 'normal' && all
  const position = forAll || original === undefined ? 0 : positionOf(keys, { original, index })
  if (position === undefined) return undefined
  const pairs = Array.from({ length: GAMEPAD_PAIRS }, (_, i) =>
    isGamepad ? [setting.depth?.[i], setting.analog?.[i]] : [0, 0],
  )
  const report = [
    MAGNETISM_MODE,
    profile,
    1,
    triggerKinds.write(option) | (fire ? RAPID_TRIGGER : 0),
    setting.travel,
    isGamepad ? (original === undefined ? 2 : 0) : Number(Boolean(all)),
    position,
    0,
    setting.liftTravel,
    setting.firePressTravel,
    setting.fireLiftTravel,
    setting.dynamicTravel && setting.dynamicTravel - DYNAMIC_OFFSET,
    ...Array.from({ length: 4 }, (_, i) => setting.triggerModes?.[i]),
    'mt_time' in setting ? (setting.mt_time ?? DEFAULT_HOLD) : 0,
    ...pairs.flat(),
    deadZoneTravel && 10 * deadZoneTravel - 1,
  ]
  return fullReport(report.map(whole))
}

/** The whole board's presets. */
const presets = numbered({ comfort: 0, sensitive: 1, gaming: 2, custom: 3 })

export const encodePreset = ({ mode, keyboardDisable }: KeyMagnetismMode): Uint8Array =>
  fullReport([KEY_MAGNETISM_MODE, presets.write(mode), keyboardDisable ? 1 : 0])

export const decodePreset = ([, preset = 0, disabled]: Uint8Array): KeyMagnetismMode => ({
  mode: presets.read(preset) as KeyMagnetismMode['mode'],
  keyboardDisable: disabled === 1,
})

const FAST_SLOTS = 4
const FIRST_SLOT = 8

/** The keys that are read first, each with its mode and position. Nothing for another number of slots. */
export function encodeFastKeys(
  slots: readonly KeyMagnetismFast[],
  keys: readonly KeyAddress[],
): Uint8Array | undefined {
  if (slots.length !== FAST_SLOTS) return undefined
  const pairs = slots.map(({ hid, index, lightSpeedMode }) => {
    const position = hid ? positionOf(keys, { original: hid, index }) : undefined
    return position === undefined ? [0, 0] : [lightSpeedMode ? 1 : 0, position]
  })
  return fullReport([MAGNETISM_FAST, ...new Array(FIRST_SLOT - 1).fill(0), ...pairs.flat()])
}

export const decodeFastKeys = (reply: Uint8Array, keys: readonly KeyAddress[]): KeyMagnetismFast[] =>
  Array.from({ length: FAST_SLOTS }, (_, slot) => {
    const lightSpeedMode = reply[FIRST_SLOT + 2 * slot] === 1
    const position = reply[FIRST_SLOT + 2 * slot + 1] ?? 0
    const key = lightSpeedMode || position ? keys[position] : undefined
    return key ? { hid: key.original, index: key.index, lightSpeedMode } : { hid: 0, lightSpeedMode: false }
  })

/** What the sensor of a key reads more at the bottom than at rest. */
const FULL_TRAVEL = 400

/** How far each key has been pressed, from the sensors' signed 16-bit readings at the bottom and at rest. */
export function pressedShare(bottom: Uint8Array, rest: Uint8Array): number[] {
  const readings = (bytes: Uint8Array) => new Int16Array(Uint8Array.from(bytes).buffer)
  const atRest = readings(rest)
  return Array.from(readings(bottom), (reading, key) =>
    Math.min(Math.abs(reading - (atRest[key] ?? 0)) / FULL_TRAVEL, 1),
  )
}
