import type {
  AppVersionReply,
  FirmwareSet,
  FwVersionReply,
  ServiceResult,
  VexVersionReply,
} from '../../../contract/cloud.ts'
import { desktop, onDesktop, startInfo } from '../../desktop.ts'
import { res } from '../../res/index.ts'
import type { DeviceObject, Progress } from '../../sdk/DriverIO/DeviceAPI/DeviceInterface.ts'
import { HIDAttachSwich } from '../../sdk/DriverIO/usb/DetectSupportDevice.ts'
import { sleep } from '../../unitys/timeFunc.ts'
import { BaseStore, showError } from '../baseStore.ts'
import { store } from '../openViews.ts'
import { storeRegistry } from '../registry.ts'
import { showRefusal } from '../serviceAnswer.ts'
import { type FirmwarePart, firmwareParts, isNewerApp, serviceVersion } from './versions.ts'

/** Long enough to read the notice before the application closes. */
const RESTART_TIME = 4000
const COUNTDOWN = 3

/** The server knows no version for what was asked. */
const isUnknown = (result: unknown): boolean => (result as ServiceResult | undefined)?.errCode === 'notFound'

/** New versions of the application, of the device service and of the selected device's firmware. */
export class UpgradeStore extends BaseStore {
  /** What is offered and newer than what is there. */
  appVersion: AppVersionReply | undefined = undefined
  vexVersion: VexVersionReply | undefined = undefined
  fwVersion: FwVersionReply | undefined = undefined
  /** The parts of the selected device's firmware that are out of date. */
  oldFirmware: readonly FirmwarePart[] = []
  /** From 0 to 1; 1 also while nothing runs. */
  upgradeProgressApp = 1
  upgradeProgressDev = 1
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
  get devNeedUpgrade(): boolean {
    return this.oldFirmware.includes('main')
  }
  get oledNeedUpgrade(): boolean {
    return this.oldFirmware.includes('oled')
  }
  get mledNeedUpgrade(): boolean {
    return this.oldFirmware.includes('mled')
  }

  setUpgradeProgressApp = this.setter('upgradeProgressApp')
  setUpgradeProgressDev = this.setter('upgradeProgressDev')

  setDevNeedUpgrade = (isOld: boolean): void => {
    const others = this.oldFirmware.filter((part) => part !== 'main')
    this.oldFirmware = isOld ? ['main', ...others] : others
  }

  /** Each check tells its result to the user only on request; that a server gave no answer, always. */
  checkAppVersion = async (show: boolean): Promise<void> => {
    this.appVersion = undefined
    const answer = await this.#askVersion(() => desktop().upgrade.getAppVersion())
    const { version } = answer ?? {}
    const { kAppVersion } = startInfo()
    const isTooOld = version !== undefined && isNewerApp(version.lowest_version_str, kAppVersion)
    if (isTooOld && show) storeRegistry.toastStore.setInfo(res.text.当前驱动版本过低请重新下载安装())
    if (!isTooOld && version && isNewerApp(version.version_str, kAppVersion)) this.appVersion = version
    this.#isAppLatest = answer !== undefined && !isTooOld && !this.appVersion
  }

  checkVexVersion = async (show: boolean): Promise<void> => {
    this.vexVersion = undefined
    const answer = await this.#askVersion(() => desktop().upgrade.getVexVersion())
    if (!answer) return
    const { version } = answer
    if (version && serviceVersion(version.vex_driver_version_str) > serviceVersion(startInfo().kSDKVersion)) {
      this.vexVersion = version
    } else if (show && this.#isAppLatest) {
      storeRegistry.toastStore.setInfo(res.text.驱动已经是最新版本无需更新())
    }
  }

  checkFwVersion = async (show: boolean): Promise<void> => {
    const { deviceStore, toastStore } = storeRegistry
    const device = deviceStore.currentDev?.deviceType
    if (!device) return
    this.fwVersion = undefined
    const answer = await this.#askVersion(() => desktop().upgrade.getFwVersion(device.id))
    this.oldFirmware = []
    if (!answer) return
    const { version } = answer
    if (!version) {
      const isLost = device.displayName === 'help'
      if (show) toastStore.setInfo(isLost ? res.text.未查找到该固件() : res.text.固件已经是最新版本无需更新())
      return
    }
    if (isNewerApp(version.lowest_app_version_str, startInfo().kAppVersion)) {
      if (show) toastStore.setErr(res.text.当前驱动版本过低已无法适配最新固件请更新驱动())
      return
    }
    const parts = firmwareParts(version)
    const offered = (wanted: FirmwarePart) => parts.find(({ part }) => part === wanted)?.version
    const [main, oled, mled] = [offered('main'), offered('oled'), offered('mled')]
    if (!main && !oled) return
    const switches = Number(deviceStore.currentMledVersion)
    const isOld = {
      main: main !== undefined && Number(deviceStore.currentDevVersion) < main,
      oled: oled !== undefined && Number(deviceStore.currentOledVersion) < oled,
      // An older version, too, can be the one that fits the rest.
      mled: mled !== undefined && !Number.isNaN(switches) && switches !== mled,
    }
    this.oldFirmware = parts.map(({ part }) => part).filter((part) => isOld[part])
    if (this.oldFirmware.length > 0) this.fwVersion = version
    if (main) device.severVersion = String(main)
  }

