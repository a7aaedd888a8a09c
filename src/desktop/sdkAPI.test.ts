import {
  chmodSync,
  cpSync,
  existsSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  rmSync,
  writeFileSync,
} from 'node:fs'
import { tmpdir } from 'node:os'
import { basename, join } from 'node:path'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { compareSDKVersion, DeviceProgram } from './sdkAPI.ts'

const root = join(import.meta.dirname, '..', '..')
/** Writes down under which name it was started, and stays. */
const shipped = '#!/bin/sh\necho "$0" > "$(dirname "$0")/started"\nexec sleep 60\n'

let folder: string
let data: string
let program: DeviceProgram

beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'program-'))
  data = join(folder, 'data')
  mkdirSync(data)
  for (const file of ['company', 'CurrentCompany.json', 'APP_VERSION.json'])
    cpSync(join(root, file), join(folder, file), { recursive: true })
  writeFileSync(join(folder, 'vex_driver'), shipped)
  program = new DeviceProgram(folder, data, 1)
})
afterEach(async () => {
  await program.close()
  rmSync(folder, { recursive: true })
})

const copy = (name: string, content = shipped) => {
  writeFileSync(join(data, name), content)
  chmodSync(join(data, name), 0o755)
}

async function startedName(): Promise<string> {
  rmSync(join(data, 'started'), { force: true })
  expect(await program.openSDK()).toBeUndefined()
  await vi.waitFor(() => expect(readFileSync(join(data, 'started'), 'utf8')).toMatch(/\n/))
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

test('a native program takes over from the copy of the simulated one', async () => {
  copy('vex_driver_v187')
  writeFileSync(join(folder, 'vex_driver.exe'), shipped)
  expect(await startedName()).toBe('vex_driver_v187.exe')
})

test('a file that only looks like a copy is not started', async () => {
  copy('a_vex_driver_v999')
  expect(await startedName()).toBe('vex_driver_v187')
})

test('without the program the answer says so', async () => {
  rmSync(join(folder, 'vex_driver'))
  expect(await program.openSDK()).toMatch(/vex_driver is missing/)
  expect(existsSync(join(data, 'vex_driver_v187'))).toBe(false)
})
