/*
 * Builds option sets for keyboards with a screen, nearly all of them in colour, from the base sets
 * of qv200Other.ts. The base decides on sleep, debounce and auto, and the LED part describes the
 * screen. Some names, such as qv200LEDOtherH9, are also exported by qv200Other.ts with other
 * values, so the import path decides which screen a model gets.
 */
import type { LedScreenSpec, OtherSetting } from '../../contract/device.ts'
import { ScreenVELKAMORLayout } from '../lightLayout/ledLayout/ledLayout.ts'
import { qv200Other, qv200OtherAuto, qv200OtherAutoDm, qv200OtherNoKeyAuto, qv200OtherSleep } from './qv200Other.ts'

/** A colour screen that keeps five pictures. */
const screen = (kbW: number, kbH: number, size: number): LedScreenSpec => ({
  isRgb: '16',
  kbW,
  kbH,
  size,
  layer: ['1', '2', '3', '4', '5'],
})
/**
 * These constants are named after the height: h96 is 160 wide and 96 high, while h160 is the
 * upright 96 by 160.
 */
const h96 = screen(160, 96, 2)
const h128 = screen(128, 128, 1)
const h135 = screen(240, 135, 1)
const h80 = screen(160, 80, 2)
const h160 = screen(96, 160, 1)
const h240 = screen(240, 240, 1)
/**
 * Shorthand for the fields of the same name; a set that leaves one out has no such field at all,
 * rather than false.
 */
const date = true
const isInfro = true
const switchLanguage = true
const weather = true
const isdot = true
/** Seven MiB of picture memory in place of eight. */
const sevenOrEight = 7

/**
 * Written out because screen() would set isRgb to '16' and add a list of five pictures; this LED
 * has '24' and no layer.
 */
export const OtherTestLed: OtherSetting = { ...qv200OtherSleep, LED: { isRgb: '24', kbW: 56, kbH: 9, size: 10, date } }
/**
 * The screen's effects stand beside LED, not inside it. deviceTypesFor filters layout and
 * logoLayout alone, so this menu is the same on all platforms.
 */
export const qv200LEDOtherH7: OtherSetting = {
  ...qv200Other,
  LED: { isRgb: '24', kbW: 65, kbH: 7, size: 11, isdot },
  screenLight: ScreenVELKAMORLayout,
}
export const qv200LEDOtherH9False: OtherSetting = { ...qv200Other, LED: { isRgb: false, kbW: 9, kbH: 9, size: 20 } }
export const qv200LEDOtherH9: OtherSetting = {
  ...qv200Other,
  LED: { isRgb: '24', kbW: 60, kbH: 9, size: 11, date, isInfro },
}
export const qv200LEDOtherH20: OtherSetting = {
  ...qv200Other,
  LED: { isRgb: '24', kbW: 20, kbH: 20, size: 13, date, switchLanguage },
}
export const qv200LEDOtherW128H96: OtherSetting = { ...qv200OtherAuto, LED: { ...screen(128, 96, 2), date } }
export const qv200LEDOtherH96NoWeather: OtherSetting = {
  ...qv200OtherAuto,
  LED: { ...h96, date, isInfro, switchLanguage },
}
/**
 * Its base has deBounce and auto but no sleep ranges, so a row with this set offers neither
 * sleep_24 nor sleep_bt.
 */
export const qv200LEDOtherH96NoWeatherDm: OtherSetting = {
  ...qv200OtherAutoDm,
  LED: { ...h96, date, isInfro, switchLanguage, sevenOrEight },
}
export const qv200LEDOtherH96Date: OtherSetting = { ...qv200OtherAuto, LED: { ...h96, date } }
export const qv200LEDOtherH96DateAndInf: OtherSetting = { ...qv200OtherAuto, LED: { ...h96, date, isInfro } }
/**
 * The layer after the spread cuts the five pictures of h96 down to one; before the spread it would
 * have no effect.
 */
export const qv200LEDOtherH96DateAndInfLayer1: OtherSetting = {
  ...qv200OtherAuto,
  LED: { ...h96, layer: ['1'], date, isInfro },
}
export const qv200LEDOtherH128Info: OtherSetting = { ...qv200OtherAuto, LED: { ...h128, isInfro } }
export const qv200LEDOtherH128Date: OtherSetting = { ...qv200OtherAuto, LED: { ...h128, date } }
export const qv200LEDOtherH128: OtherSetting = { ...qv200OtherAuto, LED: { ...h128 } }
export const qv200LEDOtherH128Layer1: OtherSetting = { ...qv200OtherAuto, LED: { ...h128, date, isInfro } }
export const qv200LEDOtherH128NoWeather: OtherSetting = {
  ...qv200OtherAuto,
  LED: { ...h128, date, isInfro, sevenOrEight },
}
/**
 * Built on the sleep ranges alone, so it has neither deBounce nor auto.
 */
