/** The ids of the reports that only the QV500 line knows. A setting is read back with its id, bit 7 set. */
export const KEYMATRIX_SIMPLE = 0x13
export const USERPIC_SIMPLE = 0x14
export const FN_SIMPLE = 0x15
export const MACRO_SIMPLE = 0x16
export const AUTOOSEN = 0x17
export const MAGNETISM_MODE = 0x1a
export const MAGNETISM_REPORT = 0x1b
export const KEY_MAGNETISM_MODE = 0x1d
export const MAGNETISM_FAST = 0x1f
export const OLEDEFFECT = 0x2b
export const OLED_GIFOPTION = 0x2e
export const OLED_VERSION = 0xad
