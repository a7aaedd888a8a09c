import type { DeviceTypeRecord } from '../../../../contract/device.ts'
import type {
  ConfigMacro,
  ConfigValue,
  KeyMagnetismFast,
  KeyMagnetismMode,
  LightSetting,
  MacroEvent,
  MagnetismMode,
  UGifData,
  UImgData,
  UImgRGBData,
  UserPicItem,
} from '../../../../contract/profile.ts'

export interface KeyboardOption {
  winKeyLockControl: boolean
  system: boolean
  wasdKeyAndArrowKeyExchange: boolean
  ledOff: boolean
  sLedOff: boolean
  keyboardMode: boolean
  keyboardLockControl: boolean
  keyboardFnKeyMatrix: boolean
  powerSaveMode: boolean
}

/** Seconds until the backlight goes off (0 for never) and until deep sleep, per connection. */
export interface SleepKeyTime {
  time_bt: number
  time_24: number
  deepTime_bt: number
  deepTime_24: number
}

export interface Battery {
  battery: number
  status: 'uncharing' | 'charing' | 'full'
}

/** How a screen shows its picture: the motion and the light over it. */
export interface ScreenOption {
  name: string
  option: number
  light: number
}

export interface MouseParam {
  xSensitivity: number
  ySensitivity: number
  buttonChange: number
  wheelToButton: number
  buttonToWheel: number
  liftCutOff: number
  angelSnap: number
  DPIStage: number[]
}

/** One macro assignment on the device: where it is, and the item with its slot. */
export interface LayerMacroEntry {
  isFn: boolean
  /** The profile, or the number of the Fn layer. */
  profile: number
  macro: ConfigMacro
}

export interface SlotMacro {
  macroEvents: MacroEvent[]
  repeatCount: number
}

/** Takes a fraction from 0 to 1. */
export type Progress = (fraction: number) => void

export type ColorDepth = '16' | '24'

/**
 * What every device object offers. Each operation is a member of the instance. A write answers true when the device
 * service accepted every report; a read answers nothing when the device does not reply.
 */
interface CommonDevice {
  deviceType: DeviceTypeRecord
  readonly devPath: string
  /** Four bytes a key position. */
  defaultMatrix: readonly number[]
  /** Unknown until it was set or read. */
  currentProfile: number | undefined
  /** The Fn layer last written or read. */
  fnIndex: number
  /** Unknown until every layer was read. */
  allLayerConfigs: LayerMacroEntry[] | undefined

  /** Ends what the object listens to; called when the device is gone. */
  dispose(): void
  getFirmwareVersion(): Promise<number | undefined>
  upgrade(file: Uint8Array, progress: Progress): Promise<boolean>
  setReSet(): Promise<boolean>
  setReportRate(rate: number): Promise<boolean>
  getReportRate(): Promise<number | 'err'>
  setCurrentProfile(profile?: number): Promise<boolean>
  getCurrentProfile(): Promise<number | undefined>
  getDeBounce(): Promise<number | undefined>
  setDeBounce(value: number): Promise<boolean>
  setLightSetting(setting: LightSetting): Promise<boolean>
  getLightSetting(): Promise<LightSetting | undefined>
  setMusicFollow(levels: ArrayLike<number>, start: number, announce?: boolean): Promise<boolean>

  /** Nothing when the list holds more macros than the device takes; the user was told. */
  setKeyConfig(list: ConfigValue[], layer?: number): Promise<boolean | undefined>
  setFnKeyConfig(list: ConfigValue[], fnLayer: number): Promise<boolean | undefined>
  getKeyConfig(layer?: number, force?: boolean): Promise<ConfigValue[] | undefined>
  getFnKeyConfig(fnLayer: number, force?: boolean): Promise<ConfigValue[] | undefined>
  setKeyConfigSimple(item: ConfigValue, layer?: number): Promise<boolean>
  setFnKeyConfigSimple(item: ConfigValue, fnLayer: number): Promise<boolean>
  getAllLayerMacros(): Promise<LayerMacroEntry[]>
  checkMacroLenthIsFull(events: MacroEvent[]): boolean
}

