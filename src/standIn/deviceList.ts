import { type DangleCommon, type Device, DeviceInterfaceType, type WQDev } from '../contract/driver.ts'
import type { SimulatedDevice } from './device.ts'

const bluetooth = { vid: 0x3151, pid: 0x4012 }

/** A receiver with this product id has one device and is listed as that device; all others are listed with two halves. */
const singleReceiver = 0x2422

export const isHalf = ({ state, row }: SimulatedDevice): boolean =>
  state.by === 'receiver' && !state.inBootLoader && row.pid !== singleReceiver

/** Where a device is reached; both halves of a receiver share its path. */
export function pathOf(device: SimulatedDevice): string {
  const { name, by, receiver, inBootLoader } = device.state
  if (isHalf(device)) return `simulated/receiver/${receiver}`
  return `simulated/${name}/${inBootLoader ? 'boot' : by}`
}

/** A boot loader knows what it runs on, but not the model. */
const bootLoader = (device: SimulatedDevice): Device => ({
  devtype: DeviceInterfaceType.QUORBOOT,
  is24: false,
  path: pathOf(device),
  id: 0,
  battery: 0,
  isonline: true,
  vid: device.line.bootLoader.vid,
  pid: device.line.bootLoader.pid,
})

function keyboardOrMouse(device: SimulatedDevice): Device {
  const { by, battery, online } = device.state
  const { vid, pid } = by === 'bluetooth' ? bluetooth : device.row
  return {
    devtype: DeviceInterfaceType.QUORKEYBOARD,
    is24: by === 'receiver',
    path: pathOf(device),
    id: device.row.id,
    battery: by === 'cable' ? 0 : battery,
    isonline: online,
    vid,
    pid,
  }
}

/** A device on a cable has a second interface for what it reports by itself. */
function interfaces(device: SimulatedDevice): WQDev[] {
  if (device.state.inBootLoader) return [{ dev: bootLoader(device) }]
  const dev = keyboardOrMouse(device)
  const events = { ...dev, devtype: DeviceInterfaceType.QUORVENDER, path: `${dev.path}/events` }
  return device.state.by === 'cable' ? [{ dev }, { dev: events }] : [{ dev }]
}

function receiver(path: string, halves: SimulatedDevice[]): DangleCommon {
  const status = (half?: SimulatedDevice) =>
    half ? { status: { battery: half.state.battery, isOnline: half.state.online } } : { empty: {} }
  const keyboard = halves.find(({ row }) => row.type === 'keyboard')
  const mouse = halves.find(({ row }) => row.type === 'mouse')
  return {
    keyboard: status(keyboard),
    mouse: status(mouse),
    path,
    // The id of a half travels without its minus sign.
    keyboardId: -(keyboard?.row.id ?? 0),
    mouseId: -(mouse?.row.id ?? 0),
    vid: halves[0]?.row.vid ?? 0,
    pid: halves[0]?.row.pid ?? 0,
  }
}

/** The device list as the service streams it. */
export function listed(devices: SimulatedDevice[]): WQDev[] {
  const halves = devices.filter(isHalf)
  return [
    ...devices.filter((device) => !isHalf(device)).flatMap(interfaces),
    ...[...new Set(halves.map(pathOf))].map((path) => ({
      danglecommondev: receiver(
        path,
        halves.filter((half) => pathOf(half) === path),
      ),
    })),
  ]
}
