import { type ChildProcess, spawn } from 'node:child_process'
import { once } from 'node:events'
import { existsSync } from 'node:fs'
import { release } from 'node:os'
import { delimiter, join } from 'node:path'
import type { Readable, Writable } from 'node:stream'
import { setTimeout as sleep } from 'node:timers/promises'
import { DebugPipe } from './debugPipe.ts'
import type { Shell, ShellWindow, Size, WindowOptions } from './shell.ts'

const programs: Partial<Record<NodeJS.Platform, string[]>> = {
  linux: ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'microsoft-edge'],
  darwin: ['Google Chrome', 'Chromium', 'Microsoft Edge'].map(
    (name) => `/Applications/${name}.app/Contents/MacOS/${name}`,
  ),
  win32: ['PROGRAMFILES', 'PROGRAMFILES(X86)', 'LOCALAPPDATA'].flatMap((name) =>
    ['Google\\Chrome\\Application\\chrome.exe', 'Microsoft\\Edge\\Application\\msedge.exe'].map((path) =>
      join(process.env[name] ?? 'C:\\', path),
    ),
  ),
}

/** An installed Chromium-family browser; `BROWSER_PATH` names another. */
export function findBrowser(): string | undefined {
  if (process.env.BROWSER_PATH) return process.env.BROWSER_PATH
  const folders = process.platform === 'linux' ? (process.env.PATH ?? '').split(delimiter) : ['']
  return programs[process.platform]?.flatMap((name) => folders.map((folder) => join(folder, name))).find(existsSync)
}

export const hasDisplay = (): boolean =>
  process.platform !== 'linux' || !!(process.env.DISPLAY || process.env.WAYLAND_DISPLAY)

/** How long the browser may take to show its window, and to close. */
const patience = 10_000

/** How often a hidden window is asked whether the user has brought it back: the browser doesn't tell. */
const hiddenCheck = 500

/**
 * The window is an installed browser in application mode, with a profile of its own. It has the browser's frame and
 * can be resized, it is hidden by making it small, and there is no tray.
 */
export class BrowserShell implements Shell {
  constructor(
    private readonly browser: string,
    private readonly profileFolder: string,
    private readonly moreWords: string[] = [],
  ) {}

  async openWindow(options: WindowOptions): Promise<ShellWindow> {
    const child = spawn(this.browser, this.words(new URL('/opening', options.address).href), {
      stdio: ['ignore', 'ignore', 'ignore', 'pipe', 'pipe'],
    })
    await once(child, 'spawn')
    return steer(child, options)
  }

  private words(address: string): string[] {
    return [
      `--app=${address}`,
      `--user-data-dir=${this.profileFolder}`,
      '--remote-debugging-pipe',
      '--no-first-run',
      '--no-default-browser-check',
      '--disable-background-timer-throttling',
      '--disable-backgrounding-occluded-windows',
      '--disable-renderer-backgrounding',
      // Windows 7.
      ...(release().startsWith('6.1') ? ['--disable-gpu'] : []),
      // The browser's sandbox refuses to start for root.
      ...(process.getuid?.() === 0 ? ['--no-sandbox'] : []),
      ...this.moreWords,
    ]
  }
}

interface TargetInfo {
  targetId: string
  type: string
  url: string
}
type Bounds = Partial<Size> & { windowState?: 'normal' | 'minimized' }

/** Takes hold of the browser's one window, gives it its size and brings the page into it. */
async function steer(child: ChildProcess, options: WindowOptions): Promise<ShellWindow> {
  const [, , , toBrowser, fromBrowser] = child.stdio as unknown as [null, null, null, Writable, Readable]
  const exited = once(child, 'exit')
  let found: (targetId: string) => void = () => {}
  const appeared = new Promise<string>((resolve) => {
    found = resolve
  })
  let watch: NodeJS.Timeout | undefined

  const pipe = new DebugPipe(toBrowser, fromBrowser, (method, params) => {
    const { targetId, type, url } = (params.targetInfo ?? params) as TargetInfo
    if (type === 'page' && url.startsWith(new URL(options.address).origin)) found(targetId)
    if (method === 'Target.targetDestroyed')
      appeared.then((own) => {
        if (own === targetId) close()
      })
  })
  async function close() {
    clearInterval(watch)
    pipe.call('Browser.close')
    await Promise.race([exited, sleep(patience, undefined, { ref: false })])
    child.kill()
  }

  pipe.call('Target.setDiscoverTargets', { discover: true })
  const targetId = await Promise.race([
    appeared,
    exited.then(() => undefined),
    sleep(patience, undefined, { ref: false }),
  ])
  if (!targetId) {
    child.kill()
    throw new Error('The browser shows no window.')
  }
  exited.then(() => {
    clearInterval(watch)
    options.onClosed()
  })

  const { sessionId } = await pipe.call<{ sessionId: string }>('Target.attachToTarget', { targetId, flatten: true })
  const { windowId } = await pipe.call<{ windowId: number }>('Browser.getWindowForTarget', { targetId })
  const setBounds = (bounds: Bounds) => pipe.call('Browser.setWindowBounds', { windowId, bounds })
  const getBounds = () => pipe.call<{ bounds: Bounds }>('Browser.getWindowBounds', { windowId })

  await pipe.call('Page.navigate', { url: options.address }, sessionId)
  // The frame has its true size from the first painted frame on.
  const measure = `new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(() =>
    done([screen.width, screen.height, outerWidth - innerWidth, outerHeight - innerHeight]))))`
  const measured = await pipe.call<{ result: { value: [number, number, number, number] } }>(
    'Runtime.evaluate',
    { expression: measure, awaitPromise: true, returnByValue: true },
    sessionId,
  )
  const [screenWidth, screenHeight, frameWidth, frameHeight] = measured.result.value
  const { width, height } = options.size({ width: screenWidth, height: screenHeight })
  await setBounds({ width: width + frameWidth, height: height + frameHeight })
  await pipe.call('Target.detachFromTarget', { sessionId })

  const shown = () => {
    clearInterval(watch)
    watch = undefined
    options.onShown()
  }
  return {
    async show() {
      await setBounds({ windowState: 'normal' })
      await pipe.call('Target.activateTarget', { targetId })
      if (watch) shown()
    },
    async hide() {
      await setBounds({ windowState: 'minimized' })
      options.onHidden()
      watch ??= setInterval(async () => {
        const { bounds } = await getBounds()
        if (bounds.windowState !== 'minimized' && watch) shown()
      }, hiddenCheck)
    },
    close,
  }
}
