import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { cp, mkdtemp, rm, writeFile } from 'node:fs/promises'
import { connect } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, onTestFinished, test } from 'vitest'
import { built } from './application.ts'
import { reservePorts } from './ports.ts'
import { eventually } from './user.ts'

async function isServed(port: number): Promise<boolean> {
  const socket = connect(port, '127.0.0.1')
  return once(socket, 'connect')
    .then(
      () => true,
      () => false,
    )
    .finally(() => socket.destroy())
}

test.skipIf(process.platform === 'win32').each([
  ['a signal', false],
  ['a second signal, which waits for nothing,', true],
])('%s before the window is there leaves no device service', async (_, isRepeated) => {
  const folder = await mkdtemp(join(tmpdir(), 'configurator-'))
  const ports = await reservePorts()
  onTestFinished(async () => {
    ports.release()
    await rm(folder, { recursive: true, maxRetries: 3 })
  })
  await cp(built, join(folder, 'program'), { recursive: true })
  // A browser that shows no window for as long as its file is there.
  const BROWSER_PATH = join(folder, 'browser')
  await writeFile(BROWSER_PATH, '#!/bin/sh\nwhile [ -e "$0" ]; do sleep 0.1; done', { mode: 0o755 })
  const program = spawn(process.execPath, [join(folder, 'program/main.mjs')], {
    stdio: 'ignore',
    env: {
      ...process.env,
      BROWSER_PATH,
      DISPLAY: 'none',
      CONFIGURATOR_DATA: join(folder, 'data'),
      CONFIGURATOR_PORT: String(ports.page),
      CONFIGURATOR_DEVICE_PORT: String(ports.devices),
    },
  })
  const ended = once(program, 'exit')
  await eventually(() => isServed(ports.devices)).toBe(true)

  program.kill('SIGTERM')
  if (isRepeated) await eventually(() => program.kill('SIGTERM')).toBe(false)
  else await rm(BROWSER_PATH)
  await ended
  await eventually(() => isServed(ports.devices)).toBe(false)
  expect(program.exitCode === 0, 'it ended in order').toBe(!isRepeated)
})
