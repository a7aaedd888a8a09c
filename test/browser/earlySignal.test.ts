import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { existsSync } from 'node:fs'
import { cp, mkdtemp, rm, writeFile } from 'node:fs/promises'
import { connect } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout as sleep } from 'node:timers/promises'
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
  ["a terminal's signal", false],
  ['a later second one, which waits for nothing,', true],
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
  const script = `#!/bin/sh\ntrap 'touch "$0.signalled"' INT\nwhile [ -e "$0" ]; do sleep 0.1; done`
  await writeFile(BROWSER_PATH, script, { mode: 0o755 })
  const program = spawn(process.execPath, [join(folder, 'program/main.mjs')], {
    stdio: 'ignore',
    detached: true,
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

  // It goes to all processes of the terminal, and a little later npm passes it on.
  process.kill(-(program.pid ?? 0), 'SIGINT')
  await sleep(50)
  program.kill('SIGINT')
  if (isRepeated) await eventually(() => program.kill('SIGINT')).toBe(false)
  else await rm(BROWSER_PATH)
  await ended
  await eventually(() => isServed(ports.devices)).toBe(false)
  expect(program.exitCode === 0, 'it ended in order').toBe(!isRepeated)
  expect(existsSync(`${BROWSER_PATH}.signalled`)).toBe(false)
})
