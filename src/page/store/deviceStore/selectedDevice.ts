import { runInAction } from 'mobx'
import { DBService } from '../../sdk/DBService/index.ts'
import type { DeviceObject } from '../../sdk/DriverIO/DeviceAPI/DeviceInterface.ts'
import { type VendorEvent, vendorSubject } from '../../sdk/DriverIO/usb/vendorEvents.ts'
import { BaseStore } from '../baseStore.ts'
import type { OtherStore } from '../otherStore.ts'
import { storeRegistry } from '../registry.ts'
import { isFromSelectedDevice } from '../toastStore/deviceActivity.ts'
import { isWireless } from '../toastStore/sleepingDevices.ts'
import { followLight } from './colourStreams.ts'
import { onDeviceEvent } from './deviceEvents.ts'
import { DeviceState } from './deviceState.ts'
import { loadCurrentConfig, lookAgain } from './profileLoad.ts'
import { forgetSettings } from './reset.ts'
import { Session } from './session.ts'
import { startSystemInformation } from './systemInformation.ts'
import { startWeather } from './weather.ts'

/** A device needs this long before it takes more than the first questions. */
export const PLUG_TIME = 2000
/** The name of a profile that is being read. */
const LOADING = 'loading...'

const NOTHING_KNOWN = new DeviceState()

/** What a keyboard's screen was told, which can't be read back. */
type ScreenMemory = Pick<Session, 'isSwitch' | 'wantsSystemInformation'> &
  Pick<OtherStore, 'directionMove' | 'lightMove'>

const NOTHING_TOLD: ScreenMemory = {
  isSwitch: false,
  wantsSystemInformation: undefined,
  directionMove: 0,
  lightMove: 0,
}

/** The connected devices, which of them is selected, and what views show of it. */
export class SelectedDevice extends BaseStore {
  deviceArr: DeviceObject[] = []
  protected session: Session | undefined = undefined

  currentDevVersion = 'reading...'
  currentOledVersion = '0'
  currentMledVersion = '0'

  #plugTimer?: ReturnType<typeof setTimeout>
  /** Of the devices that gave way to another. */
  readonly #screens = new WeakMap<DeviceObject, ScreenMemory>()

  constructor() {
    super()
    vendorSubject.subscribe((event) => this.#onVendor(event))
    DBService.deviceListChangeSubject.subscribe(({ type }) => {
      if (type !== '设备插入') return this.refresh()
      clearTimeout(this.#plugTimer)
      this.#plugTimer = setTimeout(this.refresh, PLUG_TIME)
    })
  }

  get currentDev(): DeviceObject | undefined {
    return this.session?.device
  }
  get currentSelectIndex(): number {
    return this.currentDev ? this.deviceArr.indexOf(this.currentDev) : 0
  }
  /** The profile layer in use on the device. */
  get currentProfile(): number {
    return this.currentDev?.currentProfile ?? 0
  }

  get state(): Readonly<DeviceState> {
    return this.session ?? NOTHING_KNOWN
  }
  get currentConfig() {
    return this.state.currentConfig
  }
  get devConfigList() {
    return this.state.devConfigList
  }
  get isFnMode() {
    return this.state.isFnMode
  }
  get fnIndex() {
    return this.state.fnIndex
  }
  get currentLightPic() {
    return this.state.currentLightPic
  }
  get blockSetLight() {
    return this.state.blockSetLight
  }
  get isAuto() {
    return this.state.isAuto
  }
  get isSwitch() {
    return this.state.isSwitch
  }
  get mouseParam() {
    return this.state.mouseParam
  }
  get dpiColorArr() {
    return this.state.dpiColorArr
  }
  get keyMagnetismMode() {
    return this.state.keyMagnetismMode
  }
  get keyMagnetismReport() {
    return this.state.keyMagnetismReport
  }
  get magnetismProgress() {
    return this.state.magnetismProgress
  }

  /** Takes the device list over. The first device follows a selected one that is gone. */
  refresh = (): void =>
    runInAction(() => {
      this.deviceArr = DBService.getDeviceInstanceArr()
      this.#select(this.deviceArr.find((device) => device === this.currentDev) ?? this.deviceArr[0])
    })

  setCurrentSelectIndex = (index: number): void =>
    runInAction(() => this.#select(this.deviceArr[index] ?? this.currentDev))

  /** These devices woke. All wireless ones may have when the window comes back, which heard of none while it was hidden. */
  lookAgain = (woken = this.deviceArr.filter(({ deviceType }) => isWireless(deviceType))): void => {
    for (const device of woken) device.startWaking()
    const { session } = this
    if (session && woken.includes(session.device)) lookAgain(session)
  }

  #select(device: DeviceObject | undefined): void {
    if (device !== this.currentDev) this.#begin(device)
    const { session } = this
    if (!session) return
    const { deviceType } = session.device
    const { version } = deviceType
    const { oled = '0', mled = '0' } = DBService.getControllerVersions(session.device)
    this.currentDevVersion = version ?? this.currentDevVersion
    this.currentOledVersion = oled
    this.currentMledVersion = mled
    if (!session.currentConfig.name && !storeRegistry.toastStore.isAsleep(deviceType)) void load(session)
  }

  #begin(device: DeviceObject | undefined): void {
    const { otherStore } = storeRegistry
    if (this.session) {
      const { isSwitch, wantsSystemInformation } = this.session
      const { directionMove, lightMove } = otherStore
      this.#screens.set(this.session.device, { isSwitch, wantsSystemInformation, directionMove, lightMove })
      this.session.end()
    }
    this.session = device && new Session(device)
    this.currentDevVersion = 'reading...'
    const screen = (device && this.#screens.get(device)) ?? NOTHING_TOLD
    otherStore.setDirectionMove(screen.directionMove)
    otherStore.setLightMove(screen.lightMove)
    if (!this.session) return
    this.session.isSwitch = screen.isSwitch
    followLight(this.session)
    if (!this.session.isKeyboard()) return
    startWeather(this.session)
    if (screen.wantsSystemInformation) startSystemInformation(this.session, screen.wantsSystemInformation)
  }

  #onVendor(event: VendorEvent): void {
    // An event names no device: settings that can't be read back are dropped only where one alone can be meant.
    const [sender, ...others] = this.deviceArr.filter(
      ({ type, deviceType }) => type === event.devType && !storeRegistry.toastStore.isAsleep(deviceType),
    )
    if (event.type === '重置' && sender && others.length === 0) {
      forgetSettings(sender.deviceType)
      this.#screens.delete(sender)
    }
    if (this.session && isFromSelectedDevice(event)) void onDeviceEvent(this.session, event)
  }
}

/** Somebody may have changed the device while another was selected, so all of it is read. */
async function load(session: Session): Promise<void> {
  session.updateConfig({ name: LOADING })
  await loadCurrentConfig(session, true)
  await storeRegistry.configStore.getConfigListFromDB()
}
