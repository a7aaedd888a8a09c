import { DangleDevType } from '../../../contract/driver.ts'
import { detectSubject, receiverHalf } from '../../sdk/DriverIO/usb/DetectSupportDevice.ts'
import { type VendorEvent, vendorDelayTime, vendorSubject } from '../../sdk/DriverIO/usb/vendorEvents.ts'
import { storeRegistry } from '../registry.ts'
import type { ToastStore } from './toastStore.ts'

/** A device that never says that it is done holds the page no longer than this. */
export const ACTIVITY_LIMIT = 5000

/** Whether a vendor event may come from the selected device. A mouse on a cable may speak as a keyboard, too. */
export function isFromSelectedDevice({ devType }: VendorEvent): boolean {
  const device = storeRegistry.deviceStore.currentDev
  if (devType === 'mouse') return device?.type === 'mouse'
  return receiverHalf(device?.deviceType.id ?? 0) !== DangleDevType.MOUSE
}

/** Holds the page busy while the selected device does something by itself. */
export function followActivity(toastStore: ToastStore): void {
  const sender = 'vendor'
  let timer: ReturnType<typeof setTimeout> | undefined

  // A device that is gone never says that it is done.
  detectSubject.subscribe(({ type }) => type === '设备拔出' && toastStore.setState('idle', sender))
  vendorSubject.subscribe((event) => {
    if ((event.type !== '开始' && event.type !== '停止') || !isFromSelectedDevice(event)) return
    if (event.type === '开始' && !toastStore.senders.includes(sender)) toastStore.setState('busy', sender)
    clearTimeout(timer)
    timer = setTimeout(
      () => toastStore.setState('idle', sender),
      event.type === '开始' ? ACTIVITY_LIMIT : vendorDelayTime,
    )
  })
}
