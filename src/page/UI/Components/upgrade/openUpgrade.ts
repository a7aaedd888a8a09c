import { res } from '../../../res/index.ts'
import { devlistList } from '../../../sdk/DriverIO/usb/DetectSupportDevice.ts'
import { openViews } from '../../../store/openViews.ts'
import { storeRegistry } from '../../../store/registry.ts'

const RECEIVER = { vid: 0x05ac, pid: 0x024f }

let isChecked = false

/** Looks once for new versions, without a word to the user. */
export async function checkSilently(): Promise<void> {
  if (isChecked) return
  const { deviceStore, upgradeStore } = storeRegistry
  await upgradeStore.checkAppVersion(false)
  await upgradeStore.checkVexVersion(false)
  const isWired = deviceStore.deviceArr.every(({ deviceType }) => !deviceType.is24 && !deviceType.isblue)
  if (isWired) await upgradeStore.checkFwVersion(false)
  isChecked = true
}

/** Offers the newer application or device service, or says that there is none. */
export async function openAppUpgrade(): Promise<void> {
  const { upgradeStore } = storeRegistry
  await upgradeStore.checkAppVersion(true)
  await upgradeStore.checkVexVersion(true)
  if (upgradeStore.appNeedUpgrade || upgradeStore.vexNeedUpgrade) openViews.appUpgradeOpen = true
}

/** Offers the newer firmware of the current device, which must be the only one of its kind and on its cable. */
export async function openDevUpgrade(): Promise<void> {
  const { deviceStore, toastStore, upgradeStore } = storeRegistry
  const device = deviceStore.currentDev?.deviceType
  const hasReceiver = devlistList.some(
    ({ danglecommondev: receiver }) => receiver?.vid === RECEIVER.vid && receiver.pid === RECEIVER.pid,
  )
  if (hasReceiver) return toastStore.setInfo(res.text.存在24G设备请先拔出后再进行升级())
  if (device?.is24 || device?.isblue) return toastStore.setInfo(res.text.固件升级功能只支持在有线模式下进行())
  const hasWirelessTwin = deviceStore.deviceArr.some(
    ({ deviceType }) => deviceType.is24 && deviceType.type === device?.type,
  )
  if (hasWirelessTwin) return toastStore.setInfo(res.text.存在24G设备请先拔出后再进行升级())

  void deviceStore.setKeyMagnetismReport(false)
  isChecked = false
  if ((await upgradeStore.checkFwVersion(true)) && upgradeStore.oldFirmware.length > 0) upgradeStore.openDevUpgrade()
}
