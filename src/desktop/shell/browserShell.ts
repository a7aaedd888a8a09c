import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import type { Places } from '../places.ts'
import { startBrowser } from './browserStart.ts'
import { steerWindow } from './browserWindow.ts'
import type { Shell } from './shell.ts'
import { openTray } from './tray.ts'

const chromium = ['chromium', 'chromium-browser']
const others = ['google-chrome', 'google-chrome-stable', 'microsoft-edge']

const programs: Partial<Record<NodeJS.Platform, string[]>> = {
  // Ubuntu's own Chromium may not write to the hidden folder of its profile, and shows no window.
  linux: existsSync('/snap/bin/chromium') ? [...others, ...chromium] : [...chromium, ...others],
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

/**
 * The window is an installed browser in application mode, with a profile of its own. It has the system's frame and
 * can be resized, and it is hidden by making it small.
 */
export const browserShell = (browser: string, { appFolder, dataFolder }: Places): Shell => ({
  async openWindow(options) {
    const blankPage = new URL('/opening', options.address).href
    return steerWindow(await startBrowser(browser, join(dataFolder, 'browser'), blankPage), options)
  },
  createTray: (icon, menu) => openTray(join(appFolder, process.platform === 'win32' ? 'tray.exe' : 'tray'), icon, menu),
})
