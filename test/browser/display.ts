import { type ChildProcess, execFile, spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { createInterface } from 'node:readline/promises'
import type { Readable } from 'node:stream'
import { setTimeout as sleep } from 'node:timers/promises'
import { promisify } from 'node:util'
import type { Locator } from 'playwright-core'

/** The test command names the reason where it could not install what a virtual display needs. */
export const withoutDisplay = process.platform !== 'linux' || !!process.env.NO_VIRTUAL_DISPLAY

/** Tries until the check no longer fails. The bench uses this too, so it is not the test runner's. */
export async function retry<T>(check: () => T | Promise<T>): Promise<T> {
  for (const end = Date.now() + 90_000; ; await sleep(100))
    try {
      return await check()
    } catch (error) {
      if (Date.now() > end) throw error
    }
}

export interface Area {
  x: number
  y: number
  width: number
  height: number
}

/** A desktop of its own on a virtual display: window manager, tray and loudspeaker, and a hand on keys and mouse. */
export class Display {
  static readonly size = { width: 1600, height: 1000 }
  /** What leads a program to this desktop, and to no other. */
  readonly env: NodeJS.ProcessEnv
  private readonly programs: ChildProcess[] = []

  private constructor(private readonly home: string) {
    this.env = { HOME: home, XDG_RUNTIME_DIR: home, XDG_CONFIG_HOME: home, WAYLAND_DISPLAY: '', NO_AT_BRIDGE: '1' }
  }

  static async start(): Promise<Display> {
    const display = new Display(await mkdtemp(join(tmpdir(), 'display-')))
    await display.start().catch(async (error) => {
      await display.close()
      throw error
    })
    return display
  }

  private async start() {
    const { width, height } = Display.size
    this.env.DISPLAY = `:${await this.firstLine('Xvfb', `-displayfd 1 -noreset -screen 0 ${width}x${height}x24`)}`
    this.env.DBUS_SESSION_BUS_ADDRESS = await this.firstLine('dbus-daemon', '--session --print-address')
    this.launch('openbox')
    await retry(() => this.run('xdotool', 'get_desktop'))
    this.launch(
      'trayer',
      '--edge bottom --align right --widthtype pixel --width 30 --height 30 --SetPartialStrut false',
    )
    await this.windowOf('--class', 'trayer')
  }

  /** Starts a program that ends with the display. */
  launch(program: string, words = ''): Readable {
    const child = spawn(program, words.split(' ').filter(Boolean), {
      env: { ...process.env, ...this.env },
      stdio: ['ignore', 'pipe', 'ignore'],
    })
    this.programs.push(child)
    return child.stdout
  }

  private firstLine = async (program: string, words: string): Promise<string> =>
    (await once(createInterface(this.launch(program, words)), 'line'))[0]

  async run(program: string, ...words: (string | number)[]): Promise<string> {
    const env = { ...process.env, ...this.env, LC_ALL: 'C.UTF-8' }
    return (await promisify(execFile)(program, words.map(String), { env })).stdout.trim()
  }

  /** The windows that can be seen now, by a search of `xdotool`, which fails when it finds none. */
  windows = async (...search: string[]): Promise<string[]> =>
    (await this.run('xdotool', 'search', '--onlyvisible', ...search).catch(() => '')).split('\n').filter(Boolean)

  /** Waits for such a window, and answers where it is, without its frame. */
  windowOf = (...search: string[]): Promise<Area> =>
    retry(async () => {
      const [id] = await this.windows(...search)
      if (!id) throw new Error(`No window fits ${search.join(' ')}.`)
      const facts = await this.run('xwininfo', '-id', id)
      const fact = (name: string) => Number(facts.match(new RegExp(`${name}: +(-?\\d+)`))?.[1])
      return { x: fact('upper-left X'), y: fact('upper-left Y'), width: fact('Width'), height: fact('Height') }
    })

  clickAt = (x: number, y: number, button = 1) =>
    this.run('xdotool', 'mousemove', Math.round(x), Math.round(y), 'click', button)

  /** Clicks the middle of something on the page, as soon as nothing covers it. */
  async click(target: Locator, button = 1): Promise<void> {
    await target.click({ trial: true })
    const [x, y] = await target.evaluate((element) => {
      const { left, top, width, height } = element.getBoundingClientRect()
      const side = (outerWidth - innerWidth) / 2
      return [screenX + side + left + width / 2, screenY + outerHeight - innerHeight - side + top + height / 2] as const
    })
    await this.clickAt(x, y, button)
  }

  press = (...keys: string[]) => this.run('xdotool', 'key', '--delay', 60, ...keys)

  async close(): Promise<void> {
    for (const program of this.programs.toReversed()) if (program.kill('SIGKILL')) await once(program, 'exit')
    await rm(this.home, { recursive: true, force: true, maxRetries: 3 })
  }
}
