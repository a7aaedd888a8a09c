import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, onTestFinished, test, vi } from 'vitest'
import { getStartAtLogin, setStartAtLogin } from './loginItem.ts'

test.each<[NodeJS.Platform, program: string, file: string, line: string]>([
  [
    'linux',
    '/opt/100% "my" $app/main.js',
    '.config/autostart/configurator.desktop',
    String.raw`Exec="node" "/opt/100%% \"my\" \$app/main.js"`,
  ],
  [
    'darwin',
    '/R&D <new>/main.js',
    'Library/LaunchAgents/configurator.plist',
    '<array><string>node</string><string>/R&#38;D &#60;new>/main.js</string></array>',
  ],
  [
    'win32',
    String.raw`C:\100% mine\main.js`,
    'AppData/Roaming/Microsoft/Windows/Start Menu/Programs/Startup/configurator.cmd',
    String.raw`@start "" /min "node" "C:\100%% mine\main.js"`,
  ],
])('the application can be started at login on %s', async (platform, program, file, line) => {
  const home = mkdtempSync(join(tmpdir(), 'home-'))
  vi.stubEnv('HOME', home).stubEnv('USERPROFILE', home)
  const system = vi.spyOn(process, 'platform', 'get').mockReturnValue(platform)
  onTestFinished(() => {
    system.mockRestore()
    vi.unstubAllEnvs()
    rmSync(home, { recursive: true })
  })
  expect(await getStartAtLogin()).toBe(false)
  await setStartAtLogin(['node', program], true)
  expect(await getStartAtLogin()).toBe(true)
  expect(readFileSync(join(home, file), 'utf8')).toContain(line)
  await setStartAtLogin([], false)
  expect(await getStartAtLogin()).toBe(false)
})
