import { homedir } from 'node:os'
import { join } from 'node:path'

/** Where this start of the application finds and keeps its things, and on which ports it speaks. */
export interface Places {
  /** The program folder: the page, `vex_driver`, the version record and the company's files. */
  appFolder: string
  /** The user-data folder: the database, the running copy of `vex_driver`, the browser's profile. */
  dataFolder: string
  /** Fixed, because the page's storage belongs to its address, and the lock against a second start. */
  pagePort: number
  devicePort: number
}

const userFolders: Partial<Record<NodeJS.Platform, string>> = {
  win32: process.env.APPDATA ?? join(homedir(), 'AppData', 'Roaming'),
  darwin: join(homedir(), 'Library', 'Application Support'),
}

/** The usual places. The environment names others for tests and development. */
export function usualPlaces(appFolder: string): Places {
  const { CONFIGURATOR_DATA, CONFIGURATOR_PORT, CONFIGURATOR_DEVICE_PORT, XDG_DATA_HOME } = process.env
  // An empty variable counts as none.
  const userFolder = userFolders[process.platform] || XDG_DATA_HOME || join(homedir(), '.local', 'share')
  return {
    appFolder,
    dataFolder: CONFIGURATOR_DATA ?? join(userFolder, 'configurator'),
    pagePort: Number(CONFIGURATOR_PORT ?? 3815),
    devicePort: Number(CONFIGURATOR_DEVICE_PORT ?? 3814),
  }
}
