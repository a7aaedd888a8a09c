import { randomBytes } from 'node:crypto'
import { join } from 'node:path'
import { baseH, baseW } from '../contract/screenConfig.ts'
import { readAppConfig } from './appConfig.ts'
import { chooseLanguage } from './changeLanguage.ts'
import { createDesktop } from './desktop.ts'
import { announceInstance } from './instance.ts'
import { startPageServer } from './pageServer.ts'
import type { Places } from './places.ts'
import { getStartAtLogin, setStartAtLogin } from './shell/loginItem.ts'
import { openAddress } from './shell/openAddress.ts'
import type { Shell, ShellWindow, Size, Tray, TrayEntry } from './shell/shell.ts'
import { systemLocale } from './systemLocale.ts'

/** The design canvas, smaller where it would take more than four fifths of the display's height, or all of its width. */
export function windowSize(display: Size): Size {
  const ratio = Math.min(1, Math.round(0.8 * display.height) / baseH, display.width / baseW)
  return { width: Math.round(baseW * ratio), height: Math.round(baseH * ratio) }
}

export interface Application {
  /** Where the page is, for a user who opens it in a browser of their own. */
  address: string
  /** False when there is no shell, or it could not open its window. */
  hasWindow: boolean
  /** Ends the application, as the crosses of page and frame and the tray's exit entry do. */
  leave(): void
  /** Resolves when everything that the application started has ended, with what is wanted next. */
  ended: Promise<End>
}

type End = 'stop' | 'start again'

/** Starts the application; rejects with `EADDRINUSE` when its port, and so its place, is taken. */
export async function startApplication(places: Places, shell?: Shell): Promise<Application> {
  const { companyFolder } = readAppConfig(places.appFolder)
  let hasWindow = shell !== undefined
  let window: ShellWindow | undefined
  let tray: Tray | undefined
  let end = (_next: End) => {}
  const closing = new Promise<End>((resolve) => {
    end = resolve
  })
  const leave = () => end('stop')
  // The page that asks for the end still gets its answer.
  const endSoon = async (next: End) => void setImmediate(end, next)

  const running = createDesktop(
    places,
    {
      async international(labels) {
        if (labels.length === 3 && labels.every((label) => typeof label === 'string')) tray?.setMenu(trayMenu(labels))
      },
      hide: async () => window?.hide(),
      openAddress,
      close: () => endSoon('stop'),
      relaunch: () => endSoon('start again'),
      getStartAtLogin,
      setStartAtLogin: (on) => setStartAtLogin([process.execPath, join(places.appFolder, 'main.mjs')], on),
    },
    () => hasWindow,
  )
  const { events } = running
  const trayMenu = ([show, hide, exit]: [string, string, string]): TrayEntry[] => [
    {
      label: show,
      onClick() {
        events.emit('shows')
        window?.show()
      },
    },
    { label: hide, onClick: () => window?.hide() },
    'separator',
    { label: exit, onClick: leave },
  ]

  const server = await startPageServer(running, {
    port: places.pagePort,
    token: randomBytes(16).toString('hex'),
    pageFolder: join(places.appFolder, 'page'),
    companyFolder,
    onSecondStart: () => window?.show(),
  })
  await announceInstance(places.dataFolder, server.address)
  await chooseLanguage(places.appFolder, systemLocale())

  try {
    tray = shell?.createTray(join(companyFolder, 'APP.png'), trayMenu(['显示', '隐藏', '退出']))
  } catch (error) {
    // A Mac with Apple's processor refuses the tray's program until Rosetta is installed.
    console.error('There is no tray icon:', (error as Error).message)
  }
  try {
    const opening = shell?.openWindow({
      address: server.address,
      size: windowSize,
      onShown: () => events.emit('show'),
      onHidden: () => events.emit('hide'),
      onClosed: leave,
    })
    running.prepare()
    window = await opening
  } catch (error) {
    hasWindow = false
    console.error('No window could be opened:', (error as Error).message)
  }

  return {
    address: server.address,
    hasWindow,
    leave,
    ended: closing.then(async (next) => {
      await running.finishUpgrades()
      await Promise.all([window?.close(), tray?.close()])
      await server.close()
      await running.close()
      return next
    }),
  }
}
