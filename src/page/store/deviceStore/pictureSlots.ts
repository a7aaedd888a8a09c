import type { DeviceTypeRecord } from '../../../contract/device.ts'
import type { LightSetting, UserPicItem } from '../../../contract/profile.ts'
import type { Profile } from '../../sdk/DBService/profile.ts'
import { coloursOf, isPainted } from '../../sdk/DBService/sameConfig.ts'
import { storedValue } from '../../utils/storedValue.ts'
import { isPicture } from './lightEffects.ts'

/** A short name for the colours of the keys. */
const digestOf = (picture: UserPicItem[] = []): number =>
  [...Object.entries(coloursOf(picture)).sort().join()].reduce((sum, sign) => (31 * sum + sign.charCodeAt(0)) | 0, 0)

/** A backup can bring an earlier picture of the profile back, which may be of another slot. */
const slotKey = ({ localId, lightPic }: Profile): string => `${localId}&${digestOf(lightPic)}&slot`

/** The slot that a stored profile's picture is of. Its light names it; beside another effect the page's storage does. */
export const slotOf = (profile: Profile): string | undefined =>
  isPicture(profile.light) ? profile.light?.option : (localStorage.getItem(slotKey(profile)) ?? undefined)

export function noteSlot(profile: Profile, slot: string | undefined): void {
  if (slot && isPainted(profile.lightPic) && !isPicture(profile.light)) localStorage.setItem(slotKey(profile), slot)
}

/** The light of a profile as it is stored: to look at another slot doesn't move its picture there. */
export const lightToStore = ({ light, lightPic }: Profile, slot: string | undefined): LightSetting | undefined =>
  light && slot && isPainted(lightPic) && isPicture(light) ? { ...light, option: slot } : light

/** The keys of a model as the page last saw them. The keyboard shows the same picture for all its layers. */
interface Seen {
  digest?: number
  slot?: string
}

const seenKey = ({ name }: DeviceTypeRecord): string => `${name}&picture`
const lastSeen = (model: DeviceTypeRecord) => (storedValue(seenKey(model)) ?? {}) as Seen

/** The slot that the keyboard reads and writes: the one that its light shows, or showed last. */
export const shownSlot = (model: DeviceTypeRecord, light: LightSetting | undefined): string | undefined =>
  isPicture(light) ? light?.option : lastSeen(model).slot

export function noteSeen(model: DeviceTypeRecord, light: LightSetting | undefined, picture: UserPicItem[]): void {
  localStorage.setItem(seenKey(model), JSON.stringify({ digest: digestOf(picture), slot: shownSlot(model, light) }))
}

export const isLastSeen = (model: DeviceTypeRecord, picture: UserPicItem[]): boolean =>
  lastSeen(model).digest === digestOf(picture)

export const forgetSeen = (model: DeviceTypeRecord): void => localStorage.removeItem(seenKey(model))
