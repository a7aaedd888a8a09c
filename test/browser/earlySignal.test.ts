import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { cp, mkdtemp, rm, writeFile } from 'node:fs/promises'
import { connect } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, onTestFinished, test } from 'vitest'
import { retry } from './display.ts'
import { reservePorts } from './ports.ts'

test.skipIf(process.platform === 'win32')(
  'a signal before the window is there ends the device service too',
  async () => {
    const folder = await mkdtemp(join(tmpdir(), 'configurator-'))
    const ports = await reservePorts()
    onTestFinished(() => rm(folder, { recursive: true }).finally(ports.release))
    await cp(join(import.meta.dirname, '../../dist'), folder, { recursive: true })
    // It shows no window, and stays for as long as its file does.
    const BROWSER_PATH = join(folder, 'browser')
    await writeFile(BROWSER_PATH, '#!/bin/sh\nwhile [ -e "$0" ]; do sleep 0.1; done\n', { mode: 0o755 })
    const program = spawn(process.execPath, [join(folder, 'main.mjs')], {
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
    const reachService = async () => {
      const socket = connect(ports.devices, '127.0.0.1')
      await once(socket, 'connect')
      socket.destroy()
    }

    await retry(reachService)
    program.kill('SIGTERM')
    await rm(BROWSER_PATH)
    await ended
    await expect(reachService()).rejects.toThrow('ECONNREFUSED')
  },
)
