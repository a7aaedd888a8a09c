import type { Rgb } from '../unitys/rgbNum.ts'
import { BaseStore } from './baseStore.ts'

/** A key picked in multi-select mode, with the colour that it takes. */
export interface PickedKey {
  x: number
  y: number
  width: number
  height: number
  hid: number
  index?: number
  rgb: Rgb
}

/** The per-key colour editor of the lighting page. */
export class UserPicStore extends BaseStore {
  colorArr: PickedKey[] = []
  userColor: Rgb = { r: 0, g: 0, b: 0 }
  popUp = false

  constructor() {
    super()
    this.observeFields()
  }

  setPopUp = this.setter('popUp')
}
