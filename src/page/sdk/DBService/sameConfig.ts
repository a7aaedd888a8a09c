import { compareStructural } from 'mobx'
import type { ConfigRecord, ConfigValue, UserPicItem } from '../../../contract/profile.ts'
import { encodeEntry } from '../DriverIO/DeviceAPI/codec/keyEntry.ts'

/** What an assignment does, whatever it is called and whichever slot its macro has. */
function meaningOf(item: ConfigValue): object {
  const { original, index = 0 } = item
  if (item.type !== 'ConfigMacro') {
    const entry = item.type === 'ConfigFunction' && item.value ? item.value : encodeEntry(item)
    return { original, index, entry: [...entry] }
  }
  // A device keeps no delay of 0 ms.
  const events = item.macro.filter(({ type, value }) => type !== 'delay' || value)
  return { original, index, events, macroType: item.macroType, repeatCount: item.repeatCount }
}

const isSameAssignment = (a: ConfigValue, b: ConfigValue): boolean => compareStructural(meaningOf(a), meaningOf(b))

/** Order and repetitions don't matter. */
export const isSameKeyList = (a: ConfigValue[], b: ConfigValue[]): boolean =>
  a.every((item) => b.some((other) => isSameAssignment(item, other))) &&
  b.every((item) => a.some((other) => isSameAssignment(item, other)))

/** The colour of each lit key. */
export const coloursOf = (picture: UserPicItem[]): Record<string, number> =>
  Object.fromEntries(picture.filter(({ rgb }) => rgb).map(({ hid, index = 0, rgb }) => [`${hid} ${index}`, rgb]))

export const isSamePicture = (a: UserPicItem[], b: UserPicItem[]): boolean =>
  compareStructural(coloursOf(a), coloursOf(b))

export const isPainted = (picture: UserPicItem[] = []): boolean => picture.some(({ rgb }) => rgb)

export const hasSameLights = (a: Partial<ConfigRecord>, b: Partial<ConfigRecord>): boolean =>
  compareStructural([a.light, a.logoLight], [b.light, b.logoLight]) && isSamePicture(a.lightPic ?? [], b.lightPic ?? [])

/** The rate that a device is set to for a profile's. 0 is one that is left open. */
export const rateAsHeld = (rate: number): number => ([0, 125, 250, 500].includes(rate) ? rate : 1000)

/**
 * Whether a stored profile is what the device holds. Names and lighting effects are not compared, nor what the device
 * left unanswered, now or when the profile was made.
 */
export function checkConfigValueEqual(a: Partial<ConfigRecord>, b: Partial<ConfigRecord>): boolean {
  return (
    (!a.reportRate || !b.reportRate || rateAsHeld(a.reportRate) === rateAsHeld(b.reportRate)) &&
    (!a.dpi || !b.dpi || compareStructural(a.dpi, b.dpi)) &&
    (!a.value || !b.value || isSameKeyList(a.value, b.value)) &&
    (!a.lightPic || !b.lightPic || isSamePicture(a.lightPic, b.lightPic))
  )
}
