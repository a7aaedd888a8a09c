import { reaction } from 'mobx'
import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { combo, openStores, type Stores } from '../../../../test/support/stores.ts'
import type { ConfigMacro } from '../../../contract/profile.ts'
import { positionOf } from '../../sdk/DriverIO/DeviceAPI/codec/keyMatrix.ts'
import type { DeviceObject, KeyboardDevice } from '../../sdk/DriverIO/DeviceAPI/DeviceInterface.ts'
import type { LightMenu } from '../../UI/Components/light/effects.ts'
import { writeKey } from '../../UI/Components/light/userPicture.ts'
import { painted } from '../pictures/keyColours.ts'
import { PLUG_TIME } from './selectedDevice.ts'
import type { Session } from './session.ts'

vi.mock('../../utils/timeFunc.ts', () => import('../../../../test/support/quickTime.ts'))

const MODEL = 'qv300_k84_0538'
const CABLE = 'qv200_k104_0534'
const [A, B, C, D] = [4, 5, 6, 7]
/** A key that runs the macro in slot 0. */
const MACRO_0 = [9, 0, 0, 0]
const SET_RATE = 4
const ASK_PROFILE = 0x85

const macro = (original: number, value: number): ConfigMacro => ({
  type: 'ConfigMacro',
  original,
  macro: [{ type: 'keyboard', action: 'down', value }],
  macroType: 'repeat_times',
  repeatCount: 1,
})

let stores: Stores
beforeAll(async () => {
  stores = await openStores([CABLE])
  await stores.select(MODEL, { by: 'receiver' })
  // Another device would be selected while this one sleeps.
  await stores.control.unplug(CABLE)
  await vi.waitUntil(() => stores.deviceStore.deviceArr.length === 1, 15_000)
  // The list of devices is taken over once more some time after a plug.
  await new Promise((resolve) => setTimeout(resolve, PLUG_TIME))
})
afterAll(() => stores.close())
beforeEach(async () => {
  await stores.deviceStore.setReset()
  await stores.untilLoaded()
  stores.toastStore.closeErr()
})

const at = (key: number) => 4 * (positionOf(stores.deviceStore.currentDev?.keys ?? [], { original: key }) ?? 0)
const entry = async (layer: number, key: number) =>
  (await stores.control.memory(MODEL, `matrix/${layer}`))?.slice(at(key), at(key) + 4)
/** As a program on another computer does. */
const reassign = (layer: number, key: number, bytes: number[]) =>
  stores.control.overwrite(MODEL, `matrix/${layer}`, at(key), bytes)

/** Somebody uses the keyboard on another computer, where the page hears nothing of it. */
async function onAnotherComputer(work: () => Promise<unknown>) {
  const { control, toastStore } = stores
  const sleeps = () => toastStore.sleepDevArr.some(({ status }) => status)
  await control.sleep(MODEL)
  await expect.poll(sleeps).toBe(true)
  await work()
  await control.wake(MODEL)
  await expect.poll(sleeps).toBe(false)
}

it('keeps the keys that a keyboard was given elsewhere, whatever is assigned next', async () => {
  const { deviceStore } = stores
  await onAnotherComputer(() => reassign(0, A, [0, 0, B, 0]))
  expect(await deviceStore.setKeyConfig(combo(C, D))).toBe(true)
  expect([await entry(0, A), await entry(0, C)]).toEqual([
    [0, 0, B, 0],
    [0, 0, D, 0],
  ])
  expect(deviceStore.currentConfig.value).toMatchObject([combo(A, B), combo(C, D)])
})

it('edits the layer that a keyboard was switched to elsewhere', async () => {
  const { control, deviceStore } = stores
  await deviceStore.setCurrentProfile(0)
  await onAnotherComputer(() => control.overwrite(MODEL, 'profile', 0, [1]))
  expect(await deviceStore.setKeyConfig(combo(A, B))).toBe(true)
  expect(deviceStore.currentProfile).toBe(1)
  expect([await entry(0, A), await entry(1, A)]).toEqual([
    [0, 0, A, 0],
    [0, 0, B, 0],
  ])
})

it('leaves the macros alone that other layers were given elsewhere', async () => {
  const { control, deviceStore } = stores
  await deviceStore.setKeyConfig(combo(C, D), 1)
  // The slot is free again.
  await deviceStore.setKeyConfig(macro(B, C))
  await deviceStore.setKeyConfig(combo(B, B))
  await onAnotherComputer(async () => {
    await reassign(1, A, MACRO_0)
    await control.overwrite(MODEL, 'macro/0', 0, [1, 0, D, 0x80])
  })
  expect(await deviceStore.setKeyConfig(macro(B, A))).toBe(true)
  expect((await control.memory(MODEL, 'macro/0'))?.slice(0, 4)).toEqual([1, 0, D, 0x80])
  expect(await deviceStore.setKeyConfig(combo(B, A), 1)).toBe(true)
  expect([await entry(1, A), await entry(1, C)]).toEqual([MACRO_0, [0, 0, D, 0]])
})

