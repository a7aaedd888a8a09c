import { when } from 'mobx'
import type {
  AppVersionReply,
  FirmwareSet,
  FwVersionReply,
  ServiceResult,
  VexVersionReply,
} from '../../../contract/cloud.ts'
import type { DeviceTypeRecord } from '../../../contract/device.ts'
import { DeviceInterfaceType, type WQDev } from '../../../contract/driver.ts'
import { desktop, onDesktop, startInfo } from '../../desktop.ts'
import { res } from '../../res/index.ts'
import type { DeviceObject, Progress } from '../../sdk/DriverIO/DeviceAPI/DeviceInterface.ts'
import { bootLoaders, devlistList, HIDAttachSwitch } from '../../sdk/DriverIO/usb/DetectSupportDevice.ts'
import { sleep } from '../../utils/timeFunc.ts'
import { BaseStore, showError } from '../baseStore.ts'
import { openViews } from '../openViews.ts'
import { storeRegistry } from '../registry.ts'
import { showRefusal } from '../serviceAnswer.ts'
import { isInBootLoader } from './helpStore.ts'
import { type FirmwarePart, isNewerApp, oldParts, serviceVersion } from './versions.ts'

/** Long enough to read the notice before the application closes. */
const RESTART_TIME = 4000
/** A device that restarts is met again within this time. */
const RETURN_TIME = 10_000
const LOOK_TIME = 250
const COUNTDOWN = 3

/** The server knows no version for what was asked. */
const isUnknown = (result: unknown): boolean => (result as ServiceResult | undefined)?.errCode === 'notFound'

/** New versions of the application, of the device service and of the selected device's firmware. */
export class UpgradeStore extends BaseStore {
  /** What is offered and newer than what is there. */
  appVersion: AppVersionReply | undefined = undefined
  vexVersion: VexVersionReply | undefined = undefined
  /** The firmware that is offered for each model, by its id. */
  firmwareOffers: Readonly<Record<number, FwVersionReply | undefined>> = {}
  /** From 0 to 1. */
  upgradeProgressApp = 0
  upgradeProgressDev = 0
  /** Seconds until the firmware dialog's button works. */
  count = COUNTDOWN
  #countdown?: ReturnType<typeof setInterval>
  /** Whether the last check found the application up to date. */
  #isAppLatest = true

  constructor() {
    super()
    this.observeFields()
  }

  override commonHandleSuccess = (result: unknown): void => {
    if (!isUnknown(result)) showRefusal(result)
  }

  get appNeedUpgrade(): boolean {
    return this.appVersion !== undefined
  }
  get vexNeedUpgrade(): boolean {
    return this.vexVersion !== undefined
  }

  /** What is offered for the selected device. */
  get fwVersion(): FwVersionReply | undefined {
    const device = storeRegistry.deviceStore.currentDev
    return device && this.firmwareOffers[device.deviceType.id]
  }

  /** The parts of the selected device's firmware that are out of date. */
  get oldFirmware(): FirmwarePart[] {
    const { currentDev, currentDevVersion, currentOledVersion, currentMledVersion } = storeRegistry.deviceStore
    if (!currentDev || !this.fwVersion) return []
    // A boot loader reaches no other controller; they have their turn when the keyboard is back.
    if (isInBootLoader(currentDev.deviceType)) return oldParts(this.fwVersion, { main: 0 })
    const main = Number(currentDevVersion)
    if (currentDev.type === 'mouse') return oldParts(this.fwVersion, { main })
    return oldParts(this.fwVersion, { main, oled: Number(currentOledVersion), mled: Number(currentMledVersion) })
  }

  /**
   * Each check tells its result to the user only on request. False when the server gave no answer: that is always told,
   * and what was on offer stays so.
   */
  checkAppVersion = async (show: boolean): Promise<boolean> => {
    const answer = await this.#askVersion(() => desktop().upgrade.getAppVersion())
    this.#isAppLatest = false
    if (!answer) return false
    const { version } = answer
    const { kAppVersion } = startInfo()
    const isTooOld = version !== undefined && isNewerApp(version.lowest_version_str, kAppVersion)
    if (isTooOld && show) storeRegistry.toastStore.setInfo(res.text.当前驱动版本过低请重新下载安装())
    this.appVersion = !isTooOld && version && isNewerApp(version.version_str, kAppVersion) ? version : undefined
    this.#isAppLatest = !isTooOld && !this.appVersion
    return true
  }

