import { expect, it } from 'vitest'
import type { ConfigMacro, ConfigValue } from '../../../contract/profile.ts'
import { checkConfigValueEqual } from './sameConfig.ts'

const a: ConfigValue = { type: 'combo', original: 4, skey: 'none', key: 5, key2: 0 }
const b: ConfigValue = { type: 'forbidden', original: 5, index: 1 }
const lockScreen: ConfigValue = { type: 'ConfigFunction', original: 4, key: '锁屏' }
const macro: ConfigMacro = {
  type: 'ConfigMacro',
  original: 6,
  macro: [{ type: 'keyboard', action: 'down', value: 4 }],
  macroType: 'touch_repeat',
  repeatCount: 1,
  macroIndex: 3,
}
const profile = (value?: ConfigValue[]) => ({ reportRate: 500, value })

it.each<[string, ConfigValue[], ConfigValue[] | undefined, boolean]>([
  ['keys in another order and number', [a, b], [b, a, a], true],
  ['a further key', [a], [a, b], false],
  ['a key at another place', [b], [{ ...b, index: undefined }], false],
  ['a macro in another slot', [macro], [{ ...macro, macroIndex: undefined }], true],
  ['a macro that plays more often', [macro], [{ ...macro, repeatCount: 2 }], false],
  ['keys that the device did not give', [a], undefined, true],
  ['a function that is read back as its keys', [lockScreen], [{ ...a, key: 227, key2: 15 }], true],
  ['a delay that no device keeps', [{ ...macro, macro: [...macro.macro, { type: 'delay', value: 0 }] }], [macro], true],
])('compares profiles with %s', (_, stored, read, isSame) => {
  expect(checkConfigValueEqual(profile(stored), profile(read))).toBe(isSame)
})

it('compares the lit keys of pictures, and nothing that is unknown', () => {
  const picture = { reportRate: 500, lightPic: [{ hid: 4, rgb: 1, index: undefined }] }
  expect(checkConfigValueEqual(picture, { reportRate: 500, lightPic: [{ hid: 4, rgb: 1 }] })).toBe(true)
  const dark = { hid: 5, rgb: 0 }
  expect(checkConfigValueEqual(picture, { reportRate: 500, lightPic: [dark, { hid: 4, rgb: 1 }] })).toBe(true)
  expect(checkConfigValueEqual(picture, { reportRate: 500, lightPic: [dark] })).toBe(false)
  expect(checkConfigValueEqual(picture, {})).toBe(true)
  expect(checkConfigValueEqual({ reportRate: 500, lightPic: [] }, { reportRate: 500 })).toBe(true)
  expect(checkConfigValueEqual({ reportRate: 500 }, { reportRate: 1000 })).toBe(false)
})
