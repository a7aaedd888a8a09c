import type { DeviceTypeRecord } from '../../../contract/device.ts'
import type { WQDev } from '../../../contract/driver.ts'
import { type Connection, isSameConnection } from '../../sdk/DriverIO/usb/connection.ts'
import { detectSubject, devInfoSubject, devlistList } from '../../sdk/DriverIO/usb/DetectSupportDevice.ts'
import { sleep } from '../../utils/timeFunc.ts'
import { storeRegistry } from '../registry.ts'
import type { ToastStore } from './toastStore.ts'

const POLL_TIME = 1000
/** The notice stays this long after the device woke, so that it can be read. */
const NOTICE_TIME = 1000

export const isWireless = (device?: DeviceTypeRecord): boolean => !!device && (device.is24 || !!device.isblue)

/** The connections of a list entry that are awake; a receiver's mouse half goes before its keyboard half. */
function awakeConnections({ dev, danglecommondev: receiver }: WQDev): Connection[] {
  const awake: Connection[] = []
  if (receiver?.mouse?.status?.isOnline) awake.push({ id: -receiver.mouseId, devAddr: receiver.path })
  if (receiver?.keyboard?.status?.isOnline) awake.push({ id: -receiver.keyboardId, devAddr: receiver.path })
  if (dev?.isonline) awake.push({ id: dev.id, devAddr: dev.path })
  return awake
}

/** Keeps which wireless devices sleep, tells the user when the selected one does, and goes over to an awake one. */
export function followSleep(toastStore: ToastStore): void {
  let poll: ReturnType<typeof setInterval> | undefined
  const selected = () => storeRegistry.deviceStore.currentDev?.deviceType

  function mark(deviceType: DeviceTypeRecord, status: boolean): void {
    const others = toastStore.sleepDevArr.filter((entry) => !isSameConnection(entry.deviceType, deviceType))
    toastStore.sleepDevArr = [...others, { deviceType, status }]
  }

  async function switchToAwakeDevice(): Promise<void> {
    const { deviceStore } = storeRegistry
    const awake = devlistList
      .flatMap(awakeConnections)
      .map((connection) => deviceStore.deviceArr.find(({ deviceType }) => isSameConnection(deviceType, connection)))
      .find(Boolean)
    const current = selected()
    if (!awake || !current) return
    if (toastStore.isAsleep(current) && awake !== deviceStore.currentDev && toastStore.devSleepTipsShow) {
      clearInterval(poll)
      await sleep(NOTICE_TIME)
      toastStore.devSleepTipsShow = false
      // Devices may have come, gone or woken meanwhile.
      if (selected() === current && toastStore.isAsleep(current)) {
        deviceStore.setCurrentSelectIndex(deviceStore.deviceArr.indexOf(awake))
      }
    }
    if (isWireless(selected())) toastStore.devSleepTipsShow = true
  }

  detectSubject.subscribe(({ type, deviceType }) => {
    if (type !== '设备插入') {
      toastStore.sleepDevArr = toastStore.sleepDevArr.filter((entry) => !isSameConnection(entry.deviceType, deviceType))
    } else if (toastStore.isAsleep(deviceType)) mark(deviceType, false)
  })

  devInfoSubject.subscribe(async ({ type, deviceType }) => {
    const asleep = type === '设备睡眠'
    const woke = !asleep && toastStore.isAsleep(deviceType)
    mark(deviceType, asleep)
    if (asleep) {
      toastStore.devSleepTipsShow = true
      clearInterval(poll)
      if (isWireless(selected())) poll = setInterval(switchToAwakeDevice, POLL_TIME)
      return
    }
    const { deviceStore } = storeRegistry
    if (woke) deviceStore.lookAgain(deviceStore.deviceArr.filter((one) => isSameConnection(one.deviceType, deviceType)))
    const current = selected()
    if (!current || !isSameConnection(current, deviceType)) return
    clearInterval(poll)
    // A device that was selected while it slept was not read yet.
    if (woke && !deviceStore.currentConfig.name) deviceStore.refresh()
    await sleep(NOTICE_TIME)
    // It may have fallen asleep meanwhile, or given way to another device that sleeps.
    const shown = selected()
    if (!shown || !toastStore.isAsleep(shown)) toastStore.devSleepTipsShow = false
  })
}
