import { afterAll, beforeAll, expect, it, vi } from 'vitest'
import { openStores, type Stores } from '../../../../test/support/stores.ts'
import type { KeyboardDevice } from '../../sdk/DriverIO/DeviceAPI/DeviceInterface.ts'

vi.mock('../../utils/timeFunc.ts', () => import('../../../../test/support/quickTime.ts'))

const DOTS = 'qv500_k98d_2061'
const MAGNETIC = 'qv500_k68_2057'
const BREATH = { type: 'LightBreath', value: 2, speed: 1, rgb: 0x102030 }
const SNAKE = { type: 'LightSnake', value: 2, speed: 1, rgb: 0x102030, option: 'z' }
const TIMES = { time_bt: 60, time_24: 180, deepTime_bt: 600, deepTime_24: 900 }

let stores: Stores
beforeAll(async () => {
  stores = await openStores([DOTS, MAGNETIC])
})
afterAll(() => stores.close())

const profile = () => stores.deviceStore.currentConfig
const options = () => stores.otherStore.currentOther

it.each<[string, string, (keyboard: KeyboardDevice) => Promise<unknown>, number[], () => unknown, object]>([
  ['its light', DOTS, (keyboard) => keyboard.setLightSetting(BREATH), [4, 0, 0], profile, { light: BREATH }],
  ['its side light', DOTS, (keyboard) => keyboard.setSLEDParam(BREATH), [8, 0, 0], profile, { logoLight: BREATH }],
  ['its screen', DOTS, (keyboard) => keyboard.setOledEffect(SNAKE), [21, 0, 0], options, { screenLight: SNAKE }],
  ['its sleep times', DOTS, (keyboard) => keyboard.setSleepKeyTime(TIMES), [19, 0, 0], options, { sleep: TIMES }],
  ['its system', DOTS, (keyboard) => keyboard.setReportRate(250), [3, 0, 2], profile, { reportRate: 250 }],
  [
    'the microphone',
    DOTS,
    () => stores.control.microphone('mute'),
    [128, 0, 0],
    () => stores.toastStore,
    { errMsg: '麦克风已静音' },
  ],
  [
    'the mode of its switches',
    MAGNETIC,
    (keyboard) => keyboard.setKeyMagnetismMode({ mode: 'gaming', keyboardDisable: false }),
    [29, 2, 0],
    () => stores.deviceStore.keyMagnetismMode,
    { mode: 'gaming' },
  ],
])('follows a keyboard that changes %s by itself', async (_, model, change, event, shown, expected) => {
  await stores.select(model)
  await change(stores.deviceStore.currentDev as KeyboardDevice)
  expect(shown()).not.toMatchObject(expected)
  await stores.control.vendor([0, ...event])
  await expect.poll(shown).toMatchObject(expected)
  await stores.untilLoaded()
})
