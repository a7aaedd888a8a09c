import { describe, expect, test } from 'vitest'
import type { ConfigValue, MagnetismMode } from '../../../../contract/profile.ts'
import { settingOf, travelLimits, travelOf, withDeadZone } from './travel.ts'
import { boundCombination, dynamicSetting, resetSlots, slotsOf, writtenSlots } from './triggers.ts'

const A = { original: 4 }
const combo = (key: number): ConfigValue => ({ ...A, type: 'combo', skey: 'none', key, key2: 0 })
const dks: MagnetismMode = { ...A, mode: 'normal', option: 'dks', triggerModes: [1, 2, 0, 65], dynamicTravel: 9 }
const layers = [{ value: [], magnetismModes: [] }, { value: [combo(5)], magnetismModes: [dks] }, { value: [combo(6)] }]

describe('trigger slots', () => {
  test('are the functions of four layers with their points of travel', () => {
    expect(slotsOf(layers, 1, A)).toEqual([
      { config: combo(5), value: 1 },
      { config: combo(6), value: 2 },
      { config: undefined, value: 0 },
      { config: undefined, value: 65 },
    ])
  })

  const slots = [5, 6, 7, 8].map((key) => ({ config: combo(key), value: 0 }))
  test.each([
    ['dks', 4],
    ['mt', 2],
    ['tgl_hold', 1],
    ['tgl_dots', 1],
  ] as const)('of %s are written, the rest is silenced', (option, count) => {
    const types = writtenSlots(slots, option).map((config) => config?.type)
    expect(types).toEqual([5, 6, 7, 8].map((_, slot) => (slot < count ? 'combo' : 'forbidden')))
  })

  test('without a function leave their layers alone; a reset silences all but the first', () => {
    expect(writtenSlots([{ config: undefined, value: 0 }], 'mt')).toEqual([undefined])
    expect(resetSlots(A).map(({ config }) => config?.type)).toEqual(['combo', 'forbidden', 'forbidden', 'forbidden'])
  })

  test('take what the binding dialog gives', () => {
    const none = { specialKey1: 'none', specialKey2: 'none' } as const
    expect(boundCombination({ hid: 0, ...none }, A)).toBeUndefined()
    expect(boundCombination({ hid: 5, ...none, specialKey2: 'shift' }, A)).toMatchObject({ skey: 'shift', key: 5 })
    expect(boundCombination({ hid: 5, specialKey1: 'ctrl', specialKey2: 'alt' }, A)).toMatchObject({
      key: 226,
      key2: 5,
    })
    expect(boundCombination({ hid: 0x0a010000, ...none, specialKey1: 'ctrl' }, A)).toMatchObject({ skey: 'none' })
  })
})

test('a key that changes its kind keeps its rapid trigger', () => {
  const fire = { fire: true, firePressTravel: 4, fireLiftTravel: 5 }
  const dots: MagnetismMode = { ...A, mode: 'normal', option: 'tgl_dots', ...fire }
  expect(dynamicSetting('MT', A, dots, [])).toEqual({ ...A, mode: 'normal', option: 'mt', mt_time: 20, ...fire })
  expect(dynamicSetting('TGL', A, dots, [])).toEqual(dots)
  expect(dynamicSetting('DKS', A, dots, [])).toMatchObject({ option: 'dks', dynamicTravel: 7, triggerModes: [] })
})

describe('travels', () => {
  const limits = travelLimits({})
  const travels = { fire: false, firePress: 2, fireLift: 3, deadZone: 3.7 }

  test.each([
    [0.1, 0],
    [0.3, 2],
    [1.2, 11],
    [2, 19],
    [3.7, 36],
    [0, 0],
  ])('%d mm travels as %i and comes back', (mm, sent) => {
    const setting = settingOf({ ...travels, press: mm, lift: mm }, undefined, A, limits)
    expect(setting).toMatchObject({ ...A, all: false, travel: sent, liftTravel: sent })
    if (mm) expect(travelOf('custom', setting, limits)).toMatchObject({ press: mm, lift: mm })
  })

  test('of all keys name no key; a key with functions of its own takes only the rapid trigger', () => {
    const travel = { ...travels, press: 1, lift: 1, fire: true }
    expect(settingOf(travel, undefined, 'all', limits)).toMatchObject({ all: true, original: -1, index: -1 })
    expect(settingOf(travel, dks, A, limits)).toEqual({ ...dks, fire: true, firePressTravel: 2, fireLiftTravel: 3 })
  })

  test.each([
    [2, 3, 2],
    [2, 1.5, 1.5],
    [0, 1, 0.1],
    [2, 0, 0],
  ])('a press at %d mm with the dead zone from %d mm on counts at %d mm', (press, deadZone, counts) => {
    expect(withDeadZone({ ...travels, press, lift: press }, deadZone)).toMatchObject({ press: counts, lift: counts })
  })

  test('of the ready modes are fixed', () => {
    expect(travelOf('gaming', undefined, limits)).toMatchObject({ press: 0.5, fire: true })
    expect(travelOf('custom', undefined, limits)).toMatchObject({ press: 2, deadZone: 3.7 })
  })
})
