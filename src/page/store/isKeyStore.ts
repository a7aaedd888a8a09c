import { BaseStore } from './baseStore.ts'

/** Which pop-ups and editors are open. */
export class IsKeyStore extends BaseStore {
  /** The key-assignment dialog is open. */
  keyIsOpen = false
  /** The trigger-binding dialog of the magnetic-switch page is open. */
  keyIsOpen2 = false
  /** The add-event menu of the macro page is open. */
  macroAddClickKey = false
  /** The pointer is over that menu. */
  macroAddTouchKey = false
  /** The key being edited is a knob without a push button. */
  isKnobKey = false
  /** The user passed the device chooser. */
  isSelectDev = false
  /** The sharing dialog is open. */
  isShare = false
  /** The per-key colour editor collects keys. */
  isMultiSelect = false
  /** All keys are selected in the magnetic-switch editors. */
  selectAllKey = false

  constructor() {
    super()
    this.observeFields()
  }

  setIsOpen = this.setter('keyIsOpen')
  setIsOpen2 = this.setter('keyIsOpen2')
  setMacroAddClickKey = this.setter('macroAddClickKey')
  setMacroAddTouchKey = this.setter('macroAddTouchKey')
  setIsKnobKey = this.setter('isKnobKey')
  setIsSelectDev = this.setter('isSelectDev')
  setIsShare = this.setter('isShare')
  setIsMultiSelect = this.setter('isMultiSelect')
  setSelectAllKey = this.setter('selectAllKey')
}
