import { BaseStore } from './baseStore.ts'

/** Which pop-ups and editors are open. */
export class IsKeyStore extends BaseStore {
  /** The user passed the device chooser. */
  isSelectDev = false
  /** The sharing dialog is open. */
  isShare = false
  /** The per-key colour editor collects keys. */
  isMultiSelect = false

  constructor() {
    super()
    this.observeFields()
  }

  setIsSelectDev = this.setter('isSelectDev')
  setIsShare = this.setter('isShare')
  setIsMultiSelect = this.setter('isMultiSelect')
}
