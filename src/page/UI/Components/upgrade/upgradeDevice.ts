import { deviceTypeOf } from '../../../../catalogue/supportDev.ts'
import { desktop } from '../../../desktop.ts'
import { findId } from '../../../res/findId.ts'
import { res } from '../../../res/index.ts'
import type { DeviceObject } from '../../../sdk/DriverIO/DeviceAPI/DeviceInterface.ts'
import {
  devlistList,
  findSupportDevice,
  HIDAttachSwitch,
  removeUSBDetect,
} from '../../../sdk/DriverIO/usb/DetectSupportDevice.ts'
import { showError } from '../../../store/baseStore.ts'
import { MagnetismLocalService } from '../../../store/magnetismLocalService.ts'
import { storeRegistry } from '../../../store/registry.ts'
import { sleep } from '../../../utils/timeFunc.ts'
import { askInPopUp } from '../../utils/askInPopUp.tsx'

const RESTART_TIME = 1500

/** Installs the newest firmware, and then makes the page meet the device anew. True when all of it went well. */
export async function upgradeDevice(device: DeviceObject): Promise<boolean> {
  await desktop().upgrade.setFlashing(true)
  try {
    return await flash(device)
  } finally {
    await desktop().upgrade.setFlashing(false)
  }
}

async function flash(device: DeviceObject): Promise<boolean> {
  const model = device.deviceType
  const { deviceStore, helpStore, upgradeStore } = storeRegistry
  helpStore.rememberModel(model)
  const others = devlistList.flatMap(({ dev }) => (dev && dev.path !== model.devAddr ? dev.path : []))
  let hasBegun = false
  // Colours would count as firmware.
  const release = await deviceStore.silence()
  // The device comes and goes while its boot loader runs.
  HIDAttachSwitch(false)
  const isFlashed = await upgradeStore.upgradeDevTotal(() => {
    hasBegun = true
    // New firmware begins with its defaults.
    for (const profile of [0, 4]) MagnetismLocalService.setMagnetismModes([], findId(model), profile)
  })
  if (hasBegun) await sleep(RESTART_TIME)
  const wentWell = isFlashed && (await upgradeStore.startsAgain(model, others))
  const isLost = isFlashed && !wentWell

  const goOn = async () => {
    if (hasBegun) removeUSBDetect(model.id, String(model.devAddr))
    HIDAttachSwitch(true)
    findSupportDevice()
    helpStore.forgetWholeModel()
    const isBack = await upgradeStore.selectWhenBack(device, wentWell)
    await release()
    return isBack
  }
  if (hasBegun && !isLost && deviceTypeOf(model.id)?.otherSetting?.magnetism) {
    const text = res.text.为保证键盘的有效使用升级完成之后请先校准键盘()
    askInPopUp({ title: res.text.提示(), text, act: goOn, isNotice: true })
    return wentWell
  }
  const isBack = await goOn()
  // A keyboard that is upgraded in place never says whether it takes its firmware: only its version does.
  if (!wentWell || !isBack || !upgradeStore.oldFirmware.includes('main')) return wentWell
  showError(res.text.升级失败请插拔键盘和屏幕重试())
  return false
}
