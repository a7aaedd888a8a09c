import { desktop } from '../../desktop.ts'
import { res } from '../../res/index.ts'
import { DBService } from '../../sdk/DBService/index.ts'
import { emptyProfile } from '../../sdk/DBService/profile.ts'
import { type VenderEvent, venderDelayTime, venderSubject } from '../../sdk/DriverIO/usb/venderEvents.ts'
import { sleep } from '../../unitys/timeFunc.ts'
import { storeRegistry } from '../registry.ts'
import { isFromSelectedDevice } from '../toastStore/deviceActivity.ts'
import { isAsleep } from '../toastStore/sleepingDevices.ts'
import { KeyEditing } from './keyEditing.ts'

/** A device needs this long before it takes more than the first questions. */
const PLUG_TIME = 2000
const RESET_TIME = 5000
/** The name of a profile that is being read. */
const LOADING = 'loading...'

/**
 * The selected device, its profile, and everything that a user can do with it. Each class that this one extends adds one
 * kind of operation, in a file of its own: from `DeviceState` over lights, screens, options, switches and profiles to
 * keys.
 */
export class DeviceStore extends KeyEditing {
  #plugTimer?: ReturnType<typeof setTimeout>
  #flowTimer?: ReturnType<typeof setTimeout>
  #sideLightTimer?: ReturnType<typeof setTimeout>

  constructor() {
    super()
    this.observeFields()
    this.followLight()
    venderSubject.subscribe((event) => {
      if (isFromSelectedDevice(event)) this.#onVender(event)
    })
    DBService.deviceListChangeSubject.subscribe(({ type }) => {
      if (type !== '设备插入') return this.refresh()
      clearTimeout(this.#plugTimer)
      this.#plugTimer = setTimeout(this.refresh, PLUG_TIME)
    })
  }

  /** Takes the device list over, and loads the selected device if it is a new one. */
  refresh = (): void => {
    const before = this.currentDev
    this.deviceArr = DBService.getDeviceInstanceArr()
    this.currentSelectIndex = DBService.getDeviceSelectIndex()
    const device = this.currentDev
    if (device !== before) {
      this.#forget()
      this.startWeather()
    }
    if (!device) return

    const { version, severVersion } = device.deviceType
    const { oled, mled } = DBService.getControllerVersions(device)
    this.currentDevVersion = version ?? this.currentDevVersion
    this.currentOledVersion = oled ?? '0'
    this.currentMledVersion = mled ?? '0'
    if (version && severVersion) storeRegistry.upgradeStore.setDevNeedUpgrade(Number(version) < Number(severVersion))

    if (!this.currentConfig.name && !isAsleep(storeRegistry.toastStore, device.deviceType)) this.#loadDevice()
  }

  setCurrentSelectIndex = async (index: number): Promise<void> => {
    if (index === this.currentSelectIndex) return
    // A keyboard types nothing while it reports its travel.
    if (this.keyMagnetismReport) await this.besideKeyboard((keyboard) => keyboard.setKeyMagnetismReport(false))
    this.keyMagnetismReport = false
    DBService.setDeviceSelectIndex(index)
    this.refresh()
  }

  setReset = async (): Promise<void> => {
    if (!this.checkDev()) return
    await this.stopLight()
    if (!(await this.onDevice((device) => device.setReSet()))) return this.startLight()
    await this.#afterReset(RESET_TIME)
    this.setKeyMagnetismReport(false)
    this.resetFlag = true
  }

  /** Somebody may have changed the device while another was selected, so all of it is read. */
  async #loadDevice(): Promise<void> {
    this.updateConfig({ name: LOADING })
    await this.loadCurrentConfig(true)
    await storeRegistry.configStore.getConfigListFormDB()
  }

  /** What was known of another device. */
  #forget(): void {
    this.isFnMode = false
    this.fnIndex = 0
    this.currentProfile = 0
    this.currentConfig = emptyProfile()
    this.devConfigList = []
    this.keyboardOption = undefined
    this.isSwitch = false
    this.currentDevVersion = 'reading...'
  }

  /**
   * Reads the device anew once it is up again, and drops what was kept for it. No event says which keyboard was reset by
   * hand; one that still has its keys was not.
   */
  #afterReset = (pause: number): Promise<void> =>
    this.whileBusy('setReset', async () => {
      await sleep(pause)
      this.isFnMode = false
      await this.loadCurrentConfig(true)
      if (this.currentDev) await this.readLayers(this.currentDev)
      if (this.devConfigList.every(({ value }) => value.length === 0)) {
        this.removeLightLocal()
        this.forgetSwitchSettings()
      }
      this.isSwitch = false
    })

  /** Takes over what the device changed by itself. */
  async #onVender({ type, value }: VenderEvent): Promise<void> {
    const { drawStore } = storeRegistry
    switch (type) {
      case '开始':
        this.blockFlow = true
        this.blockWeather = true
        return
      case '停止':
        clearTimeout(this.#flowTimer)
        this.#flowTimer = setTimeout(() => {
          this.blockFlow = false
        }, venderDelayTime)
        this.blockWeather = false
        return
      case '磁轴行程':
        this.magnetisProgress = value ?? this.magnetisProgress
        return
      case '麦克风':
        return this.#showMicrophone()
      case '切灯效':
        return this.getLightSetting()
      case '切侧灯效':
        return this.#readSideLightLater()
      case '切屏幕灯效':
        return this.getOledEffect()
      case '切配置':
      case '切WIN':
      case '切MAC':
        return this.loadCurrentConfig(true)
      case '重置':
        await this.stopLight()
        this.keyboard()?.setReDataReSet()
        return this.#afterReset(1000)
      case '省电模式':
        return this.getKeyboardOption()
      case '常规模式':
        await sleep(this.#wakeTime())
        return this.getKeyboardOption()
      case '切睡眠':
        return this.getSleepTime()
      case '清屏完成':
        drawStore.setPercentage(1)
        await sleep(100)
        drawStore.setIsUp(false)
        return
      case '切换磁轴模式':
        if (value === undefined || !this.keyMagnetismMode) return
        this.keyMagnetismMode = {
          ...this.keyMagnetismMode,
          mode: ([undefined, 'sensitive', 'gaming', 'custom'] as const)[value] ?? 'comfort',
        }
        return
    }
  }

  /** A wireless keyboard takes longer until its lights are on again. */
  #wakeTime(): number {
    const deviceType = this.currentDev?.deviceType
    return 100 + (deviceType?.is24 ? 800 : 0) + (deviceType?.isblue ? 800 : 0)
  }

  #readSideLightLater(): void {
    const { toastStore } = storeRegistry
    const sender = 'changlight'
    if (!toastStore.senders.includes(sender)) toastStore.setState('bussy', sender)
    clearTimeout(this.#sideLightTimer)
    this.#sideLightTimer = setTimeout(async () => {
      await this.getSLEDParam()
      toastStore.setState('idle', sender)
    }, 1000)
  }

  async #showMicrophone(): Promise<void> {
    if (this.isMac) return
    const state = await desktop().deviceService.getMicrophoneMute()
    const { 未找到麦克风设备, 麦克风已静音, 麦克风已开启 } = res.text
    const notices = { unfind: 未找到麦克风设备, mute: 麦克风已静音, unmute: 麦克风已开启 }
    storeRegistry.toastStore.setInfo(notices[state]())
  }
}
