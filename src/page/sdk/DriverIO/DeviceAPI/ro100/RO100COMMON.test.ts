import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { type Devices, openDevices } from '../../../../../../test/support/devices.ts'
import type { LNHelp, RO100COMMON } from './RO100COMMON.ts'

vi.mock('../../../../utils/timeFunc.ts', () => import('../../../../../../test/support/quickTime.ts'))

const MODEL = 'ro100_k98_0551'
const OTHER = 'qv200_k104_0534'

/** 32,896 bytes that are not sent, then 100 that name the version. */
const image = new Uint8Array(0x8080 + 100).fill(7, 0x8080)

let devices: Devices
beforeAll(async () => {
  devices = await openDevices()
})
afterAll(() => devices.close())

const version = (name: string) => devices.control.memory(name, 'version/keyboard')

test('is upgraded through its own boot loader, with another line in its boot loader beside it', async () => {
  await devices.control.plug(OTHER, { inBootLoader: true })
  const { name, device } = await devices.plug<RO100COMMON>(MODEL)
  const progress: number[] = []
  expect(await device.upgrade(image.subarray(0, 0x8080), () => {})).toBe(false)
  expect(await devices.written(name, 0x7f)).toEqual([])

  expect(await device.upgrade(image, (done) => progress.push(done))).toBe(true)
  expect(progress).toEqual([0, 0.5, 1])
  const sent = await devices.control.written(name)
  expect(sent.map(([id]) => id)).toEqual([0x7f, 1, 2, 7, 7, 0x83, 0x7f])
  expect(sent[4]).toEqual([...Array(36).fill(7), ...Array(28).fill(0xff)])
  expect(await version(name)).toEqual([7, 7])
  device.dispose()
  await devices.control.unplug(name)
  await devices.control.unplug(OTHER)
})

test('an upgrade that loses a packet ends there, and can be made up for in the boot loader', async () => {
  const { name, device } = await devices.plug<LNHelp>(MODEL, { inBootLoader: true })
  expect(await device.getFirmwareVersion()).toBe(0)
  await devices.control.fault(name, 'refuse', { command: 7, after: 1 })
  const progress: number[] = []
  expect(await device.upgrade(image, (done) => progress.push(done))).toBe(false)
  expect(progress).toEqual([0])
  expect(await devices.written(name, 0x83, 0x7f)).toEqual([])
  expect(await device.upgrade(image, () => {})).toBe(true)
  device.dispose()
})
