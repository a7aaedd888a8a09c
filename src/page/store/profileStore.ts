import { BaseStore } from './baseStore.ts'

/** The label of the keyboard page's layer choice. */
export class ProfileStore extends BaseStore {
  currentProfileName = ''

  constructor() {
    super()
    this.observeFields()
  }
}
