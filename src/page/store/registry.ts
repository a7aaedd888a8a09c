import type { BatteryStore } from './batteryStore.ts'
import type { ConfigStore } from './configStore.ts'
import type { DeviceStore } from './deviceStore/deviceStore.ts'
import type { IsKeyStore } from './isKeyStore.ts'
import type { LightPageStore } from './lightPageStore.ts'
import type { MacroStore } from './macroStore/macroStore.ts'
import type { OtherStore } from './otherStore.ts'
import type { PageStore } from './pageStore.ts'
import type { DrawStore } from './pictures/drawStore.ts'
import type { ShareImageStore } from './pictures/shareImageStore.ts'
import type { UserGifStore } from './pictures/userGifStore.ts'
import type { MusicFollowStore } from './sampling/musicFollowStore.ts'
import type { ScreenStore } from './sampling/screenStore.ts'
import type { ShareStore } from './shareStore.ts'
import type { ToastStore } from './toastStore/toastStore.ts'
import type { HelpStore } from './upgrade/helpStore.ts'
import type { UpgradeStore } from './upgrade/upgradeStore.ts'
import type { UserPicStore } from './userPicStore.ts'
import type { UserStore } from './userStore.ts'

/** The one instance of each store. */
export interface StoreRegistry {
  deviceStore: DeviceStore
  configStore: ConfigStore
  shareStore: ShareStore
  userStore: UserStore
  macroStore: MacroStore
  toastStore: ToastStore
  pageStore: PageStore
  upgradeStore: UpgradeStore
  helpStore: HelpStore
  musicFollowStore: MusicFollowStore
  screenStore: ScreenStore
  isKeyStore: IsKeyStore
  lightPageStore: LightPageStore
  batteryStore: BatteryStore
  otherStore: OtherStore
  drawStore: DrawStore
  userPicStore: UserPicStore
  shareImageStore: ShareImageStore
  userGifStore: UserGifStore
}

/** Filled when `store.ts` is loaded. Stands apart from it, so that one store can reach another without an import circle. */
export const storeRegistry = {} as StoreRegistry
