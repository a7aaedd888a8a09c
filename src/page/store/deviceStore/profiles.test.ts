import { filter, firstValueFrom } from 'rxjs'
import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { combo, openStores, type Stores } from '../../../../test/support/stores.ts'
import { type ConfigMacro, type ConfigRecord, MouseKey } from '../../../contract/profile.ts'
import { DBService } from '../../sdk/DBService/index.ts'
import type { KeyboardDevice } from '../../sdk/DriverIO/DeviceAPI/DeviceInterface.ts'
import { vendorSubject } from '../../sdk/DriverIO/usb/vendorEvents.ts'

vi.mock('../../utils/timeFunc.ts', () => import('../../../../test/support/quickTime.ts'))

const MODEL = 'qv200_k104_0534'
/** Has a light strip. */
const DOTS = 'qv500_k98d_2061'
const [A, B, C, D] = [4, 5, 6, 7]
/** In one of the last pages of the matrix. */
const NUMPAD_5 = 93
/** The report that writes a page of the key matrix. */
const KEY_MATRIX = 9

const macro = (original: number, value: number): ConfigMacro => ({
  type: 'ConfigMacro',
  original,
  macro: [
    { type: 'keyboard', action: 'down', value },
    { type: 'delay', value: 20 },
    { type: 'keyboard', action: 'up', value },
  ],
  macroType: 'repeat_times',
  repeatCount: 1,
})

let stores: Stores
beforeAll(async () => {
  stores = await openStores([MODEL])
})
afterAll(() => stores.close())
/** The keyboard as new. */
beforeEach(async () => {
  await stores.select(MODEL)
  await stores.deviceStore.setReset()
  await stores.untilLoaded()
  stores.toastStore.closeErr()
})

it('keeps the keys of each layer apart', async () => {
  const { deviceStore } = stores
  await deviceStore.setKeyConfig(combo(A, B))
  await deviceStore.setKeyConfig(combo(C, D), 2)
  await deviceStore.setIsFnMode(true)
  await deviceStore.setKeyConfig(combo(B, C))
  expect(deviceStore.currentConfig).toMatchObject({ name: 'K104 0534_Fn', value: [combo(B, C)] })

  await deviceStore.setIsFnMode(false)
  expect(deviceStore.currentConfig).toMatchObject({ name: 'K104 0534', value: [{ original: A, key: B }] })
  const layers = deviceStore.devConfigList.map(({ value }) => value?.map(({ original }) => original))
  expect(layers).toEqual([[A], [], [C], [], [B]])
})

it('forgets a key that got its own meaning back', async () => {
  const { deviceStore } = stores
  await deviceStore.setKeyConfig(combo(A, B))
  await deviceStore.setKeyConfig(combo(A, A))
  expect(deviceStore.currentConfig.value).toEqual([])
})

it('keeps what the device has when it refuses a key', async () => {
  const { control, deviceStore, toastStore } = stores
  const before = deviceStore.devConfigList
  await control.fault(MODEL, 'refuse', { times: 1 })
  await deviceStore.setKeyConfig(combo(A, D))
  expect(toastStore).toMatchObject({ errMsg: '读取设备错误', errType: 'error', state: 'idle' })
  expect(deviceStore.currentConfig.value).toEqual([])
  expect(deviceStore.devConfigList).toEqual(before)
})

it('finds the stored profile that the device is set to', async () => {
  const { configStore, deviceStore } = stores
  const { localId } = deviceStore.currentConfig
  await deviceStore.createNewConfigToCurrentAndSave('Typing', '')
  await deviceStore.setKeyConfig(combo(A, C))
  const typing = deviceStore.currentConfig
  expect(typing.localId).not.toBe(localId)

  const first = configStore.configList.find((config) => config.localId === localId)
  if (first) await deviceStore.setCurrentConfig(first)
  expect(deviceStore.currentConfig.localId).toBe(localId)
  // No write reaches the last two positions.
  const keys = (await stores.control.memory(MODEL, 'matrix/0'))?.slice(0, 504)
  expect(keys).toEqual(deviceStore.currentDev?.defaultMatrix.slice(0, 504))

  // As if another program had set the keyboard to the other profile.
  if (deviceStore.currentDev) await DBService.configToDev(deviceStore.currentDev, { isFn: false, profile: 0 }, typing)
  await deviceStore.loadCurrentConfig(true)
  expect(deviceStore.currentConfig).toMatchObject({ localId: typing.localId, name: 'Typing' })
})

