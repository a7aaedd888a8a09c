import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test, vi } from 'vitest'
import { getStartAtLogin, setStartAtLogin } from './loginItem.ts'

test.runIf(process.platform === 'linux')('the application can be started at login', async () => {
  const home = mkdtempSync(join(tmpdir(), 'home-'))
  vi.stubEnv('HOME', home)
  expect(await getStartAtLogin()).toBe(false)
  await setStartAtLogin(['/usr/bin/node', '/opt/100% "my" $app/main.js'], true)
  expect(await getStartAtLogin()).toBe(true)
  expect(readFileSync(join(home, '.config/autostart/configurator.desktop'), 'utf8')).toContain(
    String.raw`Exec="/usr/bin/node" "/opt/100%% \"my\" \$app/main.js"`,
  )
  await setStartAtLogin([], false)
  expect(await getStartAtLogin()).toBe(false)
  vi.unstubAllEnvs()
  rmSync(home, { recursive: true })
})
