import type { UserRecord } from '../../contract/profile.ts'
import { userChangeSubject } from '../sdk/webService.ts'
import { BaseStore } from './baseStore.ts'
import { storeRegistry } from './registry.ts'

export class UserStore extends BaseStore {
  /** Nobody is logged in while it is absent. */
  user: UserRecord | undefined = undefined
  #isKnown = false

  constructor() {
    super()
    this.observeFields()
    userChangeSubject.subscribe((user) => {
      this.user = user
      // At first the lists are only about to be loaded.
      if (this.#isKnown) this.#reload()
      this.#isKnown = true
    })
  }

  #reload(): void {
    const { macroStore, configStore } = storeRegistry
    const owner = macroStore.currentSelectMacro?.user
    if (owner?.id !== this.user?.id) macroStore.setCurrentSelectMacro()
    if (owner && owner.id !== this.user?.id) macroStore.clearEditor()
    macroStore.refreshMacroList()
    configStore.getConfigListFromDB()
  }
}
