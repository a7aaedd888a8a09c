import { BaseStore } from './baseStore.ts'

/** What the device chooser and the colour editor leave to other views. */
export class IsKeyStore extends BaseStore {
  /** The user passed the device chooser. */
  isSelectDev = false
  /** The per-key colour editor collects keys. */
  isMultiSelect = false

  constructor() {
    super()
    this.observeFields()
  }

  setIsSelectDev = this.setter('isSelectDev')
  setIsMultiSelect = this.setter('isMultiSelect')
}
