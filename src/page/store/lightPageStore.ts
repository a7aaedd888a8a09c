import { BaseStore } from './baseStore.ts'

/** The sub-pages of the lighting tab and of the picture board. */
export class LightPageStore extends BaseStore {
  pageIndex = 0
  ImgIndex = 0

  constructor() {
    super()
    this.observeFields()
  }

  setPageIndex = this.setter('pageIndex')
  setImgIndex = this.setter('ImgIndex')
}
