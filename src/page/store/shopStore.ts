import { BaseStore } from './baseStore.ts'

const SLIDE_TIME = 3000

/** The carousel of the shop page. */
export class ShopStore extends BaseStore {
  rotIndex = 0
  rotLen = 4
  #timer?: ReturnType<typeof setInterval>

  constructor() {
    super()
    this.observeFields()
  }

  setRotIndex = this.setter('rotIndex')
  setRotLen = this.setter('rotLen')

  start = (): void => {
    this.stop()
    this.#timer = setInterval(() => {
      this.rotIndex = this.rotIndex + 1 > this.rotLen - 1 ? 0 : this.rotIndex + 1
    }, SLIDE_TIME)
  }

  stop = (): void => clearInterval(this.#timer)
}
