import { observable } from 'mobx'

/** Which dialogs over the pages are open. */
export const openViews = observable({
  /** The account dialog. */
  userOpen: false,
  /** The firmware upgrade. */
  devUpgradeOpen: false,
  /** The upgrade of the application and the device service. */
  appUpgradeOpen: false,
})
