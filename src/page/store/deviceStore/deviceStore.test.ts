import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { openStores, type Stores } from '../../../../test/support/stores.ts'
import { LightType } from '../../../contract/driver.ts'
import type { LightSetting } from '../../../contract/profile.ts'
import type { KeyboardDevice } from '../../sdk/DriverIO/DeviceAPI/DeviceInterface.ts'
import { devInfoSubject } from '../../sdk/DriverIO/usb/DetectSupportDevice.ts'
import { underProgress } from '../pictures/transfer.ts'

vi.mock('../../utils/timeFunc.ts', () => import('../../../../test/support/quickTime.ts'))

const MAGNETIC = 'qv500_k68_2057'
const DOTS = 'qv500_k98d_2061'
const MOUSE = 'common_mouse'
const WIRELESS = 'qv200_k104_0534'
/** The report that sets one switch. */
const SWITCH_SETTING = 26
/** The report that switches the reports of key travel on or off. */
const TRAVEL_REPORTS = 27
/** The report that asks for a page of the key matrix. */
const KEY_MATRIX = 0x89
const SYSTEM_INFORMATION = 0x22
const PLAIN: LightSetting = { type: 'LightAlwaysOn', value: 3, rgb: 0x102030, dazzle: false }

let stores: Stores
beforeAll(async () => {
  stores = await openStores([MAGNETIC, DOTS, MOUSE])
})
afterAll(() => stores.close())
beforeEach(() => stores.toastStore.closeErr())

it('shows each device as it is, however often it is selected', async () => {
  const { deviceStore, otherStore } = stores
  for (let round = 0; round < 2; round++) {
    await stores.select(MAGNETIC)
    expect(deviceStore).toMatchObject({ currentMledVersion: '261', keyMagnetismMode: { mode: 'comfort' } })
    expect(deviceStore.devConfigList).toHaveLength(9)
    await stores.select(DOTS)
    expect(deviceStore.currentConfig.logoLight).toBeDefined()
    expect(otherStore.currentOther.screenLight).toBeDefined()
    await stores.select(MOUSE)
    expect(deviceStore.currentConfig.dpi).toHaveLength(8)
    expect(deviceStore.mouseParam).toBeDefined()
    expect(deviceStore.dpiColorArr).toHaveLength(8)
  }
})

it('writes the options of a mouse', async () => {
  const { deviceStore, control } = stores
  await stores.select(MOUSE)
  const levels = [500, 1000, 1500, 2000, 2500, 3000, 3500, 4000]
  await deviceStore.setDpi(levels)
  expect(deviceStore.currentConfig.dpi).toEqual(levels)
  await control.fault(MOUSE, 'refuse', { times: 1 })
  await deviceStore.setReportRate(125)
  expect(stores.toastStore.errMsg).toBe('读取设备错误')
  expect(deviceStore.currentConfig.reportRate).not.toBe(125)

  await control.switchProfile(MOUSE, 1)
  await vi.waitFor(() => expect(deviceStore.currentProfile).toBe(1), 15_000)
  await stores.untilLoaded()
})

it('keeps side light and screen in step with the main light where they share its stream', async () => {
  const { control, deviceStore, otherStore } = stores
  const streamOf = async () => (await control.devices()).find(({ name }) => name === DOTS)?.lightStream
  await stores.select(DOTS)
  const streamed = { type: 'LightScreenColor', value: 4 }
  await deviceStore.setLightSetting(streamed)
  expect(deviceStore.currentConfig).toMatchObject({ light: streamed, logoLight: streamed })
  expect(otherStore.currentOther.screenLight).toEqual(streamed)
  expect(await streamOf()).toBe(LightType.SCREEN)
  await deviceStore.setLightSetting(PLAIN)
  expect(deviceStore.currentConfig.light).toEqual(PLAIN)
  expect(deviceStore.currentConfig.logoLight?.type).not.toBe('LightScreenColor')
  expect(await streamOf()).toBe(LightType.OTHER)
})

