import type { AccountOperations, PictureOperations, UpgradeOperations } from './cloud.ts'
import type { BuildSettings, FirmwareGuards } from './company.ts'
import type { DeviceTypeRecord } from './device.ts'
import type { CheckSumType, DangleDevType, LightType, SystemInfo, WQDev } from './driver.ts'
import type { StoredLanguage } from './languages.ts'
import type { ConfigContent, ConfigRecord, MacroRecord, UserRecord } from './profile.ts'

/**
 * Everything that the page can ask of the machine. The page reaches it over one socket, a test in its own process;
 * each operation says what is wanted and never hands out a general power over files, commands or SQL.
 */
export interface Desktop {
  deviceService: DeviceServiceOperations
  database: DatabaseOperations
  company: CompanyOperations
  services: ServicesOperations
  account: AccountOperations
  pictures: PictureOperations
  upgrade: UpgradeOperations
  window: WindowOperations
}

/** The native device service: its process and its calls. No call rejects; a failed one gives the value named. */
export interface DeviceServiceOperations {
  /** Ends running instances and starts this build's copy. Answers what went wrong, or nothing. */
  openSDK(): Promise<string | undefined>
  /** Opens the device-list and vendor streams anew; they report through `DesktopEvents`. */
  watch(): Promise<void>
  /** False when refused or undeliverable. */
  sendMsg(path: string, msg: Uint8Array, check: CheckSumType, half: DangleDevType): Promise<boolean>
  /**
   * Holds a report and sends it once the page is gone, however it goes. It is dropped when the page has sent the same
   * report itself, and when its device is unplugged.
   */
  sendAtParting(path: string, msg: Uint8Array, check: CheckSumType, half: DangleDevType): Promise<void>
  /** Zero-length when the reply holds no report, nothing when the call failed. */
  readMsg(path: string): Promise<Uint8Array | undefined>
  sendRawFeature(path: string, msg: Uint8Array, check: CheckSumType, half: DangleDevType): Promise<boolean>
  readRawFeature(path: string): Promise<Uint8Array | undefined>
  setLightType(path: string, light: LightType, screenId?: number, half?: DangleDevType): Promise<boolean>
  getMicrophoneMute(): Promise<'mute' | 'unmute' | 'unfind'>
  watchSystemInfo(): Promise<SystemInfo | undefined>
  /** "stop" locks the service's wireless loop; every other text releases it. */
  changeWirelessLoopStatus(state: string): Promise<boolean>
}

/** The local store of profiles, macros and devices. Failures reject with a text for the user. */
export interface DatabaseOperations {
  /** Opens the database and writes the catalogue into it. Names the file that a damaged database was kept under. */
  connect(catalogue: DeviceTypeRecord[]): Promise<{ keptAs?: string }>
  getDeviceTypes(by: { company?: string; id?: number; vid?: number; pid?: number }): Promise<DeviceTypeRecord[]>
  /** Saves what the system itself changes in a device's row: `version`, `severVersion` and `layout`. */
  saveDeviceType(row: Pick<DeviceTypeRecord, 'id' | 'version' | 'severVersion' | 'layout'>): Promise<void>
  getConfigs(by: { type: DeviceTypeRecord['type']; company: string; userId?: number }): Promise<ConfigRecord[]>
  saveConfig(config: ConfigRecord): Promise<ConfigRecord>
  /** Saves these fields alone, for the user who is logged in. Another user's profile stays as it is. */
  changeConfig(localId: number, change: Partial<ConfigContent>): Promise<void>
  deleteConfig(localId: number): Promise<void>
  getMacros(by: { company: string; userId?: number }): Promise<MacroRecord[]>
  saveMacros(macros: MacroRecord[]): Promise<MacroRecord[]>
  /** The profiles and macros that can't be read; the lists leave them out. */
  getDamagedRows(): Promise<DamagedRow[]>
  /** Removes them here only: a copy on the account server may still be sound. */
  deleteDamagedRows(rows: DamagedRow[]): Promise<void>
  /** The profiles (`localId`) by the name of the key layer that each was last in use on. A layer uses its last one. */
  getCurrentConfigs(): Promise<Record<string, number[]>>
  setCurrentConfig(layer: string, localId: number): Promise<void>
  getCurrentUser(): Promise<UserRecord | undefined>
}

export interface DamagedRow {
  kind: 'config' | 'macro'
  localId: number
  name: string
}

interface CompanyOperations {
  /** Finished when the file is written, and rejects when it can't be. The page reloads to take the new language. */
  changeLanguage(language: StoredLanguage, click?: boolean): Promise<void>
  /** The picture of one of `shopSlides`; nothing when it can't be had. */
  slidePicture(place: number): Promise<Uint8Array | undefined>
}

/** Requests to the services of `SERVICES.json`. One whose address is empty is off: it answers nothing. */
export interface ServicesOperations {
  /** The clock site's time in milliseconds. */
  webTime(): Promise<number | undefined>
  /** Today's weather in whole degrees: Celsius, or Fahrenheit with English texts. */
  weather(city: string, english: boolean): Promise<Weather | undefined>
  /** Sends one anonymous usage report: its kind and fields. */
  track(report: Record<string, string>): Promise<void>
}

export interface Weather {
  /** The service's name of the city. */
  city: string
  temperature: number
  phrase: string
}

export interface WindowOperations {
  /** Opens a web page in the system's browser; other addresses are refused. */
  openAddress(address: string): Promise<void>
  /** Ends the application and starts it again, as an upgrade needs. */
  relaunch(): Promise<void>
  /** Whether the application starts when the user logs in to the computer. */
  getStartAtLogin(): Promise<boolean>
  setStartAtLogin(on: boolean): Promise<void>
  /** The tray's labels for show, hide and exit in the user's language. */
  international(labels: [string, string, string]): Promise<void>
  hide(): Promise<void>
  /** Closes the window, which ends the application. */
  close(): Promise<void>
}

/** What the machine tells the page. */
export interface DesktopEvents {
  /** The device service's whole current list. */
  deviceList(list: WQDev[]): void
  vendor(msg: Uint8Array): void
  /** How far the installation of an application package has come, 0 to 1. */
  upgradeProgress(fraction: number): void
  /** Both streams are closed; the page opens them again. */
  watchFailed(reason: string): void
  hide(): void
  show(): void
  shows(): void
  /** Another page drives the devices now. */
  takenOver(): void
  /** The desktop process is gone; every further call rejects. */
  ended(): void
}

/** Everything that the page needs at load, sent before anything else. */
export interface StartInfo extends BuildSettings {
  platform: 'win32' | 'darwin' | 'linux'
  firmware: FirmwareGuards
  /** The system's locale in lower case. */
  locale: string
  /** Addresses from which the page loads the company's pictures. */
  pictures: { default_logo: string; login_logo: string; topnav_logo: string; dev: string }
  /** Names of the device pictures that exist under `pictures.dev`. */
  devicePictures: string[]
  /** Which of the maker's services have an address. Pages and buttons of the others don't exist. */
  services: Record<'account' | 'pictures' | 'upgrade' | 'weather', boolean>
  /** False for a page in a browser of the user's own: it can't be hidden, and is asked before every capture. */
  hasOwnWindow: boolean
}

/** What a page, or a test in the same process, holds of the machine. */
export interface DesktopConnection {
  start: StartInfo
  desktop: Desktop
  on<K extends keyof DesktopEvents>(event: K, listener: DesktopEvents[K]): () => void
}
