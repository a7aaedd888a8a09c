import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { combo, openStores, type Stores } from '../../../../test/support/stores.ts'
import { MouseKey } from '../../../contract/profile.ts'
import type { DeviceStore } from './deviceStore.ts'

vi.mock('../../utils/timeFunc.ts', () => import('../../../../test/support/quickTime.ts'))

const KEYBOARD = 'qv200_k104_0534'
const MAGNETIC = 'qv500_k68_2057'
const SIDE_LIT = 'qv500_k98d_2061'
const PACKETS = 'marl_k64_0013'
const MOUSE = 'common_mouse'
const [A, B, C, D] = [4, 5, 6, 7]
const ASK = {
  rate: 0x84,
  layer: 0x85,
  light: 0x87,
  sideLight: 0x88,
  levels: 0x8a,
  picture: 0x8c,
  sleep: 0x92,
  sensor: 0x93,
  colours: 0x94,
  preset: 0x9d,
}
const READ_ERROR = '读取设备错误'

let stores: Stores
beforeAll(async () => {
  stores = await openStores([KEYBOARD, MAGNETIC])
})
afterAll(() => stores.close())
beforeEach(() => stores.toastStore.closeErr())

const keysOn = async (layer: number) =>
  (await stores.deviceStore.currentDev?.getKeyConfig(layer, true))?.map(({ original }) => original)

it('edits the layer that was chosen, although the keyboard does not confirm it', async () => {
  const { control, deviceStore } = stores
  await stores.select(KEYBOARD)
  await deviceStore.setKeyConfig(combo(A, B))
  await control.fault(KEYBOARD, 'silence', { command: ASK.layer })
  await deviceStore.setCurrentProfile(1)
  await deviceStore.setKeyConfig(combo(C, D))
  expect([await keysOn(0), await keysOn(1)]).toEqual([[A], [C]])
})

it('shows no profile of a keyboard that keeps its layer to itself, and reads it before the next edit', async () => {
  const { control, deviceStore, toastStore } = stores
  await stores.select(KEYBOARD)
  await deviceStore.setReset()
  await control.fault(KEYBOARD, 'silence', { command: ASK.layer, times: 2 })
  await control.switchProfile(KEYBOARD, 2)
  await expect.poll(() => toastStore.errMsg).toBe(READ_ERROR)
  await expect.poll(() => deviceStore.currentConfig.name).toBe('')
  await deviceStore.setKeyConfig(combo(B, A))
  expect([await keysOn(0), await keysOn(2)]).toEqual([[], [B]])
})

it.each(['rate', 'picture'] as const)('keeps the profile in use when the %s is not answered', async (question) => {
  const { control, deviceStore } = stores
  await stores.select(KEYBOARD)
  await deviceStore.createNewConfigToCurrentAndSave('Mine', '')
  await deviceStore.setLightPic([{ hid: A, rgb: 0xff0000 }])
  await control.fault(KEYBOARD, 'silence', { command: ASK[question] })
  await stores.reselect()
  expect(deviceStore.currentConfig).toMatchObject({ name: 'Mine', reportRate: 500 })
})

it('edits a keyboard of which one layer could not be read', async () => {
  const { control, deviceStore } = stores
  const model = await control.plug(PACKETS)
  await control.fault(model, 'silence', { command: 0x86, after: 1, times: 2 })
  await stores.select(model)
  expect(deviceStore.devConfigList.map(({ value }) => value)).toEqual([[], undefined, []])
  await deviceStore.setKeyConfig(combo(A, B))
  await deviceStore.setCurrentProfile(1)
  await deviceStore.setKeyConfig(combo(C, D))
  expect([await keysOn(0), await keysOn(1)]).toEqual([[A], [C]])
})

it.each(['load', 'edit'])('tells of a layer that could not be read, and asks for it at the next %s', async (how) => {
  const { control, deviceStore, toastStore } = stores
  const slots = [undefined, combo(A, B)]
  await stores.select(MAGNETIC)
  await control.fault(MAGNETIC, 'silence', { command: 0x89, after: 8, times: 2 })
  await stores.reselect()
  expect([deviceStore.devConfigList[1]?.value, toastStore.errMsg]).toEqual([undefined, READ_ERROR])
  await (how === 'load' ? deviceStore.loadCurrentConfig() : deviceStore.setOldMagnetismMode({ original: A }, slots))
  expect(deviceStore.devConfigList[1]?.value).toHaveLength(how === 'load' ? 0 : 1)
})

