import { driverOf } from '../../../../catalogue/supportDev.ts'
import type { DeviceTypeRecord } from '../../../../contract/device.ts'
import { desktop, startInfo } from '../../../desktop.ts'
import { sleep } from '../../../utils/timeFunc.ts'
import { Common } from './Common.ts'
import type { DeviceObject } from './DeviceInterface.ts'
import { modelDevice } from './modelDevice.ts'
import { QuorCommon, QuorHelp } from './quor/QuorCommon.ts'
import { LNHelp } from './ro100/RO100COMMON.ts'
import { MarlHelp } from './sonix/Marl.ts'

const OLDER_VID = 0x0461
/** Milliseconds that a device needs after it was plugged in. */
export const SETTLING = 1700

/** Devices that are known by their name alone: generic keyboards, and keyboards in their boot loader. */
const generic = new Map<string, new (deviceType: DeviceTypeRecord) => DeviceObject>([
  ['common', Common],
  ['QuorCommon', QuorCommon],
  ['help', MarlHelp],
  ['helpQuor', QuorHelp],
  ['helpLN', LNHelp],
])

function genericDevice(deviceType: DeviceTypeRecord): DeviceObject | undefined {
  const Device = generic.get(deviceType.name)
  if (!Device) console.warn('单台设备未处理', deviceType.name)
  return Device && new Device(deviceType)
}

/** True for USB ids that stand for one model, or for a boot loader. */
async function isGeneric({ vid, pid }: DeviceTypeRecord): Promise<boolean> {
  const { database } = desktop()
  const own = await database.getDeviceTypes({ vid, pid })
  const rows = own.length ? own : await database.getDeviceTypes({ vid: OLDER_VID, pid })
  return rows.length === 1 || rows[0]?.displayName === 'help'
}

/** The object that drives a detected device; nothing for a device that no class drives. */
export async function CreateDeviceByDeviceType(detected: DeviceTypeRecord): Promise<DeviceObject | undefined> {
  if (!driverOf(detected.name) && (await isGeneric(detected))) return genericDevice(detected)

  await sleep(SETTLING)
  const { id, vid, devAddr, venderAddr, is24, isblue } = detected
  const [row] = await desktop().database.getDeviceTypes({ id, company: startInfo().kCompany })
  if (!row) {
    console.warn('设备id返回错误', id)
    return undefined
  }
  const deviceType = { ...row, vid, devAddr, venderAddr, is24, isblue, otherSetting: row.otherSetting ?? {} }
  const device = modelDevice(deviceType)
  if (!device) console.warn('未找到对应实现', deviceType.name)
  return device
}