it('shows what was painted elsewhere', async () => {
  const { control, deviceStore } = stores
  await deviceStore.setLightPic(painted(deviceStore.currentLightPic ?? [], [{ hid: A, rgb: 0x102030 }]))
  const picture = (await control.memory(MODEL, 'picture/0')) ?? []
  await onAnotherComputer(() =>
    control.overwrite(
      MODEL,
      'picture/0',
      0,
      picture.map(() => 0x40),
    ),
  )
  await deviceStore.untilSure()
  expect(deviceStore.currentLightPic?.find(({ hid }) => hid === A)?.rgb).toBe(0x404040)
})

it('changes nothing on the page, and does not cover it, when a keyboard comes back as it was', async () => {
  const { deviceStore, toastStore } = stores
  await deviceStore.setLightSetting({ type: 'LightWave', value: 1 })
  await deviceStore.setKeyConfig(macro(A, B))
  await deviceStore.setKeyConfig(combo(C, D), 2)
  await stores.untilLoaded()
  const seen = () => [deviceStore.deviceArr, deviceStore.currentConfig, deviceStore.devConfigList, toastStore.senders]
  const changes: unknown[] = []
  const stop = reaction(seen, () => changes.push(toastStore.senders), {
    equals: (a, b) => a.every((one, i) => one === b[i]),
  })
  await stores.control.written(MODEL)
  await onAnotherComputer(async () => {})
  await expect.poll(() => deviceStore.state.isInDoubt).toBe(false)
  // Not `untilSure`: that covers the page, as it is for edits.
  await (deviceStore.state as Session).looking
  stop()
  expect(changes).toEqual([])
  expect((await stores.control.written(MODEL)).length).toBeGreaterThan(0)
})

it.each(['edited', 'given another light'])(
  'leaves a keyboard alone that is fed with colours, until it is %s',
  async (how) => {
    const { control, deviceStore } = stores
    await deviceStore.setLightSetting({ type: 'LightScreenColor', value: 1 })
    await control.written(MODEL)
    await onAnotherComputer(() => reassign(0, A, [0, 0, B, 0]))
    expect(await control.written(MODEL)).toEqual([])
    if (how === 'edited') await deviceStore.setKeyConfig(combo(C, D))
    else await deviceStore.setLightSetting({ type: 'LightWave', value: 1 })
    const expected = how === 'edited' ? [combo(A, B), combo(C, D)] : [combo(A, B)]
    await expect.poll(() => deviceStore.currentConfig.value).toMatchObject(expected)
    await stores.untilLoaded()
  },
)

it('asks it no more often then, however often it woke', async () => {
  const { control, deviceStore } = stores
  await deviceStore.setLightSetting({ type: 'LightScreenColor', value: 1 })
  for (let time = 0; time < 5; time++) deviceStore.lookAgain()
  await control.fault(MODEL, 'silence', { command: ASK_PROFILE, times: 6 })
  await control.written(MODEL)
  await deviceStore.setLightSetting({ type: 'LightWave', value: 1 })
  await new Promise((resolve) => setTimeout(resolve, 500))
  expect(await stores.written(MODEL, ASK_PROFILE)).toHaveLength(6)
  await deviceStore.untilSure()
})

it('refuses a profile whose macros have no room beside those that another layer was given elsewhere', async () => {
  const { control, deviceStore, toastStore } = stores
  await onAnotherComputer(() => reassign(1, A, MACRO_0))
  await deviceStore.untilSure()
  const before = deviceStore.currentConfig
  const value = Array.from({ length: 20 }, (_, at) => macro(A + at, B))
  await control.written(MODEL)
  expect(await deviceStore.setCurrentConfig({ ...before, reportRate: 125, value })).toBe(false)
  expect([deviceStore.currentConfig, toastStore.errMsg]).toEqual([before, '该方案的宏超出键盘最大存储范围无法设置'])
  expect(await stores.written(MODEL, SET_RATE)).toEqual([])
})

