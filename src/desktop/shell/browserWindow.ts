import type { ChildProcess } from 'node:child_process'
import { once } from 'node:events'
import type { Readable, Writable } from 'node:stream'
import { within } from '../within.ts'
import { DebugPipe } from './debugPipe.ts'
import type { ShellWindow, Size, WindowOptions } from './shell.ts'

/** How long the browser may take to show its window, and to close. */
const openLimit = 30_000
const closeLimit = 3000

/** How often the window is asked whether the user has minimised it or brought it back: the browser doesn't tell. */
const stateCheck = 300

interface TargetInfo {
  targetId: string
  type: string
  url: string
}
type Area = Size & { left: number; top: number }
type Bounds = Partial<Area> & { windowState?: 'normal' | 'minimized' }

/** Runs in the page. The frame has its true size from the first painted frame on. */
const measure = `new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(() => done({
  display: { width: screen.width, height: screen.height },
  free: { left: screen.availLeft, top: screen.availTop, width: screen.availWidth, height: screen.availHeight },
  frame: { width: outerWidth - innerWidth, height: outerHeight - innerHeight },
}))))`

/** A window with a page of this size, in the middle of what the display's bars leave free. */
function centred(page: Size, frame: Size, free: Area): Area {
  const [width, height] = [page.width + frame.width, page.height + frame.height]
  const margin = (room: number) => Math.max(0, Math.round(room / 2))
  return { width, height, left: free.left + margin(free.width - width), top: free.top + margin(free.height - height) }
}

/** Takes hold of the browser's one window, gives it its place and brings the page into it. */
export async function steerWindow(child: ChildProcess, options: WindowOptions): Promise<ShellWindow> {
  const [, , , toBrowser, fromBrowser] = child.stdio as unknown as [null, null, null, Writable, Readable]
  const { origin } = new URL(options.address)
  const exited = once(child, 'exit')
  let found: (targetId: string) => void = () => {}
  const appeared = new Promise<string>((resolve) => {
    found = resolve
  })
  const pipe = new DebugPipe(toBrowser, fromBrowser, (method, params) => {
    const { targetId, type, url } = (params.targetInfo ?? params) as TargetInfo
    if (type === 'page' && url.startsWith(origin)) found(targetId)
    if (method === 'Target.targetDestroyed') appeared.then((own) => own === targetId && options.onClosed())
  })
  async function close() {
    // It may be gone before it answers.
    pipe.call('Browser.close').catch(() => {})
    if (!(await within(closeLimit, exited))) child.kill('SIGKILL')
  }

  async function open(): Promise<ShellWindow> {
    await pipe.call('Target.setDiscoverTargets', { discover: true })
    const targetId = await appeared
    const { sessionId } = await pipe.call<{ sessionId: string }>('Target.attachToTarget', { targetId, flatten: true })
    const { windowId } = await pipe.call<{ windowId: number }>('Browser.getWindowForTarget', { targetId })
    const setBounds = (bounds: Bounds) => pipe.call('Browser.setWindowBounds', { windowId, bounds })

    // The page lists the screens. A browser that doesn't know this name asks the user instead.
    await pipe
      .call('Browser.setPermission', { origin, permission: { name: 'window-management' }, setting: 'granted' })
      .catch((error) => console.error(error.message))
    await pipe.call('Page.navigate', { url: options.address }, sessionId)
    const { result } = await pipe.call<{ result: { value: { display: Size; frame: Size; free: Area } } }>(
      'Runtime.evaluate',
      { expression: measure, awaitPromise: true, returnByValue: true },
      sessionId,
    )
    const { display, frame, free } = result.value
    await setBounds(centred(options.size(display), frame, free))
    // "Back" would lead to the blank page.
    await pipe.call('Page.resetNavigationHistory', {}, sessionId)
    await pipe.call('Target.detachFromTarget', { sessionId })

    let isHidden = false
    const follow = async () => {
      const { bounds } = await pipe.call<{ bounds: Bounds }>('Browser.getWindowBounds', { windowId })
      if (isHidden === (bounds.windowState === 'minimized')) return
      isHidden = !isHidden
      if (isHidden) options.onHidden()
      else options.onShown()
    }
    // A window that is closing has no bounds.
    const watch = setInterval(() => follow().catch(() => {}), stateCheck)
    exited.then(() => {
      clearInterval(watch)
      options.onClosed()
    })
    return {
      async show() {
        await follow()
        if (isHidden) await setBounds({ windowState: 'normal' })
        await pipe.call('Target.activateTarget', { targetId })
      },
      hide: async () => void (await setBounds({ windowState: 'minimized' })),
      close,
    }
  }

  try {
    const window = await within(openLimit, Promise.race([open(), exited.then(() => undefined)]))
    if (!window) throw new Error('The browser shows no window.')
    return window
  } catch (error) {
    await close()
    throw error
  }
}
