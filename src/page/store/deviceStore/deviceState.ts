import type { StartInfo } from '../../../contract/desktop.ts'
import type { KeyMagnetismMode, UserPicItem } from '../../../contract/profile.ts'
import { startInfo } from '../../desktop.ts'
import { findId } from '../../res/findId.ts'
import { res } from '../../res/index.ts'
import { DBService } from '../../sdk/DBService/index.ts'
import { emptyProfile, type LayerProfile, type Profile } from '../../sdk/DBService/profile.ts'
import type {
  DeviceObject,
  KeyboardDevice,
  KeyboardOption,
  MouseDevice,
  MouseParam,
} from '../../sdk/DriverIO/DeviceAPI/DeviceInterface.ts'
import { DeviceRefusal } from '../../sdk/DriverIO/DeviceAPI/refusal.ts'
import { getDevLayer } from '../../unitys/getDevLayer.ts'
import { BaseStore } from '../baseStore.ts'
import { MagnetismLocalService } from '../magnetismLocalService.ts'
import { storeRegistry } from '../registry.ts'

/**
 * What a device raises is for the log: the user reads that it can't be read. Nothing comes of a device that was unplugged
 * or gave way to another meanwhile: the page shows that already, and the answer belongs to nothing that it shows.
 */
async function attempt<R>(device: DeviceObject, operation: () => Promise<R>): Promise<R | undefined> {
  const isSelected = () => storeRegistry.deviceStore.currentDev === device
  try {
    const answer = await operation()
    return isSelected() ? answer : undefined
  } catch (error) {
    console.warn('device: ', error)
    if (!isSelected()) return undefined
    throw error instanceof DeviceRefusal ? error : new Error(res.text.读取设备错误())
  }
}

/** What is known of the selected device, and the checks that its operations share. */
export class DeviceState extends BaseStore {
  deviceArr: DeviceObject[] = DBService.getDeviceInstanceArr()
  currentSelectIndex = DBService.getDeviceSelectIndex()

  /** The profile shown: of the selected profile layer, or of the Fn layer in Fn mode. */
  currentConfig: Profile = emptyProfile()
  /** One entry for each key layer of the device: the profile layers, then the Fn layers. */
  devConfigList: LayerProfile[] = []
  /** The profile layer selected on the device. */
  currentProfile = 0
  isFnMode = false
  fnIndex = 0

  currentDevVersion = 'reading...'
  currentOledVersion = '0'
  currentMledVersion = '0'

  keyboardOption: KeyboardOption | undefined = undefined
  isAuto = false
  isSwitch = false
  mouseParam: MouseParam | undefined = undefined
  dpiColorArr: number[] = []

  magnetisProgress = 0
  keyMagnetismReport = false
  keyMagnetismMode: KeyMagnetismMode | undefined = undefined

  /** Set when a reset started here has finished. */
  resetFlag = false

  /** The page samples the music or the screen itself, in place of the device service. */
  isMusicNative = false
  isScreenNative = false
  /** No music or screen frames are sent. */
  blockFlow = false
  /** The device does something by itself: the weather waits. */
  blockWeather = false
  /** Ends the upload of system information. */
  blockSysInfo = false

  /** A layer is known by its place, so the list is whole or empty. */
  protected async readLayers(device: DeviceObject): Promise<void> {
    const { deviceType } = device
    const layers = await this.talkTo(device, device.readAllLayers)
    if (!layers) return
    const read = layers.flatMap(({ isFn, profile, value }) => {
      const magnetismModes = isFn ? undefined : MagnetismLocalService.getMagnetismsModes(findId(deviceType), profile)
      return value ? { deviceType, value, magnetismModes } : []
    })
    this.devConfigList = read.length === layers.length ? read : []
  }

  override commonHandleSuccess = (result: unknown): void => {
    const { toastStore } = storeRegistry
    if (result === false && !toastStore.isError) toastStore.setErr(res.text.读取设备错误())
  }

  get currentDev(): DeviceObject | undefined {
    return this.deviceArr[this.currentSelectIndex]
  }

  get currentLightPic(): UserPicItem[] | undefined {
    return this.currentConfig.lightPic
  }

  /** The keyboard switched its lights off to save power; it takes no lighting. */
  get blockSetLight(): boolean {
    return this.keyboardOption?.powerSaveMode ?? false
  }

  /** True when a device is selected; tells the user when none is. */
  checkDev = (): boolean => {
    if (!this.currentDev) storeRegistry.toastStore.setErr(res.text.当前未检测到设备())
    return this.currentDev !== undefined
  }

  /** The selected keyboard. Nothing for another device; the user is told when there is none at all. */
  protected keyboard(): KeyboardDevice | undefined {
    return this.checkDev() && this.currentDev?.type === 'keyboard' ? this.currentDev : undefined
  }

  protected mouse(): MouseDevice | undefined {
    return this.checkDev() && this.currentDev?.type === 'mouse' ? this.currentDev : undefined
  }

  /** The answer of an operation with a device; nothing when it failed. */
  protected talkTo<R>(device: DeviceObject, operation: () => Promise<R>): Promise<R | undefined> {
    return this.doAsync(() => attempt(device, operation))
  }

  /** Asks the selected device, of whatever kind; nothing when there is none or it failed, which the user was told. */
  protected async onDevice<R>(operation: (device: DeviceObject) => Promise<R>): Promise<R | undefined> {
    const device = this.checkDev() ? this.currentDev : undefined
    return device && this.talkTo(device, () => operation(device))
  }

  protected async onKeyboard<R>(operation: (keyboard: KeyboardDevice) => Promise<R>): Promise<R | undefined> {
    const keyboard = this.keyboard()
    return keyboard && this.talkTo(keyboard, () => operation(keyboard))
  }

  /** For what goes on beside the user's work, without the loading layer. */
  protected async besideKeyboard<R>(operation: (keyboard: KeyboardDevice) => Promise<R>): Promise<R | undefined> {
    const keyboard = this.keyboard()
    return keyboard && this.doQuietly(() => attempt(keyboard, () => operation(keyboard)))
  }

  protected async onMouse<R>(operation: (mouse: MouseDevice) => Promise<R>): Promise<R | undefined> {
    const mouse = this.mouse()
    return mouse && this.talkTo(mouse, () => operation(mouse))
  }

  protected get platform(): StartInfo['platform'] {
    return startInfo().platform
  }

  protected get isMac(): boolean {
    return this.platform === 'darwin'
  }

  protected get profileLayers(): number {
    return Math.max(1, getDevLayer(this.currentDev?.deviceType.id ?? 0))
  }

  /** The place in `devConfigList` of the Fn layer being edited, else of the given profile layer. */
  protected layerIndex(layer = this.currentProfile): number {
    return this.isFnMode ? this.profileLayers + this.fnIndex : layer
  }

  protected updateLayer(index: number, change: Partial<LayerProfile>): void {
    this.devConfigList = this.devConfigList.map((layer, at) => (at === index ? { ...layer, ...change } : layer))
  }

  protected updateConfig(change: Partial<Profile>): void {
    this.currentConfig = { ...this.currentConfig, ...change }
  }

  /** Changes the profile shown, and stores it. */
  protected keep(change: Partial<Profile>): Promise<void> {
    this.updateConfig(change)
    return this.saveCurrentConfig()
  }

  /** Stores the profile shown. One that was never stored belongs to a load that is still running. */
  saveCurrentConfig = async (): Promise<void> => {
    const config = this.currentConfig
    if (config.localId !== undefined) await this.doAsync(() => DBService.saveConfig(config))
  }
}
