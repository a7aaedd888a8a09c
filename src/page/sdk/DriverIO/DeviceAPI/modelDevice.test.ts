import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { type Devices, macro, openDevices } from '../../../../../test/support/devices.ts'
import type { ConfigValue, LightSetting } from '../../../../contract/profile.ts'
import type { KeyboardDevice } from './DeviceInterface.ts'

vi.mock('../../../utils/timeFunc.ts', () => import('../../../../../test/support/quickTime.ts'))

const A = 4
const S = 22
const ENTER = 40

let devices: Devices
beforeAll(async () => {
  devices = await openDevices()
})
afterAll(() => devices.close())

const keys: ConfigValue[] = [
  { type: 'combo', original: A, skey: 'ctrl', key: S, key2: 0 },
  { type: 'forbidden', original: ENTER },
  macro(S, A),
]
const picture = [
  { hid: A, rgb: 0x112233 },
  { hid: ENTER, rgb: 0x445566 },
]

/** One model of each kind within its line, and a light that only this kind has or writes in its own way. */
test.each<[model: string, light: LightSetting]>([
  ['marl_k87_0003', { type: 'LightAlwaysOn', value: 4, rgb: 0xffffff }],
  ['marl_k108f_0008', { type: 'LightMusicFollow', option: 'separate' }],
  ['marl_k98_1127', { type: 'LightLineWave', value: 4, speed: 2, rgb: 0x123456 }],
  ['marl_k84_0016', { type: 'LightRingWaterFall', value: 4, speed: 2, rgb: 0x123456, dazzle: true }],
  ['marl_k84_0025', { type: 'LightSnake', value: 4, speed: 2, rgb: 0x123456, option: 'return', dazzle: false }],
  ['marl_k87_0020', { type: 'LightRoundRipple', value: 4, speed: 2 }],
  ['ro100_k98_0551', { type: 'LightFireWorks', value: 4, speed: 2, rgb: 0x123456, dazzle: false }],
  ['qv500_k84_2006', { type: 'LightUserColor' }],
  ['qv500_k66_2108', { type: 'LightBreath', value: 4, speed: 2, rgb: 0x123456, dazzle: true }],
  ['qv500_k98d_2061', { type: 'LightSnake', value: 4, speed: 2, rgb: 0x123456, option: 'return', dazzle: false }],
  ['qv500_k64_2134_single', { type: 'LightTrain', value: 4, speed: 2, rgb: 0x123456, dazzle: true }],
  ['qv3121_wide_2152', { type: 'LightAlwaysOn', value: 4, rgb: 0xffffff, dazzle: false }],
  ['zu3016v_k61_1199', { type: 'LightBreath', value: 4, speed: 2, rgb: 0x123456, dazzle: true }],
  ['zu3016v_widefull_1195', { type: 'LightUserColor' }],
])('%s keeps its keys, light and picture until it is reset', async (model, light) => {
  const { name, device } = await devices.plug<KeyboardDevice>(model)
  const written = expect.arrayContaining(keys.map((key) => expect.objectContaining(key)))
  expect(await device.getFirmwareVersion()).toBeGreaterThan(0)
  expect(await device.setKeyConfig(structuredClone(keys))).toBe(true)
  expect(await device.getKeyConfig(0, true)).toEqual(written)
  expect(await device.setFnKeyConfig(structuredClone(keys), 0)).toBe(true)
  expect(await device.getFnKeyConfig(0)).toEqual(written)
  expect(await device.setLightSetting(light)).toBe(true)
  expect(await device.getLightSetting()).toMatchObject(light)
  expect(await device.setLightPic(picture)).toBe(true)
  const lit = (await device.getLightPic())?.map(({ hid }) => hid)
  expect(lit).toEqual(expect.arrayContaining([A, ENTER]))
  expect(await device.setReSet()).toBe(true)
  expect(await device.getKeyConfig(0, true)).toEqual([])
  device.dispose()
  await devices.control.unplug(name)
})
