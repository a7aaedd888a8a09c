import type { DeviceTypeRecord } from './device.ts'

/** Negative, so that a field can hold either a key value or a mouse button. Stored in profiles: never renumbered. */
export const MouseKey = {
  Left: -1000,
  Right: -999,
  Middle: -998,
  Back: -997,
  Forward: -996,
  Dpi: -995,
  WheelForward: -994,
  WheelBack: -993,
  WheelLeft: -992,
  WheelRight: -991,
  Key_1: -990,
  Key_2: -989,
  SCROLLUP: -988,
  SCROLLDOWN: -987,
  XUP: -986,
  XDOWN: -985,
  YUP: -984,
  YDOWN: -983,
} as const
export type MouseKey = (typeof MouseKey)[keyof typeof MouseKey]

/** In milliseconds. */
export const MAX_MACRO_DELAY = 0xffff

/** One step of a macro. */
export interface MacroEvent {
  type: 'keyboard' | 'mouse_button' | 'mouse_move' | 'delay'
  action?: 'down' | 'up'
  /** A key usage, a `MouseKey` or a delay in milliseconds. */
  value?: number
  dx?: number
  dy?: number
}

/**
 * The name of a key position: its value in the default matrix and, where several positions have that value, which of
 * them it is (absent for the first).
 */
export interface KeyAddress {
  original: number
  index?: number
}

export type Modifier = 'none' | 'ctrl' | 'shift' | 'alt' | 'win'

interface ConfigForbidden extends KeyAddress {
  type: 'forbidden'
}
export interface ConfigCombo extends KeyAddress {
  type: 'combo'
  skey?: Modifier
  key: number
  key2?: number
}
interface ConfigChangeToMouseBtn extends KeyAddress {
  type: 'ConfigChangeToMouseBtn'
  key?: MouseKey
}
export interface ConfigFunction extends KeyAddress {
  type: 'ConfigFunction'
  /** A name of `specialFunctionMap`. */
  key: string
  /** The four bytes of a function that carries more than its name, such as a mouse's rapid fire. */
  value?: number[]
}
interface ConfigUnknown extends KeyAddress {
  type: 'ConfigUnknown'
  value: number[]
}
export interface ConfigMacro extends KeyAddress {
  type: 'ConfigMacro'
  macro: MacroEvent[]
  macroType: 'repeat_times' | 'on_off' | 'touch_repeat'
  repeatCount: number
  /** The slot on the device. */
  macroIndex?: number
}

/** One key assignment of a profile. */
export type ConfigValue =
  ConfigForbidden | ConfigCombo | ConfigChangeToMouseBtn | ConfigFunction | ConfigUnknown | ConfigMacro

export interface LightSetting {
  type: string
  /** Brightness. */
  value?: number
  speed?: number
  option?: string
  /** 0xRRGGBB. */
  rgb?: number
  /** Colour cycling. */
  dazzle?: boolean
}

/** One key's colour in a per-key picture. */
export interface UserPicItem {
  hid: number
  rgb: number
  index?: number
}

/** One frame of a per-key animation. */
export interface UGifData {
  picArr: UserPicItem[]
  currentFrame: number
  frameNum: number
  frameDelay: number
}

/** One frame for a monochrome or 16-bit screen. */
export interface UImgData {
  frameNum: number
  currentFrame: number
  frameDelay: number
  layer: number
  imgDataArr: ArrayLike<number>
  isGIF: boolean
}

/** One frame for a colour screen, with the picture's box on the screen in pixels. */
export interface UImgRGBData {
  frameNum: number
  currentFrame: number
  frameDelay: number
  imgDataArr: ArrayLike<number>
  left: number
  top: number
  right: number
  bottom: number
}

/** The magnetic-switch setting of one key, or of all. Distances in 0.1 mm unless said. */
export interface MagnetismMode {
  mode: string
  option?: 'normal' | 'dks' | 'mt' | 'tgl_hold' | 'tgl_dots' | 'gamepadKey'
  fire?: boolean
  all?: boolean
  original?: number
  index?: number
  travel?: number
  liftTravel?: number
  firePressTravel?: number
  fireLiftTravel?: number
  dynamicTravel?: number
  triggerModes?: number[]
  /** In 10 ms. */
  mt_time?: number
  depth?: number[]
  analog?: number[]
  /** In millimetres. */
  deadZoneTravel?: number
}

export interface KeyMagnetismMode {
  mode: 'comfort' | 'sensitive' | 'gaming' | 'custom'
  keyboardDisable: boolean
}

export interface KeyMagnetismFast {
  hid: number
  index?: number
  lightSpeedMode: boolean
}

export interface UserRecord {
  id: number
  name: string
  gender: string
  email: string
  company: string
}

/** A profile. */
export interface ConfigRecord {
  localId?: number
  serverId?: number
  name: string
  category: string
  dpi?: number[]
  reportRate: number
  value: ConfigValue[]
  light: LightSetting
  logoLight?: LightSetting
  lightPic?: UserPicItem[]
  user?: UserRecord
  deviceType?: DeviceTypeRecord
  isShared: boolean
  hasUpload: boolean
  /** Deletion is a mark until the next upload. */
  needDelete: boolean
  magnetismModes?: MagnetismMode[]
}

/** What a user edits in a profile. */
export type ConfigContent = Pick<
  ConfigRecord,
  'name' | 'dpi' | 'reportRate' | 'value' | 'light' | 'logoLight' | 'lightPic'
>

/** A stored macro. */
export interface MacroRecord {
  localId?: number
  serverId?: number
  name: string
  /** Folder path: "/", or "/" and each folder's name followed by "/". */
  category?: string
  value: ConfigMacro
  user?: UserRecord
  deviceType?: DeviceTypeRecord
  createAt?: Date
  updatedAt?: Date
  isShared: boolean
  hasUpload: boolean
  needDelete: boolean
}

/** The farthest that one step of a macro moves the pointer, along either axis. */
export const MAX_MOVE = 127
