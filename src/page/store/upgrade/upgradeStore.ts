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
import { store } from '../../UI/store.ts'
import { sleep } from '../../unitys/timeFunc.ts'
import { BaseStore, showError } from '../baseStore.ts'
import { storeRegistry } from '../registry.ts'
import { showRefusal } from '../serviceAnswer.ts'
import { type FirmwarePart, firmwareParts, isNewerApp, serviceVersion } from './versions.ts'

/** The answer of a server that knows no version for what was asked. */
const UNKNOWN = 'Record not found'
/** Long enough to read the notice before the application closes. */
const RESTART_TIME = 4000
const COUNTDOWN = 3

const isUnknown = (result: unknown): boolean => (result as ServiceResult | undefined)?.errMsg === UNKNOWN

/** New versions of the application, of the device service and of the selected device's firmware. */
export class UpgradeStore extends BaseStore {
  /** What is offered and newer than what is there. */
  appVersion: AppVersionReply | undefined = undefined
  vexVersion: VexVersionReply | undefined = undefined
  fwVersion: FwVersionReply | undefined = undefined
  devNeedUpgrade = false
  oledNeedUpgrade = false
  mledNeedUpgrade = false
  /** From 0 to 1; 1 also while nothing runs. */
  upgradeProgressApp = 1
  upgradeProgressDev = 1
  /** Seconds until the firmware dialog's button works. */
  count = COUNTDOWN
  #countdown?: ReturnType<typeof setInterval>

  constructor() {
    super()
    this.observeFields()
  }

  override commonHandleErr = showError

  override commonHandleSuccess = (result: unknown): void => {
    if (!isUnknown(result)) showRefusal(result)
  }

  get appNeedUpgrade(): boolean {
    return this.appVersion !== undefined
  }

  get vexNeedUpgrade(): boolean {
    return this.vexVersion !== undefined
  }

  setDevNeedUpgrade = this.setter('devNeedUpgrade')
  setUpgradeProgressApp = this.setter('upgradeProgressApp')
  setUpgradeProgressDev = this.setter('upgradeProgressDev')

  /** Each check tells its result to the user only on request. */
  checkAppVersion = async (show: boolean): Promise<void> => {
    this.appVersion = undefined
    const offered = (await this.ask(() => desktop().upgrade.getAppVersion()))?.data
    if (!offered) return
    const { kAppVersion } = startInfo()
    if (isNewerApp(offered.lowest_version_str, kAppVersion)) {
      if (show) storeRegistry.toastStore.setInfo(res.text.当前驱动版本过低请重新下载安装())
    } else if (isNewerApp(offered.version_str, kAppVersion)) {
      this.appVersion = offered
    }
  }

  checkVexVersion = async (show: boolean): Promise<void> => {
    this.vexVersion = undefined
    const offered = (await this.ask(() => desktop().upgrade.getVexVersion()))?.data
    const isNewer = offered && serviceVersion(offered.vex_driver_version_str) > serviceVersion(startInfo().kSDKVersion)
    if (isNewer) this.vexVersion = offered
    else if (show && !this.appNeedUpgrade) storeRegistry.toastStore.setInfo(res.text.驱动已经是最新版本无需更新())
  }

  checkFwVersion = async (show: boolean): Promise<void> => {
    const { deviceStore, toastStore } = storeRegistry
    const device = deviceStore.currentDev?.deviceType
    if (!device) return
    this.#forgetFirmware()
    const offered = (await this.ask(() => desktop().upgrade.getFwVersion(device.id)))?.data
    if (!offered) {
      const isLost = device.displayName === 'help'
      if (show) toastStore.setInfo(isLost ? res.text.未查找到该固件() : res.text.固件已经是最新版本无需更新())
      return
    }
    if (isNewerApp(offered.lowest_app_version_str, startInfo().kAppVersion)) {
      if (show) toastStore.setErr(res.text.当前驱动版本过低已无法适配最新固件请更新驱动())
      return
    }
    const versions = new Map(firmwareParts(offered).map(({ part, version }) => [part, version]))
    const [main, oled, mled] = [versions.get('main'), versions.get('oled'), versions.get('mled')]
    this.devNeedUpgrade = main !== undefined && Number(deviceStore.currentDevVersion) < main
    this.oledNeedUpgrade = oled !== undefined && Number(deviceStore.currentOledVersion) < oled
    this.mledNeedUpgrade = mled !== undefined && Number(deviceStore.currentMledVersion) !== mled
    if (this.#firmwareNeeded.length > 0) this.fwVersion = offered
    if (main !== undefined) device.severVersion = String(main)
    if (oled !== undefined) deviceStore.severOledVersion = String(oled)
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
      const result = await this.ask(() => desktop().upgrade.downloadAppUpgradeFile(appVersion.file_path))
      if (result?.errCode !== 0) return
    } finally {
      stopListening()
    }
    if (vexVersion) await this.ask(() => desktop().upgrade.downloadVexFile(vexVersion))
    this.upgradeProgressApp = 1
    await this.#restart()
  }

  upgradeVex = async (): Promise<void> => {
    await this.checkVexVersion(true)
    const { vexVersion } = this
    if (!vexVersion) return
    this.upgradeProgressApp = 0
    const result = await this.ask(() => desktop().upgrade.downloadVexFile(vexVersion))
    if (result?.errCode !== 0) return
    this.upgradeProgressApp = 1
    await this.#restart()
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
      const images = await this.ask(() => desktop().upgrade.downloadOledUpgradeFile(fwVersion))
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
      this.count -= 1
      if (this.count <= 0) this.stopCountDwon()
    }, 1000)
  }

  stopCountDwon = (): void => clearInterval(this.#countdown)

  get #firmwareNeeded(): FirmwarePart[] {
    const { devNeedUpgrade, oledNeedUpgrade, mledNeedUpgrade } = this
    const needed = { main: devNeedUpgrade, oled: oledNeedUpgrade, mled: mledNeedUpgrade }
    return (['main', 'oled', 'mled'] as const).filter((part) => needed[part])
  }

  #forgetFirmware(): void {
    this.fwVersion = undefined
    this.devNeedUpgrade = false
    this.oledNeedUpgrade = false
    this.mledNeedUpgrade = false
  }

  async #install(device: DeviceObject, version: FwVersionReply, images: FirmwareSet): Promise<boolean> {
    const files = { main: images.fw, oled: images.fwOled, mled: images.fwMled }
    const parts = firmwareParts(version)
      .map(({ part }) => part)
      .filter((part) => this.#firmwareNeeded.includes(part) && files[part]?.length)
    for (const [step, part] of parts.entries()) {
      const progress: Progress = (fraction) => {
        // Only the whole upgrade's success shows as 1.
        this.upgradeProgressDev = Math.min(0.99, (step + fraction) / parts.length)
      }
      const isDone = await this.ask(() => flash(device, part, files[part] ?? new Uint8Array(), progress))
      if (!isDone) return false
      // The device switches detection on when it is done.
      HIDAttachSwich(false)
    }
    if (parts.length > 0) this.#forgetFirmware()
    return parts.length > 0
  }

  async #restart(): Promise<void> {
    storeRegistry.toastStore.setInfo(res.text.驱动升级成功将自动重启())
    await sleep(RESTART_TIME)
    await desktop().window.relaunch()
  }
}

async function flash(device: DeviceObject, part: FirmwarePart, file: Uint8Array, progress: Progress): Promise<boolean> {
  if (part === 'main') return device.upgrade(file, progress)
  if (device.type === 'mouse') return false
  return part === 'oled' ? device.oledUpgrade(file, progress) : device.mledUpgrade(file, progress)
}
