import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, onTestFinished, test } from 'vitest'
import shipped from '../../../test/settings/SERVICES.json'
import { readServices, type ServiceSettings, simulatedServices } from './settings.ts'

const simulated = '#!/usr/bin/env node\n'

function servicesWith(programs: Record<string, string>, given: Partial<ServiceSettings> = {}) {
  const appFolder = mkdtempSync(join(tmpdir(), 'services-'))
  onTestFinished(() => rmSync(appFolder, { recursive: true }))
  const files = { ...programs, 'SERVICES.json': JSON.stringify({ ...shipped, ...given }) }
  for (const [name, content] of Object.entries(files)) writeFileSync(join(appFolder, name), content)
  return readServices({ appFolder, devicePort: 4000 })
}

test('with simulated devices a service without an address is simulated, but for usage reports', () => {
  const upgrade = { address: 'https://example.org/api', files: 'https://example.org/files', publicKey: 'key' }
  const given = { upgrade, clock: 'https://example.org' }
  expect(servicesWith({ vex_driver: simulated }, given)).toEqual({
    ...simulatedServices(4000),
    ...given,
    analytics: { address: '', account: '' },
  })
})

test.each([{ account: 'https://example.org' }, { pictures: { address: 'https://example.org', files: '' } }])(
  'beside %j no server is simulated that would not know its logins',
  (given) => {
    const { account, pictures } = shipped
    expect(servicesWith({ vex_driver: simulated }, given)).toMatchObject({ account, pictures, ...given })
  },
)

test.each<Record<string, string>>([
  { vex_driver: '\x7fELF' },
  { vex_driver: '#!/bin/sh\nexec native' },
  { vex_driver: simulated, 'vex_driver.exe': 'MZ' },
  {},
])('with the programs %j a service without an address is off', (programs) => {
  expect(servicesWith(programs)).toEqual(shipped)
})
