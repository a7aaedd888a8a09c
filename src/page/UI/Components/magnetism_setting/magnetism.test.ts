/*
 * Checks the pure conversions behind the settings page, without a device or any rendering. The
 * first half covers trigger slots and the change from one kind of key to another, the second the
 * way travels are turned into stored values and back. The fixtures at the top are shared, so
 * changing them touches several tests.
 */
import { describe, expect, test } from 'vitest'
import type { ConfigValue, MagnetismMode } from '../../../../contract/profile.ts'
import { settingOf, travelLimits, travelOf, withDeadZone } from './travel.ts'
import { dynamicSetting, editOf, resetFunctions, writtenFunctions } from './triggers.ts'

const A = { original: 4 }
/**
 * Each one sits on key A and differs only in key, so a comparison tells which layer or slot it
 * came from.
 */
const combo = (key: number): ConfigValue => ({ ...A, type: 'combo', skey: 'none', key, key2: 0 })
const dks: MagnetismMode = { ...A, mode: 'normal', option: 'dks', triggerModes: [1, 2, 0, 65], dynamicTravel: 9 }
/**
 * Read from profile 1 on, slot 0 finds combo(5) and slot 1 combo(6); the slots beyond the last
 * layer stay undefined.
 */
const layers = [{ value: [], magnetismModes: [] }, { value: [combo(5)], magnetismModes: [dks] }, { value: [combo(6)] }]

describe('trigger slots', () => {
  test('are the functions of four layers with their points of travel', () => {
    expect(editOf(layers, 1, A)).toMatchObject({
      functions: [combo(5), combo(6), undefined, undefined],
      triggerModes: [1, 2, 0, 65],
    })
  })

  const functions = [5, 6, 7, 8].map(combo)
  test.each([
    ['DKS', 4],
    ['MT', 2],
    ['TGL', 1],
  ] as const)('of %s are written, the rest is silenced', (kind, count) => {
    // All four slots get a function, so this shows that those beyond the kind's count are silenced
    // even when the edit still holds one.
    const types = writtenFunctions(kind, A, functions, []).map((config) => config?.type)
    expect(types).toEqual(functions.map((_, slot) => (slot < count ? 'combo' : 'forbidden')))
  })

  test('without a function leave their layers alone, unless they had one; a reset silences all but the first', () => {
    // Slot 0 had a function and gets combo(4), the key's own code; the undefined slots are those
    // left alone.
    expect(writtenFunctions('MT', A, [], [combo(5)])).toEqual([combo(4), undefined, undefined, undefined])
    expect(resetFunctions(A).map((config) => config?.type)).toEqual(['combo', 'forbidden', 'forbidden', 'forbidden'])
  })
})

test('a key that changes its kind keeps its rapid trigger', () => {
  const fire = { fire: true, firePressTravel: 4, fireLiftTravel: 5 }
  const dots: MagnetismMode = { ...A, mode: 'normal', option: 'tgl_dots', ...fire }
  const edit = editOf([{ value: [], magnetismModes: [dots] }], 0, A)
  // toEqual also fails on leftovers of the old kind. The hold time starts at 20, which the panel
  // shows as 200ms.
  expect(dynamicSetting('MT', A, edit, dots)).toEqual({ ...A, mode: 'normal', option: 'mt', mt_time: 20, ...fire })
  expect(dynamicSetting('TGL', A, edit, dots)).toEqual(dots)
  expect(dynamicSetting('DKS', A, edit, dots)).toMatchObject({ option: 'dks', dynamicTravel: 7, ...fire })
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
    // Travels are sent as tenths less one: 1.2 mm is 12 tenths and goes out as 11.
    const setting = settingOf({ ...travels, press: mm, lift: mm }, undefined, A, limits)
    expect(setting).toMatchObject({ ...A, all: false, travel: sent, liftTravel: sent })
    // 0 mm is left out because it is sent as 0, just like 0.1 mm, and so reads back as 0.1.
    if (mm) expect(travelOf('custom', setting, limits)).toMatchObject({ press: mm, lift: mm })
  })

  test('of all keys name no key; a key with functions of its own takes only the rapid trigger', () => {
    const travel = { ...travels, press: 1, lift: 1, fire: true }
    expect(settingOf(travel, undefined, 'all', limits)).toMatchObject({ all: true, original: -1, index: -1 })
    // The press of 1 mm is ignored here and dynamicTravel stays 9.
    expect(settingOf(travel, dks, A, limits)).toEqual({ ...dks, fire: true, firePressTravel: 2, fireLiftTravel: 3 })
  })

  // A press of 0 is raised to 0.1, yet the dead zone has the last word: from 0 mm on, it brings
  // the press down to 0.
  test.each([
    [2, 3, 2],
    [2, 1.5, 1.5],
    [0, 1, 0.1],
    [2, 0, 0],
  ])('a press at %d mm with the dead zone from %d mm on counts at %d mm', (press, deadZone, counts) => {
    expect(withDeadZone({ ...travels, press, lift: press }, deadZone)).toMatchObject({ press: counts, lift: counts })
  })

  test('of the ready modes are fixed', () => {
    // With nothing stored, gaming brings its own values and custom falls back to defaults.
    expect(travelOf('gaming', undefined, limits)).toMatchObject({ press: 0.5, fire: true })
    expect(travelOf('custom', undefined, limits)).toMatchObject({ press: 2, deadZone: 3.7 })
  })
})
