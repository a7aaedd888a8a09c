import type { KeyMagnetismMode, UserPicItem } from '../../../contract/profile.ts'
import { emptyProfile, type LayerProfile, type Profile } from '../../sdk/DBService/profile.ts'
import type { KeyboardOption, MouseParam } from '../../sdk/DriverIO/DeviceAPI/DeviceInterface.ts'
import { BaseStore } from '../baseStore.ts'
import type { Other } from '../otherStore.ts'

/** What is known of one device. What it has not answered is absent. */
export class DeviceState extends BaseStore {
  /** The profile shown: of the profile layer in use, or of the Fn layer in Fn mode. */
  currentConfig: Profile = emptyProfile()
  /** One entry for each key layer of the device: the profile layers, then the Fn layers. */
  devConfigList: LayerProfile[] = []
  isFnMode = false
  fnIndex = 0
  /** The picture on the keys. It is not the profile's while the user looks at another slot. */
  currentLightPic: UserPicItem[] | undefined = undefined
  /** The slot that the profile's picture was painted in or saved from. */
  pictureSlot: string | undefined = undefined

  /** Another computer may have changed the device since: what is shown of it, and its other layers. */
  isInDoubt = false
  areLayersInDoubt = false

  currentOther: Other = {}
  keyboardOption: KeyboardOption | undefined = undefined
  isAuto = false
  /** The language of the keyboard's screen, which can't be read. */
  isSwitch = false
  mouseParam: MouseParam | undefined = undefined
  dpiColorArr: number[] = []
  /** Otherwise the profile shows the levels that were stored with it, which the mouse may not have. */
  areLevelsRead = false

  keyMagnetismMode: KeyMagnetismMode | undefined = undefined
  keyMagnetismReport = false
  magnetismProgress = 0

  /** No music or screen frames are sent. */
  blockFlow = false
  /** The device does something by itself: frames, weather and system information wait. */
  isActive = false
  isResetting = false
  /** Default keys are what the reset left, and no sign of a stored profile. */
  wasReset = false

  /** The keyboard switched its lights off to save power; it takes no lighting. */
  get blockSetLight(): boolean {
    return this.keyboardOption?.powerSaveMode ?? false
  }

  updateLayer(index: number, change: Partial<LayerProfile>): void {
    this.devConfigList = this.devConfigList.map((layer, at) => (at === index ? { ...layer, ...change } : layer))
  }

  updateConfig(change: Partial<Profile>): void {
    this.currentConfig = { ...this.currentConfig, ...change }
  }

  updateOther(change: Other): void {
    this.currentOther = { ...this.currentOther, ...change }
  }
}
