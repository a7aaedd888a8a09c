import type { Rgb } from '../unitys/rgbNum.ts'
import { BaseStore } from './baseStore.ts'

/** The pen of the per-key colour editor. */
export class UserPicStore extends BaseStore {
  userColor: Rgb = { r: 0, g: 0, b: 0 }

  constructor() {
    super()
    this.observeFields()
  }
}
