import { Subject } from 'rxjs'
import { type DeviceTypeRecord, SONIX_VID } from '../../../../contract/device.ts'
import { DangleDevType, type Device, DeviceInterfaceType, type WQDev } from '../../../../contract/driver.ts'
import { desktop, onDesktop, startInfo } from '../../../desktop.ts'
import { sleep } from '../../../utils/timeFunc.ts'
import { takeVendorReport } from './vendorEvents.ts'

export interface DetectEvent {
  type: '设备插入' | '设备拔出'
  deviceType: DeviceTypeRecord
}

interface DevInfoEvent {
  type: '设备唤醒' | '设备睡眠'
  battery: number
  batteryState: 0
  deviceType: DeviceTypeRecord
}

/** A device on the service's list. A half of a 2.4 GHz receiver is one too, under its catalogue id. */
interface ListedDevice extends Device {
  half: DangleDevType
}

interface DeviceInUse {
  listed: ListedDevice
  deviceType: DeviceTypeRecord
}

export const detectSubject = new Subject<DetectEvent>()
export const devInfoSubject = new Subject<DevInfoEvent>()

/** The service's last list. It follows the service also while the attach switch is off. */
export let devlistList: WQDev[] = []
/** The same list as it stood at the last comparison, receivers taken apart. */
let devArr: ListedDevice[] = []

let inUse: DeviceInUse[] = []
let attach = true
let catalogue: DeviceTypeRecord[] = []
/** Broken streams since the service last sent its list. */
let failures = 0
let stopListening = () => {}

const MAX_FAILURES = 10

/** Opens the device-list and vendor streams, and opens them again whenever they fail. */
export async function initUSBDetect(): Promise<void> {
  catalogue = await desktop().database.getDeviceTypes({ company: startInfo().kCompany })
  stopListening()
  const listeners = [
    onDesktop('deviceList', (list) => {
      failures = 0
      devlistList = list
      findSupportDevice()
    }),
    onDesktop('vendor', (report) => {
      const magnetic = inUse.some(({ deviceType }) => deviceType.otherSetting?.magnetism)
      takeVendorReport(report, magnetic)
    }),
    onDesktop('watchFailed', restart),
  ]
  stopListening = () => {
    for (const stop of listeners) stop()
  }
  await desktop().deviceService.watch()
}

async function restart(reason: string): Promise<void> {
  console.warn('err: ', reason)
  failures += 1
  if (failures > MAX_FAILURES) return location.reload()
  await sleep(500)
  await initUSBDetect().catch((error) => console.error('err: ', error))
}

/** While off, devices come and go without events: an upgrade restarts them into their boot loader and back. */
export function HIDAttachSwitch(on: boolean): void {
  attach = on
}

/** Compares the last list with the devices in use and announces the differences. */
export function findSupportDevice(): void {
  if (!attach) return
  devArr = devlistList.flatMap(takeApart)
  for (const listed of devArr) announceState(listed)
  for (const device of inUse) if (!isListed(device.listed)) unplug(device)
  for (const listed of devArr) plug(listed)
}

/** Reports one device as unplugged, so that the next comparison plugs it in anew. */
export function removeUSBDetect(id: number, path: string): void {
  const device = findInUse(id, path)
  if (device) unplug(device)
}

/** The half of a receiver that a catalogue id stands for at this moment. */
export function receiverHalf(id: number): DangleDevType {
  const halves = devArr.filter((listed) => listed.half && listed.id === id).map((listed) => listed.half)
  return halves.includes(DangleDevType.MOUSE) ? DangleDevType.MOUSE : (halves[0] ?? DangleDevType.DANGLEDEVTYPENONE)
}

/** Whether a path was taken at the last comparison: while the attach switch is off, when it went off. */
export const wasListed = (path: string): boolean => devArr.some((listed) => listed.path === path)

