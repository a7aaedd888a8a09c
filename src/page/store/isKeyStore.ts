import { BaseStore } from './baseStore.ts'

/** Which pop-ups, editors and input fields are open; the main layout's key filter reads some of them. */
export class IsKeyStore extends BaseStore {
  /** A picture pop-up covers the main page. */
  popUpKey = false
  /** The colour-cycling switch of the lighting editors. */
  dazzleKey = false
  /** The lighting tab is shown. */
  lightKey = true
  /** An account form shows a warning. */
  textKey = true
  /** The key-assignment dialog is open. */
  keyIsOpen = false
  /** The trigger-binding dialog of the magnetic-switch page is open. */
  keyIsOpen2 = false
  colorPickerKey = true
  /** The account panel is open. */
  loginTipBoxKey = false
  /** The add-event menu of the macro page is open. */
  macroAddClickKey = false
  /** The pointer is over that menu. */
  macroAddTouchKey = false
  /** The key being edited is a knob without a push button. */
  isKnobKey = false
  /** The user passed the device chooser. */
  isSelectDev = false
  /** The profile-sharing dialog is open. */
  isShare = false
  /** The macro-sharing dialog is open. */
  isShareMacro = false
  /** The per-key colour editor collects keys. */
  isMultiSelect = false
  /** The screen-picture page is shown. */
  isDelay = false
  /** A text field has the focus. */
  isinput = false
  /** All keys are selected in the magnetic-switch editors. */
  selectAllKey = false

  constructor() {
    super()
    this.observeFields()
  }

  setPopUpKey = this.setter('popUpKey')
  setDazzleKey = this.setter('dazzleKey')
  setLightKey = this.setter('lightKey')
  setTextKey = this.setter('textKey')
  setIsOpen = this.setter('keyIsOpen')
  setIsOpen2 = this.setter('keyIsOpen2')
  setColorPickerKey = this.setter('colorPickerKey')
  setLoginTipBoxKey = this.setter('loginTipBoxKey')
  setMacroAddClickKey = this.setter('macroAddClickKey')
  setMacroAddTouchKey = this.setter('macroAddTouchKey')
  setIsKnobKey = this.setter('isKnobKey')
  setIsSelectDev = this.setter('isSelectDev')
  setIsShare = this.setter('isShare')
  setIsShareMacro = this.setter('isShareMacro')
  setIsMultiSelect = this.setter('isMultiSelect')
  setIsDelay = this.setter('isDelay')
  setIsinput = this.setter('isinput')
  setSelectAllKey = this.setter('selectAllKey')
}
