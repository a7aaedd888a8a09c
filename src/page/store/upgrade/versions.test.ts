import { expect, it } from 'vitest'
import { firmwareParts, isNewerApp, serviceVersion } from './versions.ts'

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

it('reads the device service in decimal and firmware in hexadecimal digits', () => {
  expect([serviceVersion('v187'), serviceVersion('187')]).toEqual([187, Number.NaN])
  const parts = (version_str: string) => firmwareParts({ version_str, lowest_app_version_str: '', file_path: '' })
  expect(parts('v105_mledv3_oledv1a')).toEqual([
    { part: 'main', version: 0x105 },
    { part: 'mled', version: 3 },
    { part: 'oled', version: 0x1a },
  ])
  expect(parts('oledv2')).toEqual([{ part: 'oled', version: 2 }])
  expect(parts('105')).toEqual([{ part: 'main', version: Number.NaN }])
})
