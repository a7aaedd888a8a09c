import { createContext, useContext } from 'react'
import { BatteryStore } from './batteryStore.ts'
import { ConfigStore } from './configStore.ts'
import { DeviceStore } from './deviceStore/deviceStore.ts'
import { IsKeyStore } from './isKeyStore.ts'
import { LightPageStore } from './lightPageStore.ts'
import { MacroStore } from './macroStore/macroStore.ts'
import { OtherStore } from './otherStore.ts'
import { PageStore } from './pageStore.ts'
import { DrawStore } from './pictures/drawStore.ts'
import { ShareImageStore } from './pictures/shareImageStore.ts'
import { UserGifStore } from './pictures/userGifStore.ts'
import { type StoreRegistry, storeRegistry } from './registry.ts'
import { MusicFollowStore } from './sampling/musicFollowStore.ts'
import { ScreenStore } from './sampling/screenStore.ts'
import { ShareStore } from './shareStore.ts'
import { ToastStore } from './toastStore/toastStore.ts'
import { HelpStore } from './upgrade/helpStore.ts'
import { UpgradeStore } from './upgrade/upgradeStore.ts'
import { UserPicStore } from './userPicStore.ts'
import { UserStore } from './userStore.ts'

Object.assign(storeRegistry, {
  deviceStore: new DeviceStore(),
  configStore: new ConfigStore(),
  shareStore: new ShareStore(),
  userStore: new UserStore(),
  macroStore: new MacroStore(),
  toastStore: new ToastStore(),
  pageStore: new PageStore(),
  upgradeStore: new UpgradeStore(),
  helpStore: new HelpStore(),
  musicFollowStore: new MusicFollowStore(),
  screenStore: new ScreenStore(),
  isKeyStore: new IsKeyStore(),
  lightPageStore: new LightPageStore(),
  batteryStore: new BatteryStore(),
  otherStore: new OtherStore(),
  drawStore: new DrawStore(),
  userPicStore: new UserPicStore(),
  shareImageStore: new ShareImageStore(),
  userGifStore: new UserGifStore(),
} satisfies StoreRegistry)

export { storeRegistry }

export const StoreContext = createContext(storeRegistry)

/** The stores, for views. */
export const useStore = (): StoreRegistry => useContext(StoreContext)
