import { type ChildProcess, spawn } from 'node:child_process'
import { once } from 'node:events'
import { cp, mkdtemp, rm } from 'node:fs/promises'
import { createServer } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { createInterface } from 'node:readline/promises'
import { type Browser, chromium, type Page } from 'playwright-core'
import { findBrowser } from '../../src/desktop/shell/browserShell.ts'
import type { Control } from '../../src/standIn/control.ts'
import { connectControl } from '../../src/standIn/remoteControl.ts'

const built = join(import.meta.dirname, '../../dist')

async function freePort() {
  const server = createServer().listen(0, '127.0.0.1')
  await once(server, 'listening')
  const { port } = server.address() as { port: number }
  server.close()
  await once(server, 'close')
  return port
}

/** The built application with simulated devices, folders of its own and a real browser. Several can run side by side. */
export class Application {
  page!: Page
  devices!: Control
  /** What went wrong unseen: errors that the page raised or logged. */
  readonly pageErrors: string[] = []
  /** Milliseconds from the start of the process to the first device on the page. */
  readyAfter = 0
  private browser?: Browser
  private process?: ChildProcess
  private closeControl?: () => void

  private constructor(
    private readonly folder: string,
    private readonly pagePort: number,
    readonly devicePort: number,
  ) {}

  static async start() {
    const folder = await mkdtemp(join(tmpdir(), 'configurator-'))
    // The application writes its language into the company's files.
    await cp(built, join(folder, 'program'), { recursive: true })
    const application = new Application(folder, await freePort(), await freePort())
    try {
      await application.start()
    } catch (error) {
      await application.close()
      throw error
    }
    return application
  }

  private async start() {
    this.browser = await chromium.launch({
      executablePath: findBrowser(),
      chromiumSandbox: process.getuid?.() !== 0,
    })
    this.page = await this.browser.newPage({ viewport: { width: 1260, height: 780 }, locale: 'en-US' })
    this.page.on('pageerror', (error) => this.pageErrors.push(String(error)))
    this.page.on('console', (message) => message.type() === 'error' && this.pageErrors.push(message.text()))

    const began = performance.now()
    await this.page.goto(await this.startProgram())
    await this.page.getByRole('button', { name: 'Click to enter Configuration' }).waitFor()
    this.readyAfter = performance.now() - began
    const { control, close } = await connectControl(this.devicePort)
    this.devices = control
    this.closeControl = close
  }

  /** Answers the page's address, which the program prints when it is up. */
  private async startProgram(): Promise<string> {
    const program = spawn(process.execPath, [join(this.folder, 'program/main.mjs'), '--no-window'], {
      stdio: ['ignore', 'pipe', 'inherit'],
      env: {
        ...process.env,
        LC_ALL: 'en_US.UTF-8',
        CONFIGURATOR_DATA: join(this.folder, 'data'),
        CONFIGURATOR_PORT: String(this.pagePort),
        CONFIGURATOR_DEVICE_PORT: String(this.devicePort),
      },
    })
    this.process = program
    const line = once(createInterface(program.stdout), 'line')
    const [address] = await Promise.race([line, once(program, 'exit')])
    if (typeof address !== 'string') throw new Error('The application did not start.')
    return address
  }

  get processId() {
    return this.process?.pid
  }

  private async stop() {
    this.closeControl?.()
    await this.browser?.close()
    if (this.process?.kill('SIGINT')) await once(this.process, 'exit')
  }

  /** Ends everything, the simulated devices too, and starts it anew. */
  async restart() {
    await this.stop()
    await this.start()
  }

  async close() {
    await this.stop()
    await rm(this.folder, { recursive: true, force: true })
  }
}
