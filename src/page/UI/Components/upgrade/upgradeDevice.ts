import { createElement } from 'react'
import type { DeviceTypeRecord } from '../../../../contract/device.ts'
import { findId } from '../../../res/findId.ts'
import { res } from '../../../res/index.ts'
import { findSupportDevice, HIDAttachSwich, removeUSBDetect } from '../../../sdk/DriverIO/usb/DetectSupportDevice.ts'
import { MagnetismLocalService } from '../../../store/magnetismLocalService.ts'
import { storeRegistry } from '../../../store/registry.ts'
import { sleep } from '../../../unitys/timeFunc.ts'

/** The model whose upgrade was begun: it helps to find it again when the upgrade breaks off. */
export const UPGRADED_MODEL = 'devid'

/** Installs the newest firmware, and then makes the page meet the device anew. */
export async function upgradeDevice(device: DeviceTypeRecord): Promise<void> {
  const { toastStore, upgradeStore } = storeRegistry
  const { id, devAddr, otherSetting } = device
  if (id) localStorage.setItem(UPGRADED_MODEL, String(id))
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
  toastStore.setPopFunState({
    state: true,
    prop: {
      title: res.text.提示(),
      closeClickHandle: meetAgain,
      children: createElement('p', { className: 'notice' }, res.text.为保证键盘的有效使用升级完成之后请先校准键盘()),
    },
  })
}
