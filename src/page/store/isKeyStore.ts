import { BaseStore } from './baseStore.ts'

/** Two choices of the user that outlive the views in which they are made. */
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