it('tells of no error when the window comes back while a keyboard is read', async () => {
  const { deviceStore, toastStore } = stores
  const keyboard = deviceStore.currentDev as DeviceObject
  const { readAllLayers } = keyboard
  const read = vi.spyOn(keyboard, 'readAllLayers').mockImplementationOnce(async () => {
    const layers = await readAllLayers()
    deviceStore.lookAgain()
    return layers
  })
  await onAnotherComputer(() => reassign(0, A, [0, 0, B, 0]))
  await expect.poll(() => deviceStore.currentConfig.value).toMatchObject([combo(A, B)])
  await stores.untilLoaded()
  await expect.poll(() => deviceStore.state.isInDoubt).toBe(false)
  expect([read.mock.calls.length, toastStore.errMsg]).toEqual([1, ''])
  read.mockRestore()
})

it.each(['when it woke', 'to a load'])('paints on what a keyboard holds that did not answer %s', async (when) => {
  const { control, deviceStore } = stores
  const light = { type: 'LightUserPicture', value: 1 }
  const menu = deviceStore.currentDev?.deviceType.layout?.light as LightMenu
  const keyboard = deviceStore.currentDev as KeyboardDevice
  await deviceStore.setLightSetting(light)
  await writeKey({ hid: A, rgb: 1 }, menu)
  const picture = (await control.memory(MODEL, 'picture/0')) ?? []
  const paintElsewhere = () => control.overwrite(MODEL, 'picture/0', 0, Array(picture.length).fill(0x40))
  const times = when === 'to a load' ? 2 : 6
  await control.fault(MODEL, 'silence', { command: ASK_PROFILE, times })
  await control.written(MODEL)
  await (when === 'to a load' ? paintElsewhere() : onAnotherComputer(paintElsewhere))
  if (when === 'to a load') await deviceStore.loadCurrentConfig(true)
  let asked = 0
  await expect.poll(async () => (asked += (await stores.written(MODEL, ASK_PROFILE)).length)).toBe(times)
  // The page offers no painting without it.
  if (when === 'to a load') await deviceStore.setLightSetting(light)
  await writeKey({ hid: A, rgb: 0x102030 }, menu)
  for (const shown of [await keyboard.getLightPic(), deviceStore.currentConfig.lightPic])
    expect(shown?.filter(({ hid }) => hid === A || hid === B)).toMatchObject([{ rgb: 0x102030 }, { rgb: 0x404040 }])
})

it('asks a mouse for its buttons and levels, and a keyboard for the Fn layer that is shown', async () => {
  const { control, deviceStore, toastStore } = stores
  const untilTrusted = () => expect.poll(() => deviceStore.state.isInDoubt).toBe(false)
  await deviceStore.setIsFnMode(true)
  await deviceStore.setKeyConfig(combo(A, B))
  const shown = deviceStore.currentConfig
  await onAnotherComputer(async () => {})
  await untilTrusted()
  await deviceStore.untilSure()
  expect(deviceStore.currentConfig).toBe(shown)
  await onAnotherComputer(() => control.overwrite(MODEL, 'fn/0', at(A), [0, 0, C, 0]))
  await untilTrusted()
  await deviceStore.untilSure()
  expect(deviceStore).toMatchObject({ isFnMode: true, currentConfig: { value: [combo(A, C)] } })

  await stores.select('common_mouse', { by: 'receiver', receiver: 'B' })
  const mouse = deviceStore.currentConfig
  deviceStore.lookAgain()
  await untilTrusted()
  await deviceStore.untilSure()
  expect(deviceStore.currentConfig).toBe(mouse)
  expect(toastStore.errMsg).toBe('')
  await control.overwrite('common_mouse', 'matrix/0', 0, [0, 0, A, 0])
  deviceStore.lookAgain()
  await expect.poll(() => deviceStore.currentConfig.value).toHaveLength(mouse.value.length + 1)
  await stores.untilLoaded()
  await deviceStore.setDpi(mouse.dpi ?? [])
  await control.overwrite('common_mouse', 'dpi/0', 0, [600 & 0xff, 600 >> 8, 600 & 0xff, 600 >> 8])
  deviceStore.lookAgain()
  await expect.poll(() => deviceStore.currentConfig.dpi).toEqual(mouse.dpi?.with(0, 600))
  await stores.untilLoaded()
  await control.unplug('common_mouse')
  await stores.untilLoaded()
})

it('reads a keyboard before the next edit that did not answer when it woke', async () => {
  const { control, deviceStore, toastStore } = stores
  await control.fault(MODEL, 'silence', { times: 12 })
  await onAnotherComputer(() => reassign(0, A, [0, 0, B, 0]))
  await expect.poll(() => deviceStore.state.isInDoubt).toBe(true)
  expect(toastStore.errMsg).toBe('')
  await expect.poll(() => deviceStore.setKeyConfig(combo(C, D))).toBe(true)
  expect(await entry(0, A)).toEqual([0, 0, B, 0])
})