export const qv200LEDOtherH128Hall: OtherSetting = {
  ...qv200OtherSleep,
  LED: { ...h128, date, isInfro, switchLanguage, sevenOrEight },
}
export const qv200LEDOtherH128TuHall: OtherSetting = { ...qv200OtherSleep, LED: { ...h128, sevenOrEight } }
export const qv200LEDOtherH135: OtherSetting = { ...qv200OtherAuto, LED: { ...h135, date, switchLanguage } }
export const qv200LEDOtherH135Date: OtherSetting = { ...qv200Other, LED: { ...h135, date } }
export const qv200LEDOtherH135NoChange: OtherSetting = { ...qv200OtherAuto, LED: { ...h135, date } }
export const qv200LEDOtherH135Info: OtherSetting = { ...qv200OtherAuto, LED: { ...h135, date, isInfro } }
export const qv200LEDOtherH135InfoServer: OtherSetting = {
  ...qv200OtherAuto,
  LED: { ...h135, date, isInfro, sevenOrEight },
}
export const qv200LEDOtherH135NoWeather: OtherSetting = {
  ...qv200OtherAuto,
  LED: { ...h135, date, isInfro, switchLanguage },
}
/**
 * The same LED part, with sevenOrEight 7, serves this set and the next two, which differ in their
 * base: this one has deBounce and auto, the next lacks auto, and the third has auto but no
 * deBounce. A change to the screen has to be made in all three.
 */
export const qv200LEDOtherH135NoWeather2: OtherSetting = {
  ...qv200OtherAuto,
  LED: { ...h135, date, isInfro, switchLanguage, sevenOrEight },
}
export const qv200LEDH135NoWeather2: OtherSetting = {
  ...qv200Other,
  LED: { ...h135, date, isInfro, switchLanguage, sevenOrEight },
}
export const qv200LEDOtherH135NoWeather2Hall: OtherSetting = {
  ...qv200OtherNoKeyAuto,
  LED: { ...h135, date, isInfro, switchLanguage, sevenOrEight },
}
export const qv200LEDOtherH80: OtherSetting = { ...qv200OtherAuto, LED: { ...h80, date } }
export const qv200LEDOtherH80NoWeather: OtherSetting = {
  ...qv200OtherAuto,
  LED: { ...h96, date, isInfro, switchLanguage, sevenOrEight },
}
export const qv200LEDOtherH80NoWeather2: OtherSetting = {
  ...qv200Other,
  LED: { ...h80, date, isInfro, switchLanguage, sevenOrEight },
}
export const qv200LEDOtherH160: OtherSetting = { ...qv200OtherAuto, LED: { ...h160, date, isInfro } }
export const qv200LEDOtherH160Date: OtherSetting = { ...qv200OtherAuto, LED: { ...h160, date } }
/**
 * The upright counterpart of h80: 80 wide and 160 high, with size 1 where h80 has 2.
 */
export const qv200LEDOtherW80: OtherSetting = { ...qv200OtherAuto, LED: { ...screen(80, 160, 1), date } }
/**
 * The field takes a number, not a flag. It is written out here since the shorthand would give 7
 * instead of 12.
 */
export const qv200LEDOtherH170: OtherSetting = {
  ...qv200OtherAuto,
  LED: { ...screen(320, 170, 1), date, sevenOrEight: 12 },
}
export const qv200LEDOtherH173: OtherSetting = {
  ...qv200OtherAuto,
  LED: { ...screen(162, 173, 1), date, isInfro, weather },
}
/**
 * Not made with screen(), which would add the five-picture layer list that this LED does without.
 */
export const qv200LEDOtherH90: OtherSetting = {
  ...qv200OtherAuto,
  LED: { isRgb: '16', kbW: 90, kbH: 90, size: 2, date, isInfro },
}
export const qv200LEDOtherH115: OtherSetting = {
  ...qv200OtherAuto,
  LED: { ...screen(128, 115, 2), date, switchLanguage },
}
/**
 * Weather is set just here and in qv200LEDOtherH173.
 */
export const qv200LEDOtherH240: OtherSetting = {
  ...qv200OtherAuto,
  LED: { ...h240, date, isInfro, weather, sevenOrEight },
}
export const qv200LEDOtherH240NoWeather: OtherSetting = {
  ...qv200Other,
  LED: { ...h240, date, isInfro, switchLanguage, sevenOrEight },
}
export const qv200LEDOtherH240NoInfo: OtherSetting = {
  ...qv200Other,
  LED: { ...screen(135, 240, 1), date, switchLanguage, sevenOrEight },
}
export const qv200LEDOtherH320: OtherSetting = { ...qv200OtherAuto, LED: { ...screen(320, 320, 1), date, isInfro } }
/**
 * magnetism and maximumStrokeTip belong to the keyboard, so they stand next to LED. The base has
 * sleep ranges and auto but no deBounce.
 */
export const qv200LEDOtherH135Hall: OtherSetting = {
  ...qv200OtherNoKeyAuto,
  LED: { ...h135, date, switchLanguage },
  magnetism: true,
  maximumStrokeTip: true,
}

/**
 * The two sets from here on share one screen and have no deBounce; the second adds auto.
 */
export const qv200SleepH80: OtherSetting = { ...qv200OtherSleep, LED: { ...h80, date } }
export const qv200SleepAutoH80: OtherSetting = { ...qv200OtherNoKeyAuto, LED: { ...h80, date } }
