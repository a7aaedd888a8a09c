import { spawn, spawnSync } from 'node:child_process'
import { once } from 'node:events'
import {
  chmodSync,
  existsSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  rmSync,
  unlinkSync,
  writeFileSync,
} from 'node:fs'
import { tmpdir } from 'node:os'
import { basename, delimiter, join } from 'node:path'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { copySettings } from '../../test/support/settings.ts'
import { compareSDKVersion, DeviceProgram } from './sdkAPI.ts'

/** Writes down under which name it was started, and stays. */
const shipped = `#!/usr/bin/env node
require('fs').writeFileSync(__dirname + '/started', __filename + '\\n')
setTimeout(() => {}, 60_000)`
/** These tests put scripts in the place of programs. */
const withScripts = test.skipIf(process.platform === 'win32')

let folder: string
let data: string
let program: DeviceProgram

beforeEach(async () => {
  folder = mkdtempSync(join(tmpdir(), 'program-'))
  data = join(folder, 'data')
  mkdirSync(data)
  await copySettings(folder)
  writeFileSync(join(folder, 'vex_driver'), shipped)
  program = new DeviceProgram(folder, data, 1)
})
afterEach(async () => {
  await program.close()
  vi.restoreAllMocks()
  vi.unstubAllEnvs()
  rmSync(folder, { recursive: true })
})

const copy = (name: string, content = shipped) => {
  writeFileSync(join(data, name), content)
  chmodSync(join(data, name), 0o755)
}

async function startedName(): Promise<string> {
  rmSync(join(data, 'started'), { force: true })
  expect(await program.openSDK()).toBeUndefined()
  await vi.waitFor(() => expect(readFileSync(join(data, 'started'), 'utf8')).toMatch(/\n/), 15_000)
  program.noteAnswer()
  return basename(readFileSync(join(data, 'started'), 'utf8').trim())
}

test.each([
  ['v12', 'vex_driver_v9', true],
  ['v12', 'vex_driver_v12.exe', false],
  ['v9', 'vex_driver_v12', false],
  ['v187', 'vex_driver_', false],
  ['1.2', 'vex_driver_1.1', false],
])('%s is newer than %s: %s', (version, other, newer) => {
  expect(compareSDKVersion(version, other)).toBe(newer)
})

test('an unfinished copy is made again, and an old version leaves', async () => {
  copy('vex_driver_v187', shipped.slice(0, 20))
  expect(await startedName()).toBe('vex_driver_v187')
  rmSync(join(data, 'vex_driver_v187'))
  copy('vex_driver_v12')
  expect(await startedName()).toBe('vex_driver_v187')
  expect(readdirSync(data).sort()).toEqual(['started', 'vex_driver_v187'])
})

withScripts('a native program takes over from the copy of the simulated one', async () => {
  copy('vex_driver_v187')
  writeFileSync(join(folder, 'vex_driver.exe'), shipped)
  expect(await startedName()).toBe('vex_driver_v187.exe')
})

test('a file that only looks like a copy is not started', async () => {
  copy('a_vex_driver_v999')
  expect(await startedName()).toBe('vex_driver_v187')
})

test.skipIf(spawnSync('lsof', ['-v']).error)('an instance that another start left on the port is ended', async () => {
  const listen =
    "const s = require('net').createServer().listen(0, '127.0.0.1', () => console.log('' + s.address().port))"
  const left = spawn(process.execPath, ['-e', listen])
  const ended = once(left, 'exit')
  const [port] = await once(left.stdout, 'data')
  program = new DeviceProgram(folder, data, Number(String(port)))
  await startedName()
  expect(await ended).toEqual([null, 'SIGTERM'])
})

withScripts('on Windows other instances and the former program are ended by their ids, and no others', async () => {
  const tasks = ['vex_driver_v12.exe', 'not_vex_driver.exe', 'vi_rav_ure_zi_2.exe', 'vex_driver.exe']
  const script = (name: string, text: string) =>
    writeFileSync(join(folder, name), `#!/bin/sh\n${text}`, { mode: 0o755 })
  script('tasklist', tasks.map((name, id) => `echo '"${name}","${id}","Console","1","9,000 K"'`).join('\n'))
  script('taskkill', `echo "$*" >> "${folder}/ended"`)
  vi.stubEnv('PATH', folder + delimiter + process.env.PATH)
  copy('vi_rav_ure_zi_2.exe')
  vi.spyOn(process, 'platform', 'get').mockReturnValue('win32')
  vi.resetModules()
  program = new (await import('./sdkAPI.ts')).DeviceProgram(folder, data, 1)

  // Windows knows no first line that names a script's program.
  writeFileSync(join(folder, 'vex_driver'), shipped.replace('/usr/bin/env node', '/bin/false'))
  expect(await startedName()).toBe('vex_driver_v187')
  const ended = new Set(readFileSync(join(folder, 'ended'), 'utf8').trim().split('\n'))
  expect(ended).toEqual(new Set([0, 2, 3].map((id) => `/f /t /pid ${id}`)))
  expect(readdirSync(data).sort()).toEqual(['started', 'vex_driver_v187'])
})

test('without the program the answer says so', async () => {
  unlinkSync(join(folder, 'vex_driver'))
  expect(await program.openSDK()).toMatch(/vex_driver is missing/)
  expect(existsSync(join(data, 'vex_driver_v187'))).toBe(false)
})