it('shows system information until the screen gets something else to show', async () => {
  const { control, deviceStore, toastStore } = stores
  await stores.select(DOTS)
  await deviceStore.setLightSetting({ type: 'LightScreenColor', value: 4 })
  await deviceStore.setOledEffect({ type: 'LedCpu' })
  expect(deviceStore.currentConfig.light).toMatchObject({ type: 'LightWave', option: 'right' })
  const sent = async () => (await control.written(DOTS)).some(([command]) => command === SYSTEM_INFORMATION)
  await vi.waitFor(async () => expect(await sent()).toBe(true), 15_000)
  await deviceStore.setOledEffect({ type: 'LightWave', value: 4, speed: 2, option: 'left' })
  await vi.waitFor(() => expect(toastStore.errMsg).toBe('系统信息已停止上传'), 15_000)
})

it('lets the lights be while the keyboard saves power', async () => {
  const { deviceStore, toastStore } = stores
  await stores.select(DOTS)
  const { light } = deviceStore.currentConfig
  const savePower = async (on: boolean) => {
    const keyboard = deviceStore.currentDev as KeyboardDevice
    await keyboard.setKeyboardOption({ ...(await keyboard.getKeyboardOption()), powerSaveMode: on })
    await stores.control.vendor([0, 3, Number(on), 9])
    await expect.poll(() => deviceStore.blockSetLight).toBe(on)
  }
  await savePower(true)
  await deviceStore.setLightSetting({ ...PLAIN, value: 1 })
  expect(toastStore.errMsg).toBe('灯效关闭请开启后切换')
  expect(deviceStore.currentConfig.light).toEqual(light)
  await savePower(false)
})

it('keeps what the switches of a profile are set to', async () => {
  const { deviceStore, control } = stores
  await stores.select(MAGNETIC)
  await control.written(MAGNETIC)
  const setting = { mode: 'normal', option: 'normal', original: 4, travel: 12, liftTravel: 12 } as const
  await deviceStore.setMagnetismMode(setting, 4)
  await deviceStore.setMagnetismMode(undefined, 5)
  expect((await control.written(MAGNETIC)).filter(([command]) => command === SWITCH_SETTING)).toHaveLength(1)
  expect(deviceStore.keyMagnetismMode?.mode).toBe('custom')
  await stores.select(DOTS)
  await stores.select(MAGNETIC)
  expect(deviceStore.devConfigList[0]?.magnetismModes).toEqual([setting])
})

it('gives a key that loses its own setting the travel of all keys', async () => {
  const { deviceStore } = stores
  await stores.select(MAGNETIC)
  await deviceStore.setMagnetismMode({ mode: 'normal', option: 'normal', all: true, travel: 9, liftTravel: 8 }, 0)
  await deviceStore.setMagnetismMode({ mode: 'normal', option: 'dks', original: 4 }, 4)
  await deviceStore.setMagnetismMode(undefined, 4)
  const [, , , , travel, forAll, , , liftTravel] = (await stores.written(MAGNETIC, SWITCH_SETTING)).at(-1) ?? []
  expect({ travel, liftTravel, forAll }).toEqual({ travel: 9, liftTravel: 8, forAll: 0 })
})

it.each([
  ['gives way to another', () => stores.select(DOTS)],
  ['is hidden with the window', () => stores.deviceStore.endTravelTest()],
])('ends the travel test of a keyboard that %s, or tells that it still types nothing', async (_, leave) => {
  const { deviceStore, control, toastStore } = stores
  const leaveTest = async (refusals: number) => {
    await stores.select(MAGNETIC)
    await deviceStore.setKeyMagnetismReport(true)
    await control.written(MAGNETIC)
    await control.fault(MAGNETIC, 'refuse', { command: TRAVEL_REPORTS, times: refusals })
    toastStore.closeErr()
    await leave()
  }
  await leaveTest(2)
  await expect.poll(async () => (await stores.written(MAGNETIC, TRAVEL_REPORTS)).map(([, on]) => on)).toEqual([0])
  expect([deviceStore.keyMagnetismReport, toastStore.errMsg]).toEqual([false, ''])

  await leaveTest(3)
  await expect.poll(() => toastStore.errMsg).toBe('K68 2057: 键盘仍处于测试模式无法输入请重新插拔或重启键盘')
  await stores.reselect()
})

