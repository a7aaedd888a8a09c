import { BaseStore } from './baseStore.ts'

export class ColorPickerStore extends BaseStore {
  colorPickerEditState = 'close'

  constructor() {
    super()
    this.observeFields()
  }

  setColorPickerEditState = this.setter('colorPickerEditState')
}