it.each([
  ['of a keyboard without some of its keys', { name: 'qv300_k68_0537' }, [], '该方案与当前键盘键位不一致请勿设置'],
  [
    'with more macros than it can hold',
    {},
    Array.from({ length: 20 }, (_, at) => macro(A + at, B)),
    '该方案的宏超出键盘最大存储范围无法设置',
  ],
])('refuses a profile %s', async (_, model, value, message) => {
  const { deviceStore, toastStore } = stores
  // One of the twenty slots belongs to another layer.
  await deviceStore.setKeyConfig(macro(D, A), 1)
  const before = deviceStore.currentConfig
  const deviceType = deviceStore.currentDev?.deviceType
  await deviceStore.setCurrentConfig({ ...before, deviceType: deviceType && { ...deviceType, ...model }, value })
  expect(toastStore.errMsg).toBe(message)
  expect(deviceStore.currentConfig).toBe(before)
})

it('reads everything anew when the keyboard was reset by hand', async () => {
  const { control, deviceStore, toastStore } = stores
  await deviceStore.setKeyConfig(combo(B, A))
  await control.reset(MODEL)
  await vi.waitFor(() => expect(toastStore.state).toBe('busy'), 15_000)
  await vi.waitFor(() => expect(toastStore.state).toBe('idle'), 15_000)
  expect(deviceStore.currentConfig.value).toEqual([])
  expect(deviceStore.devConfigList).toMatchObject(Array(5).fill({ value: [] }))
})

it('keeps the profile of a layer, whatever is done on another one', async () => {
  const { deviceStore } = stores
  await deviceStore.createNewConfigToCurrentAndSave('Gaming', '')
  await deviceStore.setIsFnMode(true)
  await deviceStore.setKeyConfig(combo(A, B))
  await deviceStore.setIsFnMode(false)
  await deviceStore.setCurrentProfile(1)
  await deviceStore.setKeyConfig(combo(A, C))
  await deviceStore.setCurrentProfile(0)
  expect(deviceStore.currentConfig).toMatchObject({ name: 'Gaming', value: [] })
})

it('shows what a keyboard holds that refused the rest of a profile', async () => {
  const { control, deviceStore } = stores
  await deviceStore.createNewConfigToCurrentAndSave('Writing', '')
  await deviceStore.setKeyConfig(combo(D, A))
  await deviceStore.setKeyConfig(combo(NUMPAD_5, A))
  const writing = deviceStore.currentConfig
  await deviceStore.createNewConfigToCurrentAndSave('Drawing', '')
  await control.fault(MODEL, 'refuse', { command: KEY_MATRIX, after: 2 })
  await deviceStore.setCurrentConfig(writing)
  const { currentDev, currentConfig } = deviceStore
  expect(currentConfig.value).toMatchObject([combo(D, A)])
  expect(currentConfig.value).toEqual(await currentDev?.getKeyConfig(0, true))
  expect(deviceStore.devConfigList[0]?.value).toEqual(currentConfig.value)
})

it('copies the profile of another model, and reads a keyboard again that was reset meanwhile', async () => {
  const { configStore, control, deviceStore } = stores
  const select = async (index: number) => {
    deviceStore.setCurrentSelectIndex(index)
    await vi.waitFor(() => expect(deviceStore.currentConfig.localId).toBeDefined(), 15_000)
    await vi.waitFor(() => expect(stores.toastStore.state).toBe('idle'), 15_000)
  }
  await deviceStore.createNewConfigToCurrentAndSave('Travel', '')
  await deviceStore.setKeyConfig(combo(A, D))
  await configStore.getConfigListFromDB()
  const travel = configStore.configList.find(({ name }) => name === 'Travel')
  await control.plug('qv300_k84_0538')
  await stores.meetDevices(2)
  await select(1)
  if (travel) await deviceStore.setCurrentConfig(travel)
  await deviceStore.setKeyConfig(combo(B, D))
  expect(deviceStore.currentConfig).toMatchObject({ name: 'Travel', value: [{ original: A }, { original: B }] })
  expect(configStore.configList).toContainEqual(
    expect.objectContaining({ localId: travel?.localId, value: travel?.value }),
  )

  const told = firstValueFrom(vendorSubject.pipe(filter(({ type }) => type === '重置')))
  await control.reset(MODEL)
  await select(0)
  expect(deviceStore.currentConfig.value).toEqual([])
  // The event comes half a second after the reset, and the page then reads the keyboard once more.
  await told
  await stores.untilLoaded()
})

/** The row of a profile, as the panel lists it. */
async function stored(localId = stores.deviceStore.currentConfig.localId) {
  await stores.configStore.getConfigListFromDB()
  return stores.configStore.configList.find((config) => config.localId === localId) as ConfigRecord
}

