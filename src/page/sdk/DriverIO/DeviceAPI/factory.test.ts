import { expect, test, vi } from 'vitest'
import { deviceTypesFor, driverOf } from '../../../../catalogue/supportDev.ts'
import type { DesktopConnection } from '../../../../contract/desktop.ts'
import type { DeviceTypeRecord } from '../../../../contract/device.ts'
import { connectDesktop } from '../../../desktop.ts'
import { CreateDeviceByDeviceType } from './factory.ts'

const company = 'lintaver'
const rows = deviceTypesFor('linux', company)
const waits: number[] = []
vi.mock('../../../utils/timeFunc.ts', async (original) => ({
  ...(await original<object>()),
  sleep: async (ms: number) => waits.push(ms),
}))

connectDesktop({
  start: { kCompany: company, platform: 'linux' },
  desktop: {
    database: {
      getDeviceTypes: async (by: Partial<DeviceTypeRecord>) =>
        rows.filter((row) => Object.entries(by).every(([key, value]) => row[key as keyof DeviceTypeRecord] === value)),
    },
  },
} as unknown as DesktopConnection)

const create = async (name: string, record = rows.find((row) => row.name === name && row.company === company)) => {
  waits.length = 0
  const device = await CreateDeviceByDeviceType({ ...(record as DeviceTypeRecord), devAddr: 'a', is24: false })
  device?.dispose()
  return device
}

test.each([
  ['help', 'MarlHelp'],
  ['helpQuor', 'QuorHelp'],
  ['helpLN', 'LNHelp'],
])('a keyboard in its boot loader, "%s", gets %s at once', async (name, className) => {
  const device = await create(name)
  expect(device?.constructor.name).toBe(className)
  expect(await device?.getFirmwareVersion()).toBe(0)
  expect(waits).toEqual([])
})

test('a model gets the class of its line with its own keys, once the device has settled', async () => {
  const device = await create('qv200_k104_0534')
  expect(device).toMatchObject({ type: 'keyboard', devPath: 'a', deviceType: { otherSetting: expect.any(Object) } })
  expect(device?.constructor.name).toBe('QV200Common')
  expect(waits).toEqual([1700])
})

test('a model with USB ids of its own gets its class too', async () => {
  const own = { ...(rows.find(({ id }) => id === 2057) as DeviceTypeRecord), id: 0x7fff_ffff, vid: 0xfffe, pid: 1 }
  rows.push(own)
  expect((await create('', own))?.constructor.name).toBe('QV500Common')
})

test('a model that nothing drives, and one of another company, get no object', async () => {
  const undriven = rows.find((row) => row.company === company && row.name.startsWith('quor_'))
  const foreign = rows.find((row) => row.company !== company && driverOf(row.name))
  expect([undriven, foreign]).toEqual([expect.any(Object), expect.any(Object)])
  expect([await create('', undriven), await create('', foreign)]).toEqual([undefined, undefined])
})
