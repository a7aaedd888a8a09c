import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { type Devices, openDevices } from '../../../../../test/support/devices.ts'
import { defaultMatrix, 键鼠坐标 } from '../../../../catalogue/boards/deviceBoard.ts'
import { deviceTypesFor, driverOf } from '../../../../catalogue/supportDev.ts'
import type { DeviceTypeRecord } from '../../../../contract/device.ts'
import type { LightSetting } from '../../../../contract/profile.ts'
import { keyAddresses, positionOf } from './codec/keyMatrix.ts'
import type { KeyboardDevice } from './DeviceInterface.ts'

vi.mock('../../../unitys/timeFunc.ts', () => import('../../../../../test/support/quickTime.ts'))

let devices: Devices
beforeAll(async () => {
  devices = await openDevices()
})
afterAll(() => devices.close())

const keyboards = deviceTypesFor('win32', 'lintaver').filter(
  ({ id, name, type, company }) => id > 0 && type === 'keyboard' && company === 'lintaver' && driverOf(name),
)

/** One keyboard for each way of being driven and each value of `trait`. */
const oneOfEach = (trait: (row: DeviceTypeRecord) => unknown) => [
  ...new Map(keyboards.map((row) => [JSON.stringify([driverOf(row.name), trait(row)]), row])).values(),
]

/** The keys that the page lets its user change. */
function keysOf({ name }: DeviceTypeRecord) {
  const wired = keyAddresses(defaultMatrix(name))
  return 键鼠坐标
    .get(name)
    .layout.map(({ value, index, knob }) => ({ original: value, index, knob }))
    .filter((key) => positionOf(wired, key) !== undefined)
}

const lastPosition = ({ name }: DeviceTypeRecord) => defaultMatrix(name).findLastIndex(Boolean) >> 2
const named = (keys: { original: number; index?: number }[] = []) =>
  new Set(keys.map(({ original, index = 0 }) => `${original} ${index}`))

test.each(oneOfEach(lastPosition))('every key of $name can be reassigned and lit', async (row) => {
  const { name, device } = await devices.plug<KeyboardDevice>(row.id)
  const keys = keysOf(row)
  const disabled = keys.map(({ original, index }) => ({ type: 'forbidden' as const, original, index }))
  expect(await device.setKeyConfig(disabled)).toBe(true)
  expect(named(await device.getKeyConfig(0, true))).toEqual(named(keys))

  if (row.layout?.light.types.some(({ type }) => type === 'LightUserPicture')) {
    const lights = keys.filter(({ knob }) => !knob)
    await device.setLightPic(lights.map(({ original, index }) => ({ hid: original, index, rgb: 0xff0000 })))
    const lit = (await device.getLightPic())?.filter(({ rgb }) => rgb)
    expect(named(lit?.map(({ hid, index }) => ({ original: hid, index })))).toEqual(named(lights))
  }
  device.dispose()
  await devices.control.unplug(name)
})

test.each(oneOfEach(({ layout }) => layout))('$name takes every effect of its menu', async (row) => {
  const { name, device } = await devices.plug<KeyboardDevice>(row.id)
  const menu = row.layout?.light.types ?? []
  const held = []
  for (const { type, options, maxValue, maxSpeed } of menu) {
    const setting = { type, option: options?.[0], value: maxValue, speed: maxSpeed, rgb: 0x123456 }
    await device.setLightSetting(setting as LightSetting)
    held.push((await device.getLightSetting())?.type)
  }
  expect(held).toEqual(menu.map(({ type }) => type))
  device.dispose()
  await devices.control.unplug(name)
})
