/*
 * Checks the reports for magnetic switches against a five-key matrix that the position lookups
 * share. Key settings are compared by their nonzero bytes, while presets and fast keys are also
 * decoded again from the very report that was encoded. The last test turns raw sensor readings
 * into shares of the full travel.
 */
import { describe, expect, test } from 'vitest'
import type { KeyMagnetismFast, MagnetismMode } from '../../../../../contract/profile.ts'
import { keyAddresses } from './keyMatrix.ts'
import {
  decodeFastKeys,
  decodePreset,
  encodeFastKeys,
  encodeMagnetism,
  encodePreset,
  pressedShare,
} from './magnetism.ts'

/**
 * The matrix entry 10, 1, 0, 0 read as one number, high byte first, which is how the last key is
 * addressed.
 */
const FN = 0x0a010000
/** Esc, A, space, space, Fn. */
const keys = keyAddresses([0, 0, 41, 0, 0, 0, 4, 0, 0, 0, 44, 0, 0, 0, 44, 0, 10, 1, 0, 0])

const hex = (bytes: Uint8Array) => Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join(' ')
const bytes = (text: string) => Uint8Array.from(text.split(' '), (byte) => Number.parseInt(byte, 16))

describe('a setting of a magnetic switch', () => {
  const normal = { mode: 'normal', option: 'normal' } as const
  // Two keys carry code 44; index 1 picks the second one, at position 3.
  const space = { original: 44, index: 1 }

  /** The expected report by position: every other byte is 0. */
  test.each<[string, MagnetismMode, Record<number, number>]>([
    [
      'with rapid trigger and a dead zone',
      {
        ...normal,
        ...space,
        travel: 19,
        liftTravel: 18,
        firePressTravel: 2,
        fireLiftTravel: 3,
        fire: true,
        deadZoneTravel: 3.7,
      },
      { 2: 1, 3: 128, 4: 19, 6: 3, 8: 18, 9: 2, 10: 3, 25: 36 },
    ],
    ['for every key', { ...normal, all: true, original: -1, index: -1, travel: 7 }, { 2: 1, 4: 7, 5: 1 }],
    [
      'of a dynamic keystroke, which always names its key',
      {
        mode: 'normal',
        option: 'dks',
        fire: true,
        all: true,
        ...space,
        dynamicTravel: 7,
        triggerModes: [1, 2, 3, 255],
      },
      { 2: 1, 3: 130, 5: 1, 6: 3, 11: 5, 12: 1, 13: 2, 14: 3, 15: 255 },
    ],
    ['to hold or click', { mode: 'normal', option: 'mt', original: 4, mt_time: 100 }, { 2: 1, 3: 3, 6: 1, 16: 100 }],
    [
      'with the usual hold time',
      { mode: 'normal', option: 'mt', original: 4, mt_time: undefined },
      { 2: 1, 3: 3, 6: 1, 16: 20 },
    ],
    [
      'of a gamepad key, with more points than fit',
      { mode: 'normal', option: 'gamepadKey', depth: [1, 3, 5, 7, 9], analog: [2, 4, 6, 8, 10] },
      { 2: 1, 3: 6, 5: 2, 17: 1, 18: 2, 19: 3, 20: 4, 21: 5, 22: 6, 23: 7, 24: 8 },
    ],
    [
      'in millimetres that are no whole binary number',
      { ...normal, original: 4, travel: 10 * 2.3 - 10 * 0.1, deadZoneTravel: 0.1 },
      { 2: 1, 4: 22, 6: 1 },
    ],
    ['of another mode', { mode: 'other', travel: 19, fire: true }, {}],
  ])('%s', (_, setting, expected) => {
    const report = encodeMagnetism(setting, 2, keys) ?? new Uint8Array()
    expect(report).toHaveLength(64)
    // Zero bytes are dropped, so a value at a position that the row doesn't list fails it. In the
    // first row byte 3 is 0x80 | 0 = 128 and byte 25 is 10 * 3.7 - 1 = 36; for the dynamic
    // keystroke they are 0x80 | 2 = 130 and, at byte 11, 7 - 2 = 5.
    const set = Array.from(report.entries()).filter(([, byte]) => byte)
    expect(Object.fromEntries(set)).toEqual({ 0: 0x1a, 1: 2, ...expected })
  })

  test('is not made for a key that the keyboard lacks', () => {
    expect(encodeMagnetism({ ...normal, original: 5, travel: 7 }, 2, keys)).toBeUndefined()
  })
})

test.each([
  [{ mode: 'comfort', keyboardDisable: false }, '1d 00 00'],
  [{ mode: 'custom', keyboardDisable: true }, '1d 03 01'],
] as const)('the preset %o is %s', (preset, report) => {
  const sent = encodePreset(preset)
  expect(hex(sent.subarray(0, 3))).toBe(report)
  // Decoding ignores byte 0, so the sent report can be read like a reply.
  expect(decodePreset(sent)).toEqual(preset)
})

test('a preset that nobody knows is the comfortable one', () => {
  // No preset has the number 7, so the read falls back to the first name in the table.
  expect(decodePreset(bytes('9d 07 00')).mode).toBe('comfort')
})

test('fast keys are named by position', () => {
  const empty: KeyMagnetismFast = { hid: 0, lightSpeedMode: false }
  const slots: KeyMagnetismFast[] = [
    { hid: 41, lightSpeedMode: true },
    { hid: 44, index: 1, lightSpeedMode: false },
    { hid: FN, lightSpeedMode: true },
    empty,
  ]
  const report = encodeFastKeys(slots, keys) ?? new Uint8Array()
  // Pairs of mode and position start at byte 8. Esc sits at position 0 and gives 01 00, which only
  // its mode tells apart from the 00 00 of the empty slot.
  expect(hex(report.subarray(0, 16))).toBe('1f 00 00 00 00 00 00 00 01 00 00 03 01 04 00 00')
  expect(decodeFastKeys(report, keys)).toEqual(slots)
  // Exactly four slots are accepted, so three give nothing.
  expect(encodeFastKeys(slots.slice(1), keys)).toBeUndefined()
})

test('a key counts as pressed by its sensor, up to the full travel', () => {
  const readings = (...values: number[]) => new Uint8Array(Int16Array.from(values).buffer)
  // 500 / 400 is capped at 1, a difference of -200 counts as 200 / 400 = 0.5, and equal readings
  // give 0.
  expect(pressedShare(readings(1500, 800, -100), readings(1000, 1000, -100))).toEqual([1, 0.5, 0])
})