it('goes back to a profile with its own effect, which it keeps', async () => {
  const { deviceStore } = stores
  await deviceStore.setLightSetting({ type: 'LightWave', value: 3, speed: 2, option: 'left' })
  const first = await stored()
  await deviceStore.createNewConfigToCurrentAndSave('Second', '')
  await deviceStore.setCurrentConfig(first)
  expect(await deviceStore.currentDev?.getLightSetting()).toMatchObject(first.light)
  expect(await stored()).toEqual(first)
})

it('leaves a profile its lights when their keys are pressed while another one is applied', async () => {
  const { deviceStore } = stores
  await stores.select(DOTS)
  const first = await stored()
  const keyboard = deviceStore.currentDev as KeyboardDevice
  const { setLightSetting } = keyboard
  vi.spyOn(keyboard, 'setLightSetting').mockImplementationOnce(async (light) => {
    const isTaken = await setLightSetting(light)
    for (const type of ['切灯效', '切侧灯效'] as const) vendorSubject.next({ type, devType: 'keyboard' })
    // The strip is read a second after its last change.
    await new Promise((resolve) => setTimeout(resolve, 1200))
    return isTaken
  })
  await deviceStore.createNewConfigToCurrentAndSave('Pressed', '')
  await stores.untilLoaded()
  expect((await DBService.getConfigs({ type: 'keyboard' })).find(({ localId }) => localId === first.localId)).toEqual(
    first,
  )
})

it('keeps the profiles of the Fn layer and of the main layer when one is added on the other', async () => {
  const { deviceStore } = stores
  const main = await stored()
  await deviceStore.setIsFnMode(true)
  await deviceStore.createNewConfigToCurrentAndSave('Arrows', '')
  await deviceStore.setIsFnMode(false)
  expect(deviceStore.currentConfig.localId).toBe(main.localId)

  await deviceStore.setReportRate(125)
  await deviceStore.setIsFnMode(true)
  expect(deviceStore.currentConfig.name).toBe('Arrows')
})

it('does not save an edit that waited behind a reset into the profile from before it', async () => {
  const { deviceStore } = stores
  await deviceStore.setIsFnMode(true)
  for (const key of [A, B, C]) await deviceStore.setKeyConfig(combo(key, D))
  const before = await stored()
  await Promise.all([deviceStore.setReset(), deviceStore.setKeyConfig(combo(D, A))])
  expect(await stored(before.localId)).toEqual(before)
})

it('makes one copy of the profile of another model, and writes no light that the menu lacks', async () => {
  const { configStore, deviceStore } = stores
  await deviceStore.createNewConfigToCurrentAndSave('Night', '')
  await deviceStore.setLightSetting({ type: 'LightMeteor', value: 4, speed: 2 })
  const night = await stored()
  await stores.select('marl_k84_0016')
  const { light } = deviceStore.currentConfig
  for (const _ of ['first', 'second']) expect(await deviceStore.setCurrentConfig(night)).toBe(true)
  expect([deviceStore.currentConfig.light, await deviceStore.currentDev?.getLightSetting()]).toEqual([light, light])
  expect(configStore.configList.filter(({ name }) => name === 'Night')).toHaveLength(2)
})

it('sends the effect of another model within the ranges of its own menu', async () => {
  const { deviceStore } = stores
  await stores.select('marl_k84_0016')
  await deviceStore.setLightSetting({ type: 'LightBreath', value: 6, speed: 5 })
  const bright = await stored()
  await stores.select('qv300_k68_0537')
  const effect = deviceStore.currentDev?.deviceType.layout?.light.types.find(({ type }) => type === 'LightBreath')
  expect(await deviceStore.setCurrentConfig(bright)).toBe(true)
  expect(await deviceStore.currentDev?.getLightSetting()).toMatchObject({
    value: effect?.maxValue,
    speed: effect?.maxSpeed,
  })
})

it('applies the profile of a mouse with its buttons on another profile layer, by one copy', async () => {
  const { configStore, control, deviceStore } = stores
  const mouse = 'common_mouse'
  const buttons = [combo(MouseKey.Right, A), macro(MouseKey.Middle, B)]
  await stores.select(mouse)
  await deviceStore.createNewConfigToCurrentAndSave('Games', '')
  for (const button of buttons) await deviceStore.setKeyConfig(button)
  const games = await stored()
  await control.switchProfile(mouse, 1)
  await expect.poll(() => deviceStore.currentProfile).toBe(1)
  await stores.untilLoaded()
  for (const _ of ['first', 'second']) expect(await deviceStore.setCurrentConfig(games)).toBe(true)
  expect(await deviceStore.currentDev?.getKeyConfig(1, true)).toMatchObject(buttons)
  expect(configStore.configList.filter(({ name }) => name === 'Games')).toMatchObject([games, { value: buttons }])
})
