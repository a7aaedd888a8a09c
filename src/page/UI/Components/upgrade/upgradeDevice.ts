import { deviceTypeOf } from '../../../../catalogue/supportDev.ts'
import { findId } from '../../../res/findId.ts'
import { res } from '../../../res/index.ts'
import type { DeviceObject } from '../../../sdk/DriverIO/DeviceAPI/DeviceInterface.ts'
import { findSupportDevice, HIDAttachSwich, removeUSBDetect } from '../../../sdk/DriverIO/usb/DetectSupportDevice.ts'
import { MagnetismLocalService } from '../../../store/magnetismLocalService.ts'
import { storeRegistry } from '../../../store/registry.ts'
import { isInBootLoader, UPGRADED_MODEL } from '../../../store/upgrade/helpStore.ts'
import { sleep } from '../../../unitys/timeFunc.ts'
import { askInPopUp } from '../../utils/askInPopUp.tsx'

const RESTART_TIME = 1500

/** Installs the newest firmware, and then makes the page meet the device anew. True when all of it went well. */
export async function upgradeDevice(device: DeviceObject): Promise<boolean> {
  const model = device.deviceType
  // A model that the user only guessed must not narrow the next choice.
  if (!isInBootLoader(model)) localStorage.setItem(UPGRADED_MODEL, String(model.id))
  let isFlashed = false
  // The device comes and goes while its boot loader runs.
  HIDAttachSwich(false)
  try {
    return await storeRegistry.upgradeStore.upgradeDevTotal(() => {
      isFlashed = true
      // New firmware begins with its defaults.
      for (const profile of [0, 4]) MagnetismLocalService.setMagnetismsModes([], findId(model), profile)
    })
  } finally {
    if (isFlashed) await meetAnew(device)
    else await resumeDetection(device)
  }
}

/** Also announces what came and went meanwhile, which may be the device itself, as its boot loader. */
function resumeDetection(device: DeviceObject): Promise<void> {
  HIDAttachSwich(true)
  findSupportDevice()
  return storeRegistry.upgradeStore.selectWhenBack(device)
}

async function meetAnew(device: DeviceObject): Promise<void> {
  const { id, devAddr } = device.deviceType
  await sleep(RESTART_TIME)
  const act = () => {
    removeUSBDetect(id, String(devAddr))
    return resumeDetection(device)
  }
  if (!deviceTypeOf(id)?.otherSetting?.magnetism) return act()
  askInPopUp({
    title: res.text.提示(),
    text: res.text.为保证键盘的有效使用升级完成之后请先校准键盘(),
    act,
    isNotice: true,
  })
}
