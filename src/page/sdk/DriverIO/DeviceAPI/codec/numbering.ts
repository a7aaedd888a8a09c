/** The ids of the reports that write a setting, where they differ between the device lines. */
export interface Numbering {
  RESET: number
  REPORT: number
  PROFILE: number
  KBOPTION: number
  LEDPARAM: number
  AUDIO: number
  WINDOWS: number
}

/** A setting is read back with the id that writes it, bit 7 set. */
export const readId = (writeId: number): number => writeId | 0x80

export const firstNumbering: Numbering = {
  RESET: 10,
  REPORT: 1,
  PROFILE: 2,
  KBOPTION: 3,
  LEDPARAM: 4,
  AUDIO: 14,
  WINDOWS: 15,
}

export const secondNumbering: Numbering = {
  RESET: 2,
  REPORT: 4,
  PROFILE: 5,
  KBOPTION: 6,
  LEDPARAM: 7,
  AUDIO: 13,
  WINDOWS: 15,
}

/** The ids that are the same on every line that knows the report. Those of readings have bit 7 set. */
export const FEA = {
  VERSION: 0x80,
  BATTERY: 0x83,
  MODE: 0x05,
  SIDE_LIGHT: 0x08,
  FN_MATRIX: 0x10,
  DEBOUNCE: 0x11,
  SLEEPTIME: 0x12,
  MAGNETISM_CAL: 0x1c,
  MAGNETISM_CALMAX: 0x1e,
  MLED_VERSION: 0xae,
} as const

/** The headers of the long blocks that follow as bare data. */
export const RAW = { MATRIX: 0x06, MACRO: 0x08, PICTURE: 0x09 } as const

/** The long blocks that travel in numbered pages. */
export const PAGED = { MATRIX: 0x09, MACRO: 0x0b, PICTURE: 0x0c } as const

/** What a screen, or the animation of the keys' lights, is sent. A colour picture is announced with bit 7 set. */
export const SCREEN = {
  ANIMATION_START: 0x18,
  ANIMATION_FRAME: 0x19,
  SYSTEM_INFO: 0x22,
  PICTURE: 0x24,
  COLOUR_PICTURE: { 16: 0x25, 24: 0x29 },
  LANGUAGE: 0x27,
  CLOCK: 0x28,
  WEATHER: 0x2a,
} as const
