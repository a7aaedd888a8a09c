import type { DeviceTypeRecord } from '../../../../contract/device.ts'
import { findId } from '../../../res/findId.ts'
import { res } from '../../../res/index.ts'
import { findSupportDevice, HIDAttachSwich, removeUSBDetect } from '../../../sdk/DriverIO/usb/DetectSupportDevice.ts'
import { MagnetismLocalService } from '../../../store/magnetismLocalService.ts'
import { storeRegistry } from '../../../store/registry.ts'
import { UPGRADED_MODEL } from '../../../store/upgrade/helpStore.ts'
import { sleep } from '../../../unitys/timeFunc.ts'
import { askInPopUp } from '../../utils/askInPopUp.tsx'

/** Installs the newest firmware, and then makes the page meet the device anew. */
export async function upgradeDevice(device: DeviceTypeRecord): Promise<void> {
  const { upgradeStore } = storeRegistry
  const { id, devAddr, displayName, otherSetting } = device
  // A model that the user only guessed must not narrow the next choice.
  if (id && displayName !== 'help') localStorage.setItem(UPGRADED_MODEL, String(id))
  for (const profile of [0, 4]) MagnetismLocalService.setMagnetismsModes([], findId(device), profile)

  await upgradeStore.upgradeDevTotal()
  HIDAttachSwich(false)
  await sleep(1500)
  const meetAgain = () => {
    removeUSBDetect(id, String(devAddr))
    HIDAttachSwich(true)
    findSupportDevice()
  }
  if (!otherSetting?.magnetism) return meetAgain()
  askInPopUp({
    title: res.text.提示(),
    text: res.text.为保证键盘的有效使用升级完成之后请先校准键盘(),
    act: meetAgain,
    isNotice: true,
  })
}