  /** Installs the newest application and device service, and starts anew. */
  upgradeApp = async (): Promise<void> => {
    await this.checkAppVersion(true)
    await this.checkVexVersion(true)
    const { appVersion, vexVersion } = this
    if (!appVersion) return
    this.upgradeProgressApp = 0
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
    if (vexVersion) await this.doAsync(() => desktop().upgrade.downloadVexFile(vexVersion))
    await this.#restart()
  }

  upgradeVex = async (): Promise<void> => {
    await this.checkVexVersion(true)
    const { vexVersion } = this
    if (!vexVersion) return
    this.upgradeProgressApp = 0
    const result = await this.doAsync(() => desktop().upgrade.downloadVexFile(vexVersion))
    if (result?.errCode === 0) await this.#restart()
  }

  /** Installs the newer parts of the selected device's firmware; the progress reaches 1 only when all went well. */
  upgradeDevTotal = async (): Promise<void> => {
    const device = storeRegistry.deviceStore.currentDev
    if (!device) return
    await this.checkFwVersion(true)
    const { fwVersion } = this
    if (!fwVersion) {
      storeRegistry.toastStore.setInfo(res.text.未查找到该固件())
      store.setState.devUpgradeOpen(false)
      this.stopCountDwon()
      return
    }
    // The device comes and goes while its boot loader runs.
    HIDAttachSwich(false)
    this.upgradeProgressDev = 0
    try {
      const images = await this.doAsync(() => desktop().upgrade.downloadOledUpgradeFile(fwVersion))
      const isDone = images && (await this.#install(device, fwVersion, images))
      if (isDone) this.upgradeProgressDev = 1
      else if (!storeRegistry.toastStore.isError) showError(res.text.升级失败请插拔键盘和屏幕重试())
    } finally {
      HIDAttachSwich(true)
    }
  }

  startCountDwon = (): void => {
    this.stopCountDwon()
    this.count = COUNTDOWN
    this.#countdown = setInterval(() => {
      if (this.count <= 0) this.stopCountDwon()
      this.count -= 1
    }, 1000)
  }

  stopCountDwon = (): void => clearInterval(this.#countdown)

  /** What a server offers: perhaps no version. Nothing at all when it gave no answer, which the user has been told. */
  async #askVersion<Version>(
    question: () => Promise<ServiceResult<Version>>,
  ): Promise<{ version?: Version } | undefined> {
    const result = await this.doAsync(question)
    return result?.errCode === 0 || isUnknown(result) ? { version: result?.data } : undefined
  }

  /** Stops at the first part that fails: the ones behind it may need it, and are offered again. */
  async #install(device: DeviceObject, version: FwVersionReply, images: FirmwareSet): Promise<boolean> {
    const files = { main: images.fw, oled: images.fwOled, mled: images.fwMled }
    const steps = firmwareParts(version).flatMap(({ part }) => {
      const file = this.oldFirmware.includes(part) ? files[part] : undefined
      const install = installerOf(device, part)
      return file?.length && install ? { part, install: (progress: Progress) => install(file, progress) } : []
    })
    for (const [step, { part, install }] of steps.entries()) {
      const progress: Progress = (fraction) => {
        // Only the whole upgrade's success shows as 1.
        this.upgradeProgressDev = Math.min(0.99, (step + fraction) / steps.length)
      }
      if (!(await this.doQuietly(() => install(progress)))) return false
      this.oldFirmware = this.oldFirmware.filter((other) => other !== part)
      // Until the device is met anew, a refresh would offer the same firmware again.
      if (part === 'main') device.deviceType.version = device.deviceType.severVersion
      // The device switches detection on when it is done.
      HIDAttachSwich(false)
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
