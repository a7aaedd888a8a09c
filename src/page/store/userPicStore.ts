import type { UserPicItem } from '../../contract/profile.ts'
import { type Rgb, rgbToNum } from '../utils/rgbNum.ts'
import { BaseStore } from './baseStore.ts'
import { isSameKey } from './pictures/keyColours.ts'

/** The pen of the per-key colour editor. */
export class UserPicStore extends BaseStore {
  userColor: Rgb = { r: 0, g: 0, b: 0 }
  /** The keys that are to be coloured together, each in the colour that the pen had for it. */
  colorArr: UserPicItem[] = []

  constructor() {
    super()
    this.observeFields()
  }

  setColorArr = this.setter('colorArr')

  collect = ({ hid, index }: Omit<UserPicItem, 'rgb'>): void => {
    const { r, g, b } = this.userColor
    const item = { hid, index, rgb: rgbToNum(r, g, b) }
    this.colorArr = [...this.colorArr.filter((other) => !isSameKey(other, item)), item]
  }
}
