import { expect, it } from 'vitest'
import type { MagnetismMode } from '../../../contract/profile.ts'
import { mergeSetting } from './magneticSwitches.ts'

const own = (original: number, travel: number): MagnetismMode => ({
  mode: 'normal',
  option: 'normal',
  original,
  travel,
})
const dks: MagnetismMode = { mode: 'normal', option: 'dks', original: 5, fire: false, fireLiftTravel: 1 }
const pad: MagnetismMode = { mode: 'normal', option: 'gamepadKey', analog: [1] }
const all: MagnetismMode = {
  mode: 'normal',
  option: 'normal',
  all: true,
  travel: 10,
  fire: true,
  fireLiftTravel: 7,
  firePressTravel: 8,
}

it.each<[string, MagnetismMode[], MagnetismMode | undefined, MagnetismMode[]]>([
  ['a key gets its first setting', [dks], own(4, 20), [dks, own(4, 20)]],
  ['a key gets another one', [own(4, 10), dks], own(4, 20), [own(4, 20), dks]],
  ['a key goes back to its default', [own(4, 10), dks], undefined, [dks]],
  [
    'all keys take a setting, and special keys its rapid trigger',
    [own(4, 10), dks],
    all,
    [{ ...dks, fire: true, fireLiftTravel: 7 }, all],
  ],
  ['there is one setting for the game pad', [pad, dks], { ...pad, analog: [2] }, [dks, { ...pad, analog: [2] }]],
])('%s', (_, settings, setting, expected) => {
  expect(mergeSetting(settings, setting, 4)).toEqual(expected)
})

it('changes nothing for a key that has no setting to lose', () => {
  const settings = [dks]
  expect(mergeSetting(settings, undefined, 4)).toBe(settings)
})