it('sends nothing into a transfer when the window is hidden, and begins no second one', async () => {
  await stores.select(MAGNETIC)
  await stores.control.written(MAGNETIC)
  const second = vi.fn()
  await underProgress(async () => {
    await stores.deviceStore.endTravelTest()
    await underProgress(second)
  })
  expect([await stores.written(MAGNETIC, TRAVEL_REPORTS), second.mock.calls]).toEqual([[], []])
  await stores.deviceStore.endTravelTest()
  expect(await stores.written(MAGNETIC, TRAVEL_REPORTS)).toHaveLength(1)
})

it('goes on with the next device when the selected one is unplugged', async () => {
  const { deviceStore, control } = stores
  await stores.select(MOUSE)
  await control.unplug(MOUSE)
  await vi.waitFor(() => expect(deviceStore.currentDev?.type).toBe('keyboard'), 15_000)
  await stores.untilLoaded()
  expect(deviceStore.currentConfig.name).toBe(deviceStore.currentDev?.deviceType.displayName)
  expect(deviceStore.currentConfig.dpi).toBeUndefined()
})

it('says nothing of a device that is unplugged while it is read', async () => {
  const { control, deviceStore, toastStore } = stores
  const others = deviceStore.deviceArr.length
  const keyboard = await control.plug('qv300_k84_0538')
  await stores.meetDevices(others + 1)
  await control.fault(keyboard, 'delay', { command: KEY_MATRIX, ms: 200 })
  deviceStore.setCurrentSelectIndex(others)
  await vi.waitFor(async () => {
    expect((await control.written(keyboard)).map(([command]) => command)).toContain(KEY_MATRIX)
  }, 15_000)
  await control.unplug(keyboard)
  await vi.waitFor(() => expect(deviceStore.deviceArr).toHaveLength(others), 15_000)
  await stores.untilLoaded()
  expect(toastStore.errMsg).toBe('')
})

it('gives a keyboard that fell asleep up for one that is awake', async () => {
  const { control, deviceStore, toastStore } = stores
  await stores.select(WIRELESS, { by: 'receiver' })
  await control.sleep(WIRELESS)
  await vi.waitFor(() => expect(toastStore.devSleepTipsShow).toBe(true), 15_000)
  await vi.waitFor(() => expect(deviceStore.currentDev?.deviceType.is24).toBe(false), 15_000)
  const sleeping = () => toastStore.sleepDevArr.filter(({ status }) => status)
  expect(sleeping()).toMatchObject([{ deviceType: { is24: true } }])
  await control.wake(WIRELESS)
  await vi.waitFor(() => expect(sleeping()).toEqual([]), 15_000)
})

it('tells that a keyboard sleeps which was still awake a moment ago', async () => {
  const { deviceStore, toastStore } = stores
  await stores.select(WIRELESS, { by: 'receiver' })
  const tell = (type: '设备唤醒' | '设备睡眠') => {
    const deviceType = deviceStore.currentDev?.deviceType
    if (deviceType) devInfoSubject.next({ type, battery: 60, batteryState: 0, deviceType })
  }
  tell('设备唤醒')
  tell('设备睡眠')
  // The time of a notice is over, and the search for another device has not begun.
  await new Promise((resolve) => setTimeout(resolve, 100))
  expect(toastStore.devSleepTipsShow).toBe(true)
  tell('设备唤醒')
  await expect.poll(() => toastStore.devSleepTipsShow).toBe(false)
})

it('reads a keyboard that was selected asleep once it wakes, and shows the battery of the selected one', async () => {
  const { batteryStore, control, deviceStore } = stores
  await stores.select(WIRELESS, { by: 'receiver' })
  await stores.select(DOTS)
  await control.battery(WIRELESS, 35)
  await control.sleep(WIRELESS)
  await vi.waitFor(
    () => expect(stores.toastStore.sleepDevArr).toContainEqual(expect.objectContaining({ status: true })),
    15_000,
  )
  const [index, other] = [true, false].map((is24) =>
    deviceStore.deviceArr.findIndex((dev) => dev.deviceType.is24 === is24),
  )
  deviceStore.setCurrentSelectIndex(index ?? 0)
  expect(deviceStore.currentConfig.name).toBe('')
  await control.wake(WIRELESS)
  await stores.untilLoaded()
  expect(batteryStore.battery?.battery).toBe(35)
  deviceStore.setCurrentSelectIndex(other ?? 0)
  expect(batteryStore.battery).toBeUndefined()
})
