/** The catalogue record and database row of one supported model on one connection. */
export interface DeviceTypeRecord {
  /** Goes below -2^31 for receiver halves: a plain number, never the operand of a bit operator. */
  id: number
  vid: number
  pid: number
  usage: number
  usagePage: number
  /** Selects the device class, the key layout and the pictures. */
  name: string
  displayName: string
  type: 'keyboard' | 'mouse'
  support_onboard: number
  group: string
  company: string
  featureReportByteLength?: number
  needLock: boolean
  version?: string
  severVersion?: string
  layout?: Layout
  logoLayout?: Layout
  otherSetting?: OtherSetting
  /** Counts of profile and Fn layers. Not stored: rows from the database carry 0. */
  layer: number
  fnLayer: number
  /** The device service's path of the device; -1 while it is not connected. */
  devAddr: string | number
  venderAddr: string
  is24: boolean
  isblue?: boolean
}

/** A lighting menu. */
export interface Layout {
  light: {
    isRgb: boolean
    isFormal?: boolean
    types: LightTypeItem[]
  }
  reportRate: number[]
  dpi?: { count: number; max: number; min: number; delt: number }
}

/** One effect of a lighting menu; an absent field means that the effect lacks the setting. */
export interface LightTypeItem {
  type: string
  minValue?: number
  maxValue?: number
  minSpeed?: number
  maxSpeed?: number
  options?: string[]
  rgb?: boolean
  dazzle?: boolean
}

/** A device's option set: each present field switches a feature on. */
export interface OtherSetting {
  deBounce?: number
  sleep_24?: SleepRange
  sleep_bt?: SleepRange
  auto?: boolean
  LED?: LedScreenSpec
  screenLight?: Layout
  magnetism?: boolean
  maximumStrokeTip?: boolean
  travel?: TravelLimits
}

/** Whole minutes. */
export interface SleepRange {
  min: number
  max: number
  min_deep: number
  max_deep: number
}

export interface LedScreenSpec {
  /** false: one bit a pixel; "16": RGB565; "24": RGB888. */
  isRgb: false | '16' | '24'
  kbW: number
  kbH: number
  /** Side of one screen pixel on the drawing board, in page pixels. */
  size: number
  date?: boolean
  isInfro?: boolean
  switchLanguage?: boolean
  weather?: boolean
  isdot?: boolean
  /** Picture memory in MiB. */
  sevenOrEight?: number
  /** Labels of the picture slots. */
  layer?: string[]
}

/** Millimetres. */
export interface TravelLimits {
  min?: number
  max?: number
  deadzoneMin?: number
  deadzoneMax?: number
  defalutDeadZone?: number
}

/** The USB vendor of keyboards with the Sonix chip, and of their boot loader. */
export const SONIX_VID = 0x0c45