it('never shows the old keys of a layer whose write broke off, as its rest goes out later', async () => {
  const { control, deviceStore } = stores
  const shown = () => deviceStore.currentConfig.value.map(({ original }) => original).sort()
  await stores.select(PACKETS)
  await deviceStore.setCurrentProfile(0)
  await control.fault(PACKETS, 'refuse', { after: 1, times: 2 })
  expect(await deviceStore.setKeyConfig(combo(B, A))).toBe(false)
  expect(shown()).toEqual([A, B])

  await control.fault(PACKETS, 'refuse', { after: 1, times: 3 })
  await deviceStore.setKeyConfig(combo(C, A))
  expect(deviceStore.currentConfig.localId).toBeUndefined()
  await deviceStore.setKeyConfig(combo(D, A))
  expect([shown(), (await keysOn(0))?.sort()]).toEqual(Array(2).fill([A, B, C, D]))
})

it.each<[keyof typeof ASK, string, number[]?]>([
  ['rate', MOUSE],
  ['light', SIDE_LIT],
  ['light', SIDE_LIT, [0, 4, 0, 0]],
  ['sideLight', SIDE_LIT],
  ['sideLight', SIDE_LIT, [0, 8, 0, 0]],
  ['sleep', SIDE_LIT, [0, 19, 0, 0]],
])('says that the %s of %s is not answered (after the event %j)', async (question, model, event) => {
  const { control, toastStore } = stores
  await stores.select(model)
  expect(toastStore.isError).toBe(false)
  await control.fault(model, 'silence', { command: ASK[question] })
  await (event ? control.vendor(event) : stores.reselect())
  await expect.poll(() => toastStore.isError).toBe(true)
  await stores.untilLoaded()
})

it.each([
  ['levels', MOUSE],
  ['picture', KEYBOARD],
] as const)('makes a new profile without writing the %s that it has not read', async (question, model) => {
  const { control, deviceStore } = stores
  await stores.select(model)
  await control.fault(model, 'silence', { command: ASK[question] })
  await stores.reselect()
  await control.written(model)
  expect(await deviceStore.createNewConfigToCurrentAndSave('New', '')).toBe(true)
  expect(await stores.written(model, ASK[question] - 0x80)).toEqual([])
})

it.each<[keyof typeof ASK, string, (store: DeviceStore) => Promise<boolean>]>([
  ['levels', MOUSE, (store) => store.setDpi(Array(8).fill(800))],
  ['colours', MOUSE, (store) => store.moveDpiToFront(1)],
  ['colours', MOUSE, (store) => store.setDpiColor(Array(8).fill(0))],
  ['sensor', MOUSE, (store) => store.setMouseParam({ angelSnap: 1 })],
  ['sleep', KEYBOARD, (store) => store.setSleepTime({ time_bt: 60, time_24: 0, deepTime_bt: 0, deepTime_24: 0 })],
  ['picture', KEYBOARD, (store) => store.setLightPic([{ hid: B, rgb: 1 }])],
  ['preset', MAGNETIC, (store) => store.setKeyMagnetismMode({ mode: 'gaming', keyboardDisable: false })],
])('writes nothing over the %s that it has not read, but asks again', async (question, model, change) => {
  const { control, deviceStore, toastStore } = stores
  await stores.select(model)
  await control.written(model)
  await control.fault(model, 'silence', { command: ASK[question] })
  await stores.reselect()
  expect(toastStore.isError).toBe(question !== 'picture')
  toastStore.closeErr()
  expect(await change(deviceStore)).toBe(false)
  expect(toastStore.errMsg).toBe(READ_ERROR)
  expect((await control.written(model)).filter(([command = 0]) => command === ASK[question] - 0x80)).toEqual([])
  expect(await change(deviceStore)).toBe(true)
  await control.written(model)
})