/** The devices in their boot loader that are listed now. */
export const bootLoaders = (): Device[] =>
  devlistList.flatMap(({ dev }) => (dev?.devtype === DeviceInterfaceType.QUORBOOT ? [dev] : []))

function takeApart({ dev, danglecommondev: receiver }: WQDev): ListedDevice[] {
  // Interfaces of other types belong to a device that is listed besides.
  const isOwn = dev?.devtype === DeviceInterfaceType.QUORKEYBOARD || dev?.devtype === DeviceInterfaceType.QUORBOOT
  if (dev) return isOwn ? [{ ...dev, half: 0 }] : []
  if (!receiver) return []
  const halves = [
    { half: DangleDevType.KEYBOARD, id: receiver.keyboardId, status: receiver.keyboard?.status },
    { half: DangleDevType.MOUSE, id: receiver.mouseId, status: receiver.mouse?.status },
  ]
  return halves
    .filter(({ id }) => id !== 0)
    .map(({ half, id, status }) => ({
      half,
      id: -id,
      devtype: DeviceInterfaceType.QUORKEYBOARD,
      is24: true,
      path: receiver.path,
      vid: receiver.vid,
      pid: receiver.pid,
      battery: status?.battery ?? 0,
      isonline: status?.isOnline ?? false,
    }))
}

const findInUse = (id: number, path: string): DeviceInUse | undefined =>
  inUse.find(({ deviceType }) => deviceType.id === id && deviceType.devAddr === path)

/** A half stays in use as long as its receiver is listed. */
const isListed = (device: ListedDevice): boolean =>
  devArr.some(({ path, id, half }) => path === device.path && (device.half ? half > 0 : half === 0 && id === device.id))

function announceState(listed: ListedDevice): void {
  const deviceType = findInUse(listed.id, listed.path)?.deviceType
  if (!deviceType || !(deviceType.is24 || deviceType.isblue)) return
  const type = listed.isonline ? '设备唤醒' : '设备睡眠'
  devInfoSubject.next({ type, battery: listed.battery, batteryState: 0, deviceType })
}

function plug(listed: ListedDevice): void {
  const isblue = isBluetooth(listed)
  if ((listed.is24 || isblue) && !listed.isonline) return
  const row = catalogueRow(listed)
  if (!row || findInUse(row.id, listed.path)) return
  const deviceType = { ...row, devAddr: listed.path, is24: listed.is24, isblue }
  inUse = [...inUse, { listed, deviceType }]
  detectSubject.next({ type: '设备插入', deviceType: { ...deviceType } })
  devInfoSubject.next({ type: '设备唤醒', battery: listed.battery, batteryState: 0, deviceType })
}

function unplug(device: DeviceInUse): void {
  inUse = inUse.filter((other) => other !== device)
  detectSubject.next({ type: '设备拔出', deviceType: device.deviceType })
}

const BLUETOOTH_VID = 0x3151
const BLUETOOTH_PIDS = [0x4012, 0x4013, 0x401c, 0x401d, 0x401f, 0x4020, 0x4023, 0x4024]

const isBluetooth = ({ id, vid, pid }: Device): boolean =>
  id >= 0 && vid === BLUETOOTH_VID && BLUETOOTH_PIDS.includes(pid)

function catalogueRow({ devtype, id, vid, pid }: Device): DeviceTypeRecord | undefined {
  if (devtype !== DeviceInterfaceType.QUORBOOT) return catalogue.find((row) => row.id === id)
  const [helpVid, helpPid] = helpRowOf(vid, pid)
  return catalogue.find((row) => row.vid === helpVid && row.pid === helpPid)
}

/** A device in its boot loader no longer knows its model: its USB ids lead to one of the help rows. */
function helpRowOf(vid: number, pid: number): [vid: number, pid: number] {
  if (pid === 0x4001) return [0x0461, 0x4001]
  if (pid === 0x2300) return [0x25a7, 0x2300]
  return vid === 0x3151 ? [0x0461, 0x4001] : [SONIX_VID, 0x7040]
}
