import { type ChildProcess, execFile, spawn, spawnSync } from 'node:child_process'
import { once } from 'node:events'
import { readFileSync } from 'node:fs'
import { cp, mkdtemp, readFile, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { delimiter, join } from 'node:path'
import { createInterface } from 'node:readline/promises'
import { promisify } from 'node:util'
import { type Browser, chromium, type Page } from 'playwright-core'
import type { StartInfo } from '../../src/contract/desktop.ts'
import { pack, unpack } from '../../src/contract/wire.ts'
import { findBrowser } from '../../src/desktop/shell/browserShell.ts'
import type { Control } from '../../src/standIn/control.ts'
import { connectControl } from '../../src/standIn/remoteControl.ts'
import { type Display, retry } from './display.ts'
import { type Ports, reservePorts } from './ports.ts'

export const built = join(import.meta.dirname, '../../.cache/program')

/** Ends the program. Windows has no signal that would let it end its device service itself. */
async function end(pid: number) {
  const signal = (name: 'SIGINT' | 0) => {
    try {
      return process.kill(pid, name)
    } catch {
      return false
    }
  }
  // In a container nobody may look after a program that has started itself anew, which then stays listed.
  const isZombie = () =>
    process.platform === 'linux' && /^State:\s+Z/m.test(readFileSync(`/proc/${pid}/status`, 'utf8'))
  if (process.platform === 'win32') spawnSync('taskkill', ['/f', '/t', '/pid', String(pid)])
  else signal('SIGINT')
  await retry(() => {
    if (signal(0) && !isZombie()) throw new Error('The application does not end.')
  })
}

interface Options {
  /** Where the application opens its own window; without one its page is opened in a headless browser. */
  display?: Display
  /** The system on which the page is told that it runs. */
  platform?: StartInfo['platform']
  /** The program folder of another company's build. No device of that company is plugged in yet, so none is waited for. */
  program?: string
}

/** The built application with simulated devices, folders of its own and a real browser. Several can run side by side. */
export class Application {
  page!: Page
  devices!: Control
  /** What went wrong unseen: errors that the page raised or logged. */
  readonly pageErrors: string[] = []
  /** Milliseconds from the start of the process to the first device on the page. */
  readyAfter = 0
  /** Resolves when the program has ended, with its exit code. */
  ended!: Promise<unknown>
  private browser?: Browser
  private process?: ChildProcess
  /** The id of the process that the program started in its own place. */
  private successor?: number
  private closeControl?: () => void

  private constructor(
    /** Holds the program and its data, and is the user's home folder. */
    readonly folder: string,
    private readonly ports: Ports,
    private readonly options: Options,
  ) {}

  static async start(options: Options = {}) {
    const folder = await mkdtemp(join(tmpdir(), 'configurator-'))
    // The application writes its language into the company's files.
    await cp(options.program ?? built, join(folder, 'program'), { recursive: true })
    const application = new Application(folder, await reservePorts(), options)
    try {
      await application.start()
    } catch (error) {
      await application.close()
      throw error
    }
    return application
  }

  private async start() {
    // A Mac's page has other labels, and fewer tabs.
    const { display, program, platform = process.platform === 'darwin' ? 'linux' : undefined } = this.options
    this.page = display ? await this.openWindow(display) : await this.openHeadless()
    // For a machine that is three times slower than most.
    this.page.setDefaultTimeout(90_000)
    this.page.on('pageerror', (error) => this.pageErrors.push(String(error)))
    this.page.on('console', (message) => message.type() === 'error' && this.pageErrors.push(message.text()))

    if (platform) await this.pretend(platform)

    const began = performance.now()
    if (!display) await this.page.goto(await this.startWithoutWindow())
    else if (platform) await this.page.reload()
    if (!program) await this.connectDevices()
    this.readyAfter = performance.now() - began
  }

  /** Waits for the first device. A page that is loaded again starts the device service anew, and needs this too. */
  async connectDevices() {
    await this.page.getByRole('button', { name: 'Click to enter Configuration' }).waitFor()
    this.closeControl?.()
    const { control, close } = await connectControl(this.devicePort)
    this.devices = control
    this.closeControl = close
  }

  private async openHeadless(): Promise<Page> {
    this.browser = await chromium.launch({
      executablePath: findBrowser(),
      chromiumSandbox: process.getuid?.() !== 0,
    })
    return this.browser.newPage({ viewport: { width: 1260, height: 780 }, locale: 'en-US' })
  }

  /** The program starts the browser as it always does; a port through which the test can look in is all that is added. */
  private async openWindow(display: Display): Promise<Page> {
    const port = this.ports.debugging
    const BROWSER_PATH = join(this.folder, 'browser')
    const script = `#!/bin/sh\nexec "${findBrowser()}" --remote-debugging-port=${port} "$@"\n`
    await writeFile(BROWSER_PATH, script, { mode: 0o755 })
    this.startProgram([], { ...display.env, BROWSER_PATH })
    await display.windowOf('--name', '^Configurator$')
    // Asked for here, as the library would ask a proxy of the environment for it.
    const { webSocketDebuggerUrl } = await (await fetch(`http://127.0.0.1:${port}/json/version`)).json()
    this.browser = await chromium.connectOverCDP(webSocketDebuggerUrl, { noDefaults: true })
    return retry(() => {
      const [page] = this.browser?.contexts()[0]?.pages() ?? []
      if (!page) throw new Error('The window has no page.')
      return page
    })
  }

  /** Answers the page's address, which the program prints when it is up. */
  private async startWithoutWindow(): Promise<string> {
    const line = once(createInterface(this.startProgram(['--no-window'])), 'line')
    const address = await Promise.race([line.then(([text]) => text), this.ended])
    if (typeof address !== 'string') throw new Error('The application did not start.')
    return address
  }

  private startProgram(words: string[], env?: NodeJS.ProcessEnv) {
    const program = spawn(process.execPath, [join(this.folder, 'program/main.mjs'), ...words], {
      stdio: ['ignore', 'pipe', 'inherit'],
      env: {
        ...process.env,
        ...env,
        HOME: this.folder,
        USERPROFILE: this.folder,
        // A test can put a program of its own there in the place of one of the system's.
        PATH: `${this.folder}${delimiter}${process.env.PATH}`,
        LC_ALL: 'en_US.UTF-8',
        CONFIGURATOR_DATA: join(this.folder, 'data'),
        CONFIGURATOR_PORT: String(this.ports.page),
        CONFIGURATOR_DEVICE_PORT: String(this.devicePort),
      },
    })
    this.process = program
    this.ended = once(program, 'exit').then(([code]) => code)
    return program.stdout
  }

  /** From its next load on, the page is told that it runs on this system. */
  private async pretend(platform: StartInfo['platform']) {
    await this.page.routeWebSocket(/token/, (page) =>
      page.connectToServer().onMessage((bytes) => {
        const message = unpack(bytes as Buffer) as { m?: string; a: [StartInfo] }
        if (message.m !== 'start') return page.send(bytes)
        page.send(Buffer.from(pack({ ...message, a: [{ ...message.a[0], platform }] })))
      }),
    )
  }

  /** Waits until the program has started itself anew, and loads the page of that start. */
  async followRestart() {
    const read = async () => JSON.parse(await readFile(join(this.folder, 'data/instance.json'), 'utf8'))
    const { address, pid } = await retry(async () => {
      const instance = await read()
      if (this.page.url().endsWith(new URL(instance.address).hash)) throw new Error('It has not started anew.')
      return instance
    })
    this.successor = pid
    await this.page.goto('about:blank')
    await this.page.goto(address)
    await this.connectDevices()
  }

  get devicePort() {
    return this.ports.devices
  }

  /** Gives the simulated devices an order on the command line. */
  order(...words: string[]) {
    const env = { ...process.env, CONFIGURATOR_DEVICE_PORT: String(this.devicePort) }
    return promisify(execFile)(process.execPath, [join(this.folder, 'program/vex_driver'), ...words], { env })
  }

  get processId() {
    return this.process?.pid
  }

  private async stop() {
    this.closeControl?.()
    await this.browser?.close()
    if (this.process?.kill(0) && this.process.pid) await end(this.process.pid)
    if (this.successor) await end(this.successor)
    this.successor = undefined
  }

  /** Ends everything, the simulated devices too, and starts it anew. */
  async restart() {
    await this.stop()
    await this.start()
  }

  async close() {
    await this.stop()
    this.ports.release()
    await rm(this.folder, { recursive: true, force: true, maxRetries: 3 })
  }
}
