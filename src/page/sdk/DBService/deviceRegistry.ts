import { Subject } from 'rxjs'
import { MusicLightConfig } from '../../../catalogue/lightLayout/lintaverLayout.ts'
import type { DeviceTypeRecord, Layout } from '../../../contract/device.ts'
import { LightType } from '../../../contract/driver.ts'
import { desktop, startInfo } from '../../desktop.ts'
import { sleep } from '../../utils/timeFunc.ts'
import type { DeviceObject } from '../DriverIO/DeviceAPI/DeviceInterface.ts'
import { CreateDeviceByDeviceType } from '../DriverIO/DeviceAPI/factory.ts'
import { connectionOf } from '../DriverIO/usb/connection.ts'
import { type DetectEvent, detectSubject, receiverHalf } from '../DriverIO/usb/DetectSupportDevice.ts'
import { GA } from '../GA.ts'

interface Registered {
  device: DeviceObject
  /** What detection called it: a device in its boot loader takes the name of another model later. */
  connection: string
  /** Firmware versions of a keyboard's further controllers. */
  oled?: string
  mled?: string
}

const NEVER_REGISTERED = 1304
/** The first firmware version that follows music, where a company's keyboards do. */
const MUSIC_VERSION = 1000
const VERSION_TRIES = 4
const VERSION_PAUSE = 1000

let devices: Registered[] = []
/** The connections that detection has announced and not taken back. */
const present = new Set<string>()

/** Tells that a device object was added, replaced or removed. */
export const deviceListChangeSubject = new Subject<DetectEvent>()

export const getDeviceInstanceArr = (): DeviceObject[] => devices.map(({ device }) => device)

export const getControllerVersions = (device: DeviceObject): Pick<Registered, 'oled' | 'mled'> =>
  devices.find((entry) => entry.device === device) ?? {}

/** Every model of this build. */
export async function getCurrentCompanyDevList(): Promise<DeviceTypeRecord[]> {
  const rows = await desktop().database.getDeviceTypes({ company: startInfo().kCompany })
  return rows.filter(({ displayName }) => displayName !== 'help')
}

const positionOf = (connection: string): number => devices.findLastIndex((entry) => entry.connection === connection)

detectSubject.subscribe((event) => {
  const handled = event.type === '设备插入' ? plug(event.deviceType) : unplug(event.deviceType)
  handled.catch((error) => console.error('device registry: ', error))
})

async function plug(deviceType: DeviceTypeRecord): Promise<void> {
  const connection = connectionOf(deviceType)
  present.add(connection)
  const device = await CreateDeviceByDeviceType(deviceType)
  if (!device) return
  const { id, devAddr } = device.deviceType
  await desktop().deviceService.setLightType(String(devAddr), LightType.OTHER, 0, receiverHalf(id))
  if (!present.has(connection) || id === NEVER_REGISTERED) return device.dispose()

  const replaced = positionOf(connection)
  devices[replaced]?.device.dispose()
  const entry: Registered = { device, connection }
  devices = [...devices.filter((_, position) => position !== replaced), entry]
  try {
    await readVersions(entry)
  } catch (error) {
    console.warn('versions: ', error)
  }
  if (!present.has(connection)) return
  GA.gaDevice(device.deviceType)
  desktop()
    .account.addUserDevice(deviceType)
    .catch((error) => console.warn('user device: ', error))
  deviceListChangeSubject.next({ type: '设备插入', deviceType })
}

async function unplug(deviceType: DeviceTypeRecord): Promise<void> {
  const connection = connectionOf(deviceType)
  present.delete(connection)
  const position = positionOf(connection)
  const entry = devices[position]
  if (!entry) return
  entry.device.dispose()
  devices = devices.toSpliced(position, 1)
  deviceListChangeSubject.next({ type: '设备拔出', deviceType })
}

function withMusic(layout?: Layout): Layout | undefined {
  const types = layout?.light.types
  if (!types || types.some(({ type }) => type === MusicLightConfig.type)) return layout
  return { ...layout, light: { ...layout.light, types: [...types, MusicLightConfig] } }
}

/** A device that has just started, or woken, may not answer at first. A boot loader never does. */
async function firmwareVersion(device: DeviceObject): Promise<number | undefined> {
  const tries = device.deviceType.displayName === 'help' ? 1 : VERSION_TRIES
  for (let asked = 1; asked < tries; asked++) {
    const version = await device.getFirmwareVersion()
    if (version) return version
    await sleep(VERSION_PAUSE)
  }
  return device.getFirmwareVersion()
}

async function readVersions(entry: Registered): Promise<void> {
  const { device } = entry
  const { deviceType } = device
  const version = await firmwareVersion(device)
  if (device.type === 'keyboard') {
    const { LED, magnetism } = deviceType.otherSetting ?? {}
    if (LED) entry.oled = (await device.getOLEDversion())?.toString()
    if (magnetism) entry.mled = (await device.getMLEDversion())?.toString()
  }
  if (!version) return
  deviceType.version = String(version)
  if (version >= MUSIC_VERSION && startInfo().MusicKey) deviceType.layout = withMusic(deviceType.layout)
  await desktop().database.saveDeviceType(deviceType)
}
