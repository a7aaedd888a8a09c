import type { Desktop, DesktopConnection, DesktopEvents, StartInfo } from '../contract/desktop.ts'

let connection: DesktopConnection | undefined

/** Called once, by the page's entry or by a test, before anything else of the page runs. */
export function connectDesktop(to: DesktopConnection): void {
  connection = to
}

function connected(): DesktopConnection {
  if (!connection) throw new Error('The page is not connected to the desktop process yet.')
  return connection
}

/** The machine, as the contract offers it. */
export const desktop = (): Desktop => connected().desktop

/** What the desktop process said at load: settings of the build, language, platform, pictures. */
export const startInfo = (): StartInfo => connected().start

export const isMac = (): boolean => startInfo().platform === 'darwin'

export const onDesktop = <K extends keyof DesktopEvents>(event: K, listener: DesktopEvents[K]): (() => void) =>
  connected().on(event, listener)