it.each([
  ['light', 7],
  ['side light', 8],
])('does not take a profile for applied whose %s is refused', async (_, command) => {
  const { control, deviceStore, toastStore } = stores
  await stores.select(SIDE_LIT)
  await control.fault(SIDE_LIT, 'refuse', { command })
  expect(await deviceStore.createNewConfigToCurrentAndSave('Refused', '')).toBe(false)
  expect([toastStore.errMsg, deviceStore.currentConfig.name]).toEqual([READ_ERROR, 'K98D 2061'])
})

it('leaves each level its colour when the mouse refuses a part of a move', async () => {
  const { control, deviceStore } = stores
  await stores.select(MOUSE)
  await deviceStore.setDpi([400, 500, 600, 700, 800, 900, 1000, 1100])
  await deviceStore.setDpiColor([1, 2, 3, 4, 5, 6, 7, 8])
  const held = async () => [await control.memory(MOUSE, 'dpi/0'), await control.memory(MOUSE, 'dpiColours')]
  const before = await held()
  expect(before).not.toContain(undefined)
  for (const after of [0, 1]) {
    await control.fault(MOUSE, 'refuse', { after })
    await deviceStore.moveDpiToFront(3)
    expect(await held()).toEqual(before)
  }
})

it('edits a mouse on its receiver in whichever profile it is', async () => {
  const { control, deviceStore } = stores
  await control.unplug(MOUSE)
  await expect.poll(() => deviceStore.deviceArr.map(({ type }) => type)).not.toContain('mouse')
  await stores.select(MOUSE, { by: 'receiver' })
  await control.switchProfile(MOUSE, 1)
  await expect.poll(() => deviceStore.currentProfile).toBe(1)
  await stores.untilLoaded()
  await deviceStore.setKeyConfigSimple(combo(MouseKey.Middle, B))
  expect([await keysOn(0), await keysOn(1)]).toEqual([[], [MouseKey.Middle]])
})

it('keeps no switch setting that the keyboard refused', async () => {
  const { control, deviceStore, toastStore } = stores
  await stores.select(MAGNETIC)
  await control.fault(MAGNETIC, 'refuse')
  await deviceStore.setMagnetismMode({ mode: 'normal', option: 'normal', original: A, travel: 12 }, A)
  expect(toastStore.errMsg).toBe(READ_ERROR)
  await stores.reselect()
  expect(deviceStore.devConfigList[0]?.magnetismModes).toEqual([])
})

it.each([0, 1, 2])('tells of a calibration whose report %i is refused, and lets the keyboard type', async (after) => {
  const { control, deviceStore, toastStore } = stores
  await stores.select(MAGNETIC)
  await control.fault(MAGNETIC, 'refuse', { after })
  expect(await deviceStore.startCalibration()).toBe(false)
  expect(toastStore.errMsg).toBe(READ_ERROR)
  const last = (await control.written(MAGNETIC)).slice(-2).map((report) => report.slice(0, 2))
  expect(last).toEqual([
    [0x1c, 0],
    [0x1e, 0],
  ])
})

it('tells of a calibration whose end is refused, and ends it when the keyboard is left', async () => {
  const { control, deviceStore, toastStore } = stores
  await stores.select(MAGNETIC)
  await deviceStore.startCalibration()
  await control.written(MAGNETIC)
  await control.fault(MAGNETIC, 'refuse')
  await deviceStore.setKeyMagnetismCalibrationMaximum(false)
  expect(toastStore.errMsg).toBe(READ_ERROR)
  await stores.reselect()
  expect((await stores.written(MAGNETIC, 0x1e)).map(([, on]) => on)).toEqual([0])
})

it.each([
  ['2057&LightBreath', '{"speed":'],
  ['2057&LightBreath', '7'],
  ['2057_0_MAGNETISM_MODES', '[{'],
])('counts %s as absent where the storage holds %s', async (key, stored) => {
  const { deviceStore } = stores
  localStorage.setItem(key, stored)
  await stores.select(MAGNETIC)
  await stores.reselect()
  expect(deviceStore.getLightLocal('LightBreath')).toBeUndefined()
  expect(deviceStore.devConfigList[0]?.magnetismModes).toEqual([])
})
