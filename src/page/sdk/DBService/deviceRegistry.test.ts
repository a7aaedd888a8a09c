import { beforeEach, expect, it, vi } from 'vitest'
import type { DesktopConnection } from '../../../contract/desktop.ts'
import type { DeviceTypeRecord } from '../../../contract/device.ts'
import { connectDesktop } from '../../desktop.ts'
import type { DeviceObject } from '../DriverIO/DeviceAPI/DeviceInterface.ts'
import { detectSubject } from '../DriverIO/usb/DetectSupportDevice.ts'
import { deviceListChangeSubject, getDeviceInstanceArr } from './deviceRegistry.ts'

const create = vi.hoisted(() => vi.fn())
vi.mock('../DriverIO/DeviceAPI/factory.ts', () => ({ CreateDeviceByDeviceType: create }))

const nothing = async () => {}
connectDesktop({
  start: { kAppVersion: '1.0.0', MusicKey: true },
  desktop: {
    account: { addUserDevice: nothing },
    database: { saveDeviceType: nothing },
    deviceService: { setLightType: nothing },
    services: { track: nothing },
  },
} as unknown as DesktopConnection)
vi.stubGlobal('localStorage', { getItem: () => '3', setItem: () => {} })

const changes = vi.fn()
deviceListChangeSubject.subscribe(changes)
const dispose = vi.fn()
const typeOf = (id: number, devAddr = 'path'): DeviceTypeRecord =>
  ({ id, devAddr, layout: { light: { types: [] } } }) as unknown as DeviceTypeRecord
const object = (deviceType: DeviceTypeRecord, version = 1): DeviceObject =>
  ({ type: 'mouse', deviceType, dispose, getFirmwareVersion: async () => version }) as unknown as DeviceObject

const settled = () => new Promise((resolve) => setTimeout(resolve))
async function plug(...ids: number[]) {
  for (const id of ids) {
    detectSubject.next({ type: '设备插入', deviceType: typeOf(id) })
    await settled()
  }
}
const unplug = (id: number) => detectSubject.next({ type: '设备拔出', deviceType: typeOf(id) })
const ids = () => getDeviceInstanceArr().map(({ deviceType }) => deviceType.id)

beforeEach(() => {
  for (const id of ids()) unplug(id)
  create.mockImplementation(async (deviceType) => object(deviceType))
  vi.clearAllMocks()
})

it('replaces a device that is plugged in again, and keeps both halves of a receiver', async () => {
  await plug(-1, -2, -1)
  expect(ids()).toEqual([-2, -1])
  expect(dispose).toHaveBeenCalledOnce()
})

it('forgets a device that was gone before its object was made', async () => {
  let finish = (_: DeviceObject) => {}
  create.mockReturnValue(new Promise<DeviceObject>((resolve) => (finish = resolve)))
  await plug(1)
  unplug(1)
  finish(object(typeOf(1)))
  await settled()
  expect(ids()).toEqual([])
  expect(dispose).toHaveBeenCalledOnce()
  expect(changes).not.toHaveBeenCalled()
})

it('finds a device that took the name of another model in its boot loader', async () => {
  await plug(998)
  const device = getDeviceInstanceArr()[0]
  if (device) device.deviceType = typeOf(1400)
  unplug(998)
  expect(ids()).toEqual([])
})

it.each([
  [999, []],
  [1000, ['LightMusicFollow']],
])('offers the music effect from firmware 1000 on: %i', async (version, effects) => {
  create.mockImplementation(async (deviceType) => object(deviceType, version))
  await plug(1)
  expect(getDeviceInstanceArr()[0]?.deviceType.layout?.light.types.map(({ type }) => type)).toEqual(effects)
})
