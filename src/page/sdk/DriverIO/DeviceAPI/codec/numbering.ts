/** The ids of the reports that write a setting, where they differ between the device lines. */
export interface Numbering {
  RESERT: number
  REPORT: number
  PROFILE: number
  KBOPTION: number
  LEDPARAM: number
  AUDIO: number
  WINDOS: number
}

/** A setting is read back with the id that writes it, bit 7 set. */
export const readId = (writeId: number): number => writeId | 0x80

export const firstNumbering: Numbering = {
  RESERT: 10,
  REPORT: 1,
  PROFILE: 2,
  KBOPTION: 3,
  LEDPARAM: 4,
  AUDIO: 14,
  WINDOS: 15,
}

export const secondNumbering: Numbering = {
  RESERT: 2,
  REPORT: 4,
  PROFILE: 5,
  KBOPTION: 6,
  LEDPARAM: 7,
  AUDIO: 13,
  WINDOS: 15,
}
