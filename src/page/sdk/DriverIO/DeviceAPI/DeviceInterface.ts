import type { Weather } from '../../../../contract/desktop.ts'
import type { DeviceTypeRecord } from '../../../../contract/device.ts'
import type {
  ConfigMacro,
  ConfigValue,
  KeyAddress,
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
  status: 'uncharging' | 'charging' | 'full'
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

/** A key layer of the device. */
export interface Layer {
  isFn: boolean
  /** The profile, or the number of the Fn layer. */
  profile: number
}

/** The assignments of a layer; none for one that did not answer. */
export interface LayerKeys extends Layer {
  value: ConfigValue[] | undefined
}

/** One macro assignment on the device: where it is, and the item with its slot. */
export interface LayerMacroEntry extends Layer {
  macro: ConfigMacro
}

/** A key that runs a macro. */
export interface MacroKey extends Layer {
  slot: number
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
  /** The name of every key position. */
  readonly keys: readonly KeyAddress[]
  /** The profile in use. Unknown until it was set or read: an operation that needs it then asks, or raises an error. */
  currentProfile: number | undefined
  /** Unknown while a layer is unread or in doubt. */
  readonly allLayerConfigs: MacroKey[] | undefined
  /** Macro slots, and so keys with a macro, over all layers. */
  readonly MACROMAX: number

  /** What is asked from now on waits until the device, which woke, can be trusted. */
  startWaking(): void
  /** Ends what the object listens to and what it waits for; called when the device is gone. */
  dispose(): void
  getFirmwareVersion(): Promise<number | undefined>
  upgrade(file: Uint8Array, progress: Progress): Promise<boolean>
  setReSet(): Promise<boolean>
  setReportRate(rate: number): Promise<boolean>
  /** 'err' for a rate that has no code here. */
  getReportRate(): Promise<number | 'err' | undefined>
  setCurrentProfile(profile?: number): Promise<boolean>
  getCurrentProfile(): Promise<number | undefined>
  getDeBounce(): Promise<number | undefined>
  setDeBounce(value: number): Promise<boolean>
  setLightSetting(setting: LightSetting): Promise<boolean>
  getLightSetting(): Promise<LightSetting | undefined>
  /** Whether the device takes a brightness for the effect, and `getLightSetting` answers 0 all the same. */
  hidesBrightness(effect: string): boolean
  setMusicFollow(levels: ArrayLike<number>, start: number, announce?: boolean): Promise<boolean>

  /** Each write of keys raises a `DeviceRefusal`, and sends nothing, when the device has no room for its macros. */
  setKeyConfig(list: ConfigValue[], layer?: number): Promise<boolean>
  setFnKeyConfig(list: ConfigValue[], fnLayer: number): Promise<boolean>
  /** Raises an error when the layer, or a macro on it, is not answered. */
  getKeyConfig(layer?: number, force?: boolean): Promise<ConfigValue[]>
  getFnKeyConfig(fnLayer: number, force?: boolean): Promise<ConfigValue[]>
  /** The profile layers, then the Fn layers. */
  readAllLayers(): Promise<LayerKeys[]>
  setKeyConfigSimple(item: ConfigValue, layer?: number): Promise<boolean>
  setFnKeyConfigSimple(item: ConfigValue, fnLayer: number): Promise<boolean>
  getAllLayerMacros(): Promise<LayerMacroEntry[]>
  /** Forgets the layers and macros that were read, which somebody else may have changed. */
  forgetKeys(): void
  checkMacroLengthIsFull(events: MacroEvent[]): boolean
}

export interface KeyboardDevice extends CommonDevice {
  readonly type: 'keyboard'

  /** Forgets what was read from the device, after a reset made on the keyboard itself. */
  setReDataReSet(): void
  setKeyboardOption(option: Partial<KeyboardOption>): Promise<boolean>
  getKeyboardOption(): Promise<KeyboardOption | undefined>
  setMode(mode: 'gaming' | 'normal', profile?: number): Promise<boolean>
  getMode(profile?: number): Promise<'gaming' | 'normal' | undefined>
  getBattery(): Promise<Battery | undefined>
  setSLEDParam(setting: LightSetting): Promise<boolean>
  getSLEDParam(): Promise<LightSetting | undefined>
  setScreen(colors: ArrayLike<number>): Promise<boolean>
  getSleepKeyTime(): Promise<SleepKeyTime | undefined>
  setSleepKeyTime(times: SleepKeyTime): Promise<boolean>
  setAutoOsen(on: boolean): Promise<boolean>
  getAutoOsen(): Promise<boolean | undefined>

  setLightPic(items: UserPicItem[]): Promise<boolean>
  /** Every key; a dark one has the colour 0. */
  getLightPic(): Promise<UserPicItem[] | undefined>
  /** What `getLightPic` answers once this picture is written: some keyboards keep no colours, or not those of all keys. */
  pictureAsHeld(items: UserPicItem[]): UserPicItem[]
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
  setOLEDWeather(weather: Weather): Promise<boolean>
  setOLEDGIFOption(option: ScreenOption): Promise<boolean>
  setOledEffect(setting: LightSetting): Promise<boolean>
  getOledEffect(): Promise<LightSetting | undefined>
  getOLEDversion(): Promise<number | undefined>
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
