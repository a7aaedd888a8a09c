import type { HidCode } from '../../../../catalogue/keyValue.ts'
import { isIn } from '../../../../catalogue/supportDev.ts'
import type { UserPicItem } from '../../../../contract/profile.ts'

type Key = Pick<UserPicItem, 'hid' | 'index'>

export const isSameKey = (a: Key, b: Key): boolean => a.hid === b.hid && a.index === b.index

/** The picture with its keys coloured anew; a key that it does not hold changes nothing. */
export const painted = (picture: readonly UserPicItem[], keys: readonly Key[], rgb: number): UserPicItem[] =>
  picture.map((item) => (keys.some((key) => isSameKey(key, item)) ? { ...item, rgb } : item))

/** What a key of a single-colour board shows when it is lit. */
const LIT = 0xc8c8c8
export const toggled = (rgb: HidCode): number => (rgb === 0 ? LIT : 0)

/** These lines take the colour of one key alone. */
export const takesSingleKeys = (id: number): boolean => isIn('supportQV500Dev', id) || isIn('supportZU3016VDev', id)