export interface KeyboardDevice extends CommonDevice {
  readonly type: 'keyboard'

  /** Forgets what was read from the device, after a reset made on the keyboard itself. */
  setReDataReSet(): void
  setKeyboardOption(option: Partial<KeyboardOption>): Promise<boolean>
  getKeyboardOption(): Promise<KeyboardOption | undefined>
  setMode(mode: 'gaming' | 'normal', profile?: number): Promise<boolean>
  getMode(profile?: number): Promise<'gaming' | 'normal' | undefined>
  getBattery(): Promise<Battery>
  setSLEDParam(setting: LightSetting): Promise<boolean>
  getSLEDParam(): Promise<LightSetting | undefined>
  setScreen(colors: ArrayLike<number>): Promise<boolean>
  getSleepKeyTime(): Promise<SleepKeyTime>
  setSleepKeyTime(times: SleepKeyTime): Promise<boolean>
  setAutoOsen(on: boolean): Promise<boolean>
  getAutoOsen(): Promise<boolean>

  setLightPic(items: UserPicItem[]): Promise<boolean>
  getLightPic(): Promise<UserPicItem[] | undefined>
  setLightPicSimple(item: UserPicItem, slot?: number): Promise<boolean>
  setUserGifStart(): Promise<boolean>
  setUserGif(frame: UGifData): Promise<boolean>

  setTFTLCDData(img: UImgData, progress?: Progress): Promise<boolean>
  /** Announces a colour picture; true when the screen is ready for its pages. */
  getTFTLCDDataRGBImg(depth: ColorDepth, img: UImgRGBData): Promise<boolean>
  setTFTLCDDataRGBImg(depth: ColorDepth, img: UImgRGBData, progress?: Progress): Promise<boolean>
  setOLEDSysInfo(): Promise<boolean | undefined>
  setOLEDLanguage(on: boolean): Promise<boolean>
  setOLEDClock(): Promise<boolean>
  setOLEDWeather(city: string): Promise<boolean>
  setOLEDGIFOption(option: ScreenOption): Promise<boolean>
  setOledEffect(setting: LightSetting): Promise<boolean>
  getOledEffect(): Promise<LightSetting | undefined>
  getOLEDversion(): Promise<number>
  oledUpgrade(file: Uint8Array, progress: Progress): Promise<boolean>

  getMLEDversion(): Promise<number | undefined>
  mledUpgrade(file: Uint8Array, progress: Progress): Promise<boolean>
  setMagnetismMode(mode: MagnetismMode, profile?: number): Promise<boolean>
  setKeyMagnetismReport(on: boolean): Promise<boolean>
  setKeyMagnetismCalibration(on: boolean): Promise<boolean>
  setKeyMagnetismCalibrationMaximum(on: boolean): Promise<boolean>
  /** For each key position 0 to 1, where 1 is a key pressed through its full travel. */
  getMagnetismCalibrationValue(): Promise<number[] | undefined>
  setKeyMagnetismMode(mode: KeyMagnetismMode): Promise<boolean>
  getKeyMagnetismMode(): Promise<KeyMagnetismMode | undefined>
  setKeyMagnetismFast(slots: KeyMagnetismFast[]): Promise<boolean>
  getKeyMagnetismFast(): Promise<KeyMagnetismFast[] | undefined>
}

export interface MouseDevice extends CommonDevice {
  readonly type: 'mouse'

  setDPI(values: number[]): Promise<boolean>
  getDpi(): Promise<number[] | undefined>
  setDpiColor(colors: number[]): Promise<boolean>
  getDpiColor(): Promise<number[] | undefined>
  setMousePARAM(param: MouseParam): Promise<boolean>
  getMousePARAM(): Promise<MouseParam | undefined>
}

export type DeviceObject = KeyboardDevice | MouseDevice