  checkVexVersion = async (show: boolean): Promise<boolean> => {
    const answer = await this.#askVersion(() => desktop().upgrade.getVexVersion())
    if (!answer) return false
    const { version } = answer
    const isNewer = version && serviceVersion(version.vex_driver_version_str) > serviceVersion(startInfo().kSDKVersion)
    this.vexVersion = isNewer ? version : undefined
    if (!isNewer && show && this.#isAppLatest) storeRegistry.toastStore.setInfo(res.text.驱动已经是最新版本无需更新())
    return true
  }

  /** Also false when another device has been selected meanwhile. */
  checkFwVersion = async (show: boolean): Promise<boolean> => {
    const { deviceStore, toastStore } = storeRegistry
    const device = deviceStore.currentDev?.deviceType
    if (!device) return false
    const answer = await this.#askVersion(() => desktop().upgrade.getFwVersion(device.id))
    if (!answer) return false
    const { version } = answer
    const isTooOld = version !== undefined && isNewerApp(version.lowest_app_version_str, startInfo().kAppVersion)
    this.firmwareOffers = { ...this.firmwareOffers, [device.id]: isTooOld ? undefined : version }
    if (deviceStore.currentDev?.deviceType !== device) return false
    if (!show || this.oldFirmware.length > 0) return true

    if (isTooOld) toastStore.setErr(res.text.当前驱动版本过低已无法适配最新固件请更新驱动())
    else if (isInBootLoader(device)) toastStore.setInfo(res.text.未查找到该固件())
    else if (version && Number.isNaN(Number(deviceStore.currentDevVersion))) toastStore.setErr(res.text.无法完成请求())
    else {
      toastStore.setInfo(res.text.固件已经是最新版本无需更新())
      if (version && device.otherSetting?.LED) toastStore.setInfo(res.text.屏幕已经是最新版本无需更新())
    }
    return true
  }

  /** Installs the newest application and device service, and starts anew. */
  upgradeApp = async (): Promise<void> => {
    this.upgradeProgressApp = 0
    if (!(await this.checkAppVersion(true))) return
    await this.checkVexVersion(true)
    const { appVersion, vexVersion } = this
    if (!appVersion) return
    const share = vexVersion ? 0.9 : 1
    const stopListening = onDesktop('upgradeProgress', (fraction) => {
      this.upgradeProgressApp = fraction * share
    })
    try {
      const result = await this.doAsync(() => desktop().upgrade.downloadAppUpgradeFile(appVersion.file_path))
      if (result?.errCode !== 0) return
    } finally {
      stopListening()
    }
    // The new application is in place and must start, whatever becomes of the device service.
    if (vexVersion) await this.doAsync(() => desktop().upgrade.downloadVexFile(vexVersion))
    await this.#restart()
  }

  upgradeVex = async (): Promise<void> => {
    this.upgradeProgressApp = 0
    const vexVersion = (await this.checkVexVersion(true)) && this.vexVersion
    if (!vexVersion) return
    const result = await this.doAsync(() => desktop().upgrade.downloadVexFile(vexVersion))
    if (result?.errCode === 0) await this.#restart()
  }

  /**
   * Installs the newer parts of the selected device's firmware, and answers whether all of them went well. `onFlashing`
   * is called when the device begins to take the first. The caller pauses detection meanwhile; no failure is raised.
   */
  upgradeDevTotal = async (onFlashing: () => void): Promise<boolean> => {
    this.upgradeProgressDev = 0
    const device = storeRegistry.deviceStore.currentDev
    if (!device || !(await this.checkFwVersion(false))) return false
    const { fwVersion, oldFirmware } = this
    if (!fwVersion || oldFirmware.length === 0) {
      storeRegistry.toastStore.setInfo(res.text.未查找到该固件())
      this.closeDevUpgrade()
      return false
    }
    const images = (await this.doAsync(() => desktop().upgrade.downloadOledUpgradeFile(fwVersion)))?.data
    return images !== undefined && this.#install(device, oldFirmware, images, onFlashing)
  }

  /**
   * Whether a device that took its firmware also runs it: a boot loader answers to the end, and then keeps an image that
   * is not whole from starting. `others` are the paths of the devices that were there beside it.
   */
  startsAgain = async (model: DeviceTypeRecord, others: string[]): Promise<boolean> => {
    // The model of a boot loader is only the user's guess.
    const isIt = ({ dev }: WQDev) =>
      dev?.devtype === DeviceInterfaceType.QUORKEYBOARD &&
      !others.includes(dev.path) &&
      (dev.id === model.id || isInBootLoader(model))
    // Not by the clock: the page stands still while the browser asks whether to leave.
    for (let waited = 0; waited < RETURN_TIME; waited += LOOK_TIME) {
      if (devlistList.some(isIt)) return true
      await new Promise((resolve) => setTimeout(resolve, LOOK_TIME))
    }
    showError(res.text.设备升级后未能启动请重新插拔后再次升级())
    return false
  }

  /**
   * A device comes back from an upgrade as a new one, after a failure perhaps as its boot loader: it is selected again.
   * Answers whether it is.
   */
  selectWhenBack = async (upgraded: DeviceObject, wentWell: boolean): Promise<boolean> => {
    const { deviceStore } = storeRegistry
    const before = deviceStore.deviceArr
    const { id } = upgraded.deviceType
    const isPluggedIn = bootLoaders().length > 0 || devlistList.some(({ dev }) => dev?.id === id)
    const comesBack = wentWell || (isPluggedIn && !before.includes(upgraded))
    if (!comesBack) return false
    const isIt = ({ deviceType }: DeviceObject) => (isInBootLoader(deviceType) ? !wentWell : deviceType.id === id)
    const position = () => deviceStore.deviceArr.findIndex((device) => !before.includes(device) && isIt(device))
    const untilBack = () => when(() => position() >= 0, { timeout: RETURN_TIME }).catch(() => {})
    // Without another device there is nothing that the user could begin meanwhile.
    await (before.length > 0 ? this.whileBusy('selectWhenBack', untilBack) : untilBack())
    if (position() < 0) return false
    deviceStore.setCurrentSelectIndex(position())
    return true
  }

  /** Opens the firmware dialog, whose button waits a moment. */
  openDevUpgrade = (): void => {
    openViews.devUpgradeOpen = true
    this.startCountDown()
  }

  closeDevUpgrade = (): void => {
    openViews.devUpgradeOpen = false
    this.stopCountDown()
  }

  startCountDown = (): void => {
    this.stopCountDown()
    this.count = COUNTDOWN
    this.#countdown = setInterval(() => {
      this.count -= 1
      if (this.count === 0) this.stopCountDown()
    }, 1000)
  }

  stopCountDown = (): void => clearInterval(this.#countdown)

  /** What a server offers: perhaps no version. Nothing at all when it gave no answer, which the user has been told. */
  async #askVersion<Version>(
    question: () => Promise<ServiceResult<Version>>,
  ): Promise<{ version?: Version } | undefined> {
    const result = await this.doAsync(question)
    return result?.errCode === 0 || isUnknown(result) ? { version: result?.data } : undefined
  }

  /** Stops at the first part that fails: the ones behind it may need it, and are offered again. */
  async #install(
    device: DeviceObject,
    parts: FirmwarePart[],
    images: FirmwareSet,
    onFlashing: () => void,
  ): Promise<boolean> {
    const files = { main: images.fw, oled: images.fwOled, mled: images.fwMled }
    const steps = parts.flatMap((part) => {
      const [file, install] = [files[part], installerOf(device, part)]
      return file?.length && install ? (progress: Progress) => install(file, progress) : []
    })
    if (steps.length === 0) showError(res.text.升级文件已损坏())
    let hasBegun = false
    for (const [step, install] of steps.entries()) {
      const isInstalled = await this.doQuietly(() =>
        install((fraction) => {
          if (!hasBegun) onFlashing()
          hasBegun = true
          this.upgradeProgressDev = (step + fraction) / steps.length
        }),
      )
      // The device switches detection on when it is done.
      HIDAttachSwitch(false)
      if (isInstalled === false) showError(res.text.升级失败请插拔键盘和屏幕重试())
      if (!isInstalled) return false
    }
    return steps.length > 0
  }

  async #restart(): Promise<void> {
    this.upgradeProgressApp = 1
    storeRegistry.toastStore.setInfo(res.text.驱动升级成功将自动重启())
    await sleep(RESTART_TIME)
    await desktop().window.relaunch()
  }
}

/** How a device takes a part of its firmware; a mouse has only the main one. */
function installerOf(device: DeviceObject, part: FirmwarePart): DeviceObject['upgrade'] | undefined {
  if (part === 'main') return device.upgrade
  if (device.type === 'mouse') return undefined
  return part === 'oled' ? device.oledUpgrade : device.mledUpgrade
}
