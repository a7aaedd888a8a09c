import { type ChildProcess, spawn } from 'node:child_process'
import { once } from 'node:events'
import type { Readable, Writable } from 'node:stream'
import { within } from '../within.ts'
import { DebugPipe } from './debugPipe.ts'
import type { ShellWindow, WindowOptions } from './shell.ts'
import { type Area, centred, type Measures, measure } from './windowPlace.ts'

/** How long the browser may take to show its window, and to close. */
const openLimit = 60_000
const closeLimit = 3000

/** How often the window is asked whether the user has minimised it or brought it back: the browser doesn't tell. */
const stateCheck = 300

interface TargetInfo {
  targetId: string
  type: string
  url: string
}
type Bounds = Partial<Area> & { windowState?: 'normal' | 'minimized' }

/** Takes hold of the browser's one window and brings the page into it. */
export async function steerWindow(child: ChildProcess, options: WindowOptions): Promise<ShellWindow> {
  const [, , , toBrowser, fromBrowser] = child.stdio as unknown as [null, null, null, Writable, Readable]
  const exited = once(child, 'exit')
  let shown: Awaited<ReturnType<typeof showPage>> | undefined
  let found: (targetId: string) => void = () => {}
  const appeared = new Promise<string>((resolve) => {
    found = resolve
  })
  const pipe = new DebugPipe(toBrowser, fromBrowser, (method, params) => {
    const { targetId, type, url } = (params.targetInfo ?? params) as TargetInfo
    if (type === 'page' && url.startsWith(new URL(options.address).origin)) found(targetId)
    // A dropped link or a text field's menu can open another page, and no other may have this browser's grants.
    if (type === 'page') appeared.then((own) => own === targetId || closePage(targetId))
    if (type === 'page' && method === 'Target.targetCreated' && process.platform === 'darwin')
      appeared.then((own) => own === targetId || passOn(url))
    if (method === 'Target.targetDestroyed') appeared.then((own) => own === targetId && options.onClosed())
  })
  // It may have gone already.
  const closePage = (targetId: string): Promise<unknown> =>
    pipe.call('Target.closeTarget', { targetId }).catch(() => {})
  /** A Mac gives a link, or a click on the browser's icon, to any running copy of the browser, so to this one too. */
  async function passOn(url: string): Promise<unknown> {
    const isLink = /^(https?|file):/.test(url)
    if (!isLink && shown?.isHidden()) return shown.show()
    const usersBrowser = ['-na', child.spawnfile.replace(/(\.app)\/.*/, '$1')]
    const words = [...usersBrowser, '--args', isLink ? url : '--new-window']
    return spawn('open', words, { stdio: 'ignore' }).on('error', console.error)
  }
  async function close() {
    // It may be gone before it answers.
    pipe.call('Browser.close').catch(() => {})
    if (!(await within(closeLimit, exited))) child.kill('SIGKILL')
  }

  try {
    const opening = pipe
      .call('Target.setDiscoverTargets', { discover: true })
      .then(async () => showPage(pipe, await appeared, options))
    const window = await within(openLimit, Promise.race([opening, exited.then(() => undefined)]))
    if (!window) throw new Error('The browser shows no window.')
    exited.then(options.onClosed)
    shown = window
    return { ...window, close }
  } catch (error) {
    await close()
    throw error
  }
}

async function showPage(pipe: DebugPipe, targetId: string, options: WindowOptions) {
  const { sessionId } = await pipe.call<{ sessionId: string }>('Target.attachToTarget', { targetId, flatten: true })
  const { windowId } = await pipe.call<{ windowId: number }>('Browser.getWindowForTarget', { targetId })
  const setBounds = (bounds: Bounds) => pipe.call<void>('Browser.setWindowBounds', { windowId, bounds })
  const goOn = (error: Error) => console.error(error.message)

  async function arrange() {
    await setBounds({ windowState: 'normal' })
    const evaluation = { expression: measure, awaitPromise: true, returnByValue: true }
    const { result } = await pipe.call<{ result: { value: Measures } }>('Runtime.evaluate', evaluation, sessionId)
    await setBounds(centred(options.size(result.value.display), result.value))
    // "Back" would lead to the blank page.
    await pipe.call('Page.resetNavigationHistory', {}, sessionId)
    await pipe.call('Target.detachFromTarget', { sessionId })
  }
  // The page lists the screens.
  const grant = { origin: new URL(options.address).origin, permission: { name: 'window-management' } }
  await pipe.call('Browser.setPermission', { ...grant, setting: 'granted' }).catch(goOn)
  await pipe.call('Page.navigate', { url: options.address }, sessionId)
  // A window that can't be given its place is of use all the same.
  arrange().catch(goOn)

  let isHidden = false
  async function follow() {
    const { bounds } = await pipe.call<{ bounds: Bounds }>('Browser.getWindowBounds', { windowId })
    if (isHidden === (bounds.windowState === 'minimized')) return
    isHidden = !isHidden
    if (isHidden) options.onHidden()
    else options.onShown()
  }
  // A window that is closing has no bounds.
  setInterval(() => follow().catch(() => {}), stateCheck).unref()
  return {
    isHidden: () => isHidden,
    async show() {
      await follow()
      if (isHidden) await setBounds({ windowState: 'normal' })
      await pipe.call('Target.activateTarget', { targetId })
    },
    hide: () => setBounds({ windowState: 'minimized' }),
  }
}
