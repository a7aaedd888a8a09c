import type { UserPicItem } from '../../../contract/profile.ts'

/** A key, by its value and by which of several keys with that value it is. */
type KeyName = Pick<UserPicItem, 'hid' | 'index'>

export const isSameKey = (a: KeyName, b: KeyName): boolean => a.hid === b.hid && a.index === b.index

/** The picture with these keys in their colours. Keys that it lacks change nothing; of two that are the same, the later counts. */
export const painted = (picture: readonly UserPicItem[], keys: readonly UserPicItem[]): UserPicItem[] =>
  picture.map((item) => ({ ...item, rgb: keys.findLast((key) => isSameKey(key, item))?.rgb ?? item.rgb }))
