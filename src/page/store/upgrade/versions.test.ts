import { expect, it } from 'vitest'
import { isNewerApp, oldParts, serviceVersion } from './versions.ts'

it.each([
  ['260.2.92', '260.2.91', true],
  ['260.3.0', '260.2.99', true],
  ['260.2.92', '260.2.92', false],
  ['9.0.0', '10.0.0', false],
  ['1.2', '1.1', false],
  ['1.2.3.4', '1.2.2', false],
])('%s is newer than %s: %s', (offered, installed, isNewer) => {
  expect(isNewerApp(offered, installed)).toBe(isNewer)
})

it('reads the device service in decimal digits', () => {
  expect([serviceVersion('v187'), serviceVersion('187')]).toEqual([187, Number.NaN])
})

it.each([
  ['v105_oledv19_mledv3', []],
  ['v10a_mledv2_oledv1a', ['main', 'mled', 'oled']],
  ['v104_oledv18', []],
  ['oledv1a', ['oled']],
  ['mledv4', []],
  ['106', []],
  ['v106_rfv200_oledv1a_oledv1b', ['main', 'oled']],
])('of the firmware %s a keyboard needs %j', (version_str, parts) => {
  const offer = { version_str, lowest_app_version_str: '', file_path: '' }
  expect(oldParts(offer, { main: 0x105, oled: 0x19, mled: 3 })).toEqual(parts)
  expect(oldParts(offer, { main: Number.NaN })).toEqual([])
})
