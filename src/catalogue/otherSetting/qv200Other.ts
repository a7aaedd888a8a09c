/*
 * Builds the option sets that catalogue rows take as their otherSetting. Larger sets spread
 * smaller ones, so a change to a base such as qv200OtherSleep reaches all that build on it,
 * including those in qv200RgbOther.ts.
 */
import type { LedScreenSpec, OtherSetting, SleepRange } from '../../contract/device.ts'

const sleep: SleepRange = { min: 1, max: 60, min_deep: 10, max_deep: 60 }
/**
 * Differs from the usual range just in the lower limit of deep sleep, 8 in place of 10.
 */
const shortSleep: SleepRange = { ...sleep, min_deep: 8 }
const auto = true

export const qv200OtherDm: OtherSetting = { deBounce: 10 }
export const qv200OtherAutoDm: OtherSetting = { ...qv200OtherDm, auto }

export const qv200_24Other: OtherSetting = { deBounce: 10, sleep_24: sleep }
export const qv200_24OtherAuto: OtherSetting = { ...qv200_24Other, auto }
export const qv200_BTOther: OtherSetting = { deBounce: 10, sleep_bt: sleep }
export const qv200_BTOtherAuto: OtherSetting = { ...qv200_BTOther, auto }

export const qv200OtherSleep: OtherSetting = { sleep_24: sleep, sleep_bt: sleep }
/**
 * Has no deBounce, unlike qv200OtherAuto.
 */
export const qv200OtherNoKeyAuto: OtherSetting = { ...qv200OtherSleep, auto }
export const qv200Other: OtherSetting = { ...qv200OtherSleep, deBounce: 10 }
export const qv200OtherAuto: OtherSetting = { ...qv200Other, auto }
export const qv200Other8: OtherSetting = { deBounce: 10, sleep_24: shortSleep, sleep_bt: shortSleep }
export const qv200OtherAuto8: OtherSetting = { ...qv200Other8, auto }

/** A one-colour screen that keeps three pictures. */
const screen = (kbW: number, kbH: number, size: number): LedScreenSpec => ({
  isRgb: false,
  kbW,
  kbH,
  size,
  layer: ['1', '2', '3'],
})
/**
 * Spreading this copies the fields but not the layer array, which all sets built on it share.
 */
const h48 = screen(64, 48, 5)
const h64 = screen(128, 64, 3)
/**
 * Named like the fields they fill, so that { ...h48, date } means date: true.
 */
const date = true
const isInfro = true
const switchLanguage = true

export const qv200LEDOther: OtherSetting = { ...qv200OtherAuto, LED: { ...h48 } }
export const qv200LEDOther2: OtherSetting = { ...qv200OtherAuto, LED: { ...h48, date, isInfro } }
export const qv200LEDOtherDate: OtherSetting = { ...qv200OtherAuto, LED: { ...h48, date } }
export const qv200LEDOtherH32: OtherSetting = { ...qv200OtherAuto, LED: { ...screen(128, 32, 5), switchLanguage } }
export const qv200LEDOtherH64: OtherSetting = { ...qv200OtherAuto, LED: { ...h64, date } }
export const qv200LEDOtherH64NoDate: OtherSetting = { ...qv200OtherAuto, LED: { ...h64 } }
export const qv200LEDOtherH642: OtherSetting = { ...qv200OtherAuto, LED: { ...h64, date, isInfro } }
/**
 * The layer list must follow the spread: it replaces the three pictures from screen() with four.
 */
export const qv200LEDOtherH9: OtherSetting = {
  ...qv200OtherAuto,
  LED: { ...screen(9, 9, 26), layer: ['1', '2', '3', '4'] },
}
