import { deviceTypeOf } from '../../../../catalogue/supportDev.ts'
import { findId } from '../../../res/findId.ts'
import { res } from '../../../res/index.ts'
import type { DeviceObject } from '../../../sdk/DriverIO/DeviceAPI/DeviceInterface.ts'
import { findSupportDevice, HIDAttachSwitch, removeUSBDetect } from '../../../sdk/DriverIO/usb/DetectSupportDevice.ts'
import { MagnetismLocalService } from '../../../store/magnetismLocalService.ts'
import { storeRegistry } from '../../../store/registry.ts'
import { sleep } from '../../../utils/timeFunc.ts'
import { askInPopUp } from '../../utils/askInPopUp.tsx'

const RESTART_TIME = 1500

/** Installs the newest firmware, and then makes the page meet the device anew. True when all of it went well. */
export async function upgradeDevice(device: DeviceObject): Promise<boolean> {
  const model = device.deviceType
  const { helpStore, upgradeStore } = storeRegistry
  helpStore.rememberModel(model)
  let hasBegun = false
  // The device comes and goes while its boot loader runs.
  HIDAttachSwitch(false)
  const wentWell = await upgradeStore.upgradeDevTotal(() => {
    hasBegun = true
    // New firmware begins with its defaults.
    for (const profile of [0, 4]) MagnetismLocalService.setMagnetismModes([], findId(model), profile)
  })

  const goOn = () => {
    if (hasBegun) removeUSBDetect(model.id, String(model.devAddr))
    HIDAttachSwitch(true)
    findSupportDevice()
    helpStore.forgetWholeModel()
    return upgradeStore.selectWhenBack(device, wentWell)
  }
  if (hasBegun) await sleep(RESTART_TIME)
  if (hasBegun && deviceTypeOf(model.id)?.otherSetting?.magnetism) {
    const text = res.text.为保证键盘的有效使用升级完成之后请先校准键盘()
    askInPopUp({ title: res.text.提示(), text, act: goOn, isNotice: true })
  } else await goOn()
  return wentWell
}
