import { beforeAll, describe, expect, test, vi } from 'vitest'
import { type Devices, macro, openDevices } from '../../../../../test/support/devices.ts'
import type { ConfigValue, LightSetting } from '../../../../contract/profile.ts'
import { Common } from './Common.ts'
import type { KeyboardDevice } from './DeviceInterface.ts'
import { Orvane } from './orvane.ts'
import { DU108 } from './quor/DU108.ts'
import { QUOR_3098 } from './quor/QUOR_3098.ts'
import { QUOR_MARL } from './quor/QUOR_MARL.ts'
import { QuorCommon } from './quor/QuorCommon.ts'
import { QV200Common } from './qv200/QV200Common.ts'
import { DeviceRefusal } from './refusal.ts'
import { Marl } from './sonix/Marl.ts'

vi.mock('../../../unitys/timeFunc.ts', async (original) => ({
  ...(await original<object>()),
  // The simulated devices need no waits, only time to restart.
  sleep: async (ms: number) => {
    waited += ms
    if (ms >= 500) await new Promise((resolve) => setTimeout(resolve, ms / 100))
  },
  timeOutFUNC: <T>(operation: T) => operation,
}))

/** Milliseconds that the code asked to wait. */
let waited = 0

const MODEL = 'qv200_k104_0534'
const A = 4
const S = 22
const ENTER = 40

let devices: Devices
let control: Devices['control']
let written: Devices['written']

beforeAll(async () => {
  devices = await openDevices()
  control = devices.control
  written = devices.written
  return devices.close
})

const classes = { Orvane, Marl, Common, DU108, QuorCommon, QUOR_MARL, QUOR_3098, QV200Common }
type Line = keyof typeof classes

/** The simulated keyboard speaks the firmware line, whatever its model, and is driven by the line's class. */
async function plug(line: Line, by: 'cable' | 'receiver' = 'cable') {
  const { name, device } = await devices.plug(MODEL, { line, by })
  device.dispose()
  return { name, device: new classes[line](device.deviceType) }
}

/** What every line can show and say. */
const lights: LightSetting[] = [
  { type: 'LightWave', speed: 2, option: 'left' },
  { type: 'LightAlwaysOn', value: 4 },
]

describe.each(Object.keys(classes) as Line[])('%s', (line) => {
  let device: InstanceType<(typeof classes)[Line]>

  beforeAll(async () => {
    device = (await plug(line)).device
    return () => device.dispose()
  })

  test('reads its version and profile', async () => {
    expect(await device.getFirmwareVersion()).toBeGreaterThan(0)
    expect(await device.getCurrentProfile()).toBe(0)
  })

  test('keeps keys and macros on every layer', async () => {
    const assignments: ConfigValue[] = [
      { type: 'combo', original: A, skey: 'ctrl', key: S, key2: 0 },
      { type: 'forbidden', original: ENTER },
      macro(S, A, ENTER),
    ]
    const written = expect.arrayContaining(assignments)
    expect(await device.setKeyConfig(assignments)).toBe(true)
    expect(await device.getKeyConfig(0, true)).toEqual(written)
    expect(await device.setFnKeyConfig(assignments, 0)).toBe(true)
    expect(await device.getFnKeyConfig(0)).toEqual(written)
    expect((await device.getAllLayerMacros()).map(({ isFn, macro }) => [isFn, macro.macroIndex])).toEqual([
      [false, 0],
      [true, 1],
    ])
  })

  test.each(lights)('shows $type', async (light) => {
    expect(await device.setLightSetting(light)).toBe(true)
    expect(await device.getLightSetting()).toMatchObject(light)
  })

  test('keeps a picture', async () => {
    const lit = [
      { hid: A, rgb: 0x112233 },
      { hid: ENTER, rgb: 0x445566 },
    ]
    expect(await device.setLightPic([...lit, { hid: S, rgb: 0 }])).toBe(true)
    const held = await device.getLightPic()
    expect(held?.filter(({ rgb }) => rgb)).toEqual(
      line === 'Orvane' ? lit.map(({ hid }) => ({ hid, rgb: 0xffffff })) : lit,
    )
    expect(held).toContainEqual({ hid: S, rgb: 0 })
    expect(held).toEqual(device.pictureAsHeld(lit))
  })

  test('is as new after a reset', async () => {
    expect(await device.setReSet()).toBe(true)
    expect(await device.getKeyConfig(0, true)).toEqual([])
  })
})

const steady: LightSetting = { type: 'LightAlwaysOn', value: 1 }

describe('the firmware gets its time', () => {
  test.each<[Line, keyof KeyboardDevice, unknown, number]>([
    ['Orvane', 'setCurrentProfile', 0, 10 + 500],
    ['Orvane', 'setLightSetting', steady, 10],
    ['Orvane', 'setSLEDParam', steady, 500 + 500],
    ['QuorCommon', 'setCurrentProfile', 0, 10],
    ['QuorCommon', 'setReportRate', 500, 10 + 100],
    ['QUOR_MARL', 'setLightSetting', steady, 100 + 100],
    ['QUOR_MARL', 'setLightPic', [], 7 * 20 + 100],
    ['QUOR_3098', 'setLightSetting', steady, 500 + 100],
    ['QV200Common', 'setLightSetting', steady, 500 + 500],
    ['QV200Common', 'setReportRate', 500, 10 + 1000],
    ['QV200Common', 'setDeBounce', 3, 10 + 500],
    ['QV200Common', 'setKeyConfig', [], 9 * 10 + 1000],
    ['QV200Common', 'setScreen', [1, 2, 3, 4], 0],
  ])('%s: %s(%o) takes %i ms', async (line, operation, argument, ms) => {
    const { device } = await plug(line)
    await device.getCurrentProfile()
    waited = 0
    expect(await (device[operation] as (argument: unknown) => Promise<boolean>)(argument)).toBe(true)
    expect(waited).toBe(ms)
    device.dispose()
  })
})

describe('macro slots', () => {
  const MACRO_PAGE = 0x0b
  const MATRIX_PAGE = 0x09
  const other: ConfigValue = { type: 'combo', original: ENTER, skey: 'none', key: A, key2: 0 }

  test('a macro is written when it is new, before the matrix, into the lowest free slot', async () => {
    const { name, device } = await plug('QV200Common')
    await device.setKeyConfig([macro(A, S), macro(S, A)])
    const slots = (await written(name, MACRO_PAGE, MATRIX_PAGE)).map(([command, slot]) => `${command} ${slot}`)
    expect([...new Set(slots)]).toEqual(['11 0', '11 1', '9 0'])

    await device.setKeyConfig([macro(S, A), other])
    expect(await written(name, MACRO_PAGE)).toEqual([])
    const changed = macro(ENTER, A)
    await device.setKeyConfig([macro(S, A), changed])
    expect(changed).toMatchObject({ macroIndex: 0 })
  })

  test('the twenty-first macro is refused, on whatever layer', async () => {
    const { name, device } = await plug('QV200Common')
    const many = (count: number) => Array.from({ length: count }, (_, i) => macro(A + i, S))
    expect(await device.setFnKeyConfig(many(15), 0)).toBe(true)
    await control.written(name)
    await expect(device.setKeyConfig(many(6))).rejects.toThrow(new DeviceRefusal('宏最多写入20条'))
    expect(await written(name, MACRO_PAGE, MATRIX_PAGE)).toEqual([])
    expect(await device.setKeyConfig(many(5))).toBe(true)
  })

  test('a macro that was not written is written by the next try', async () => {
    const { name, device } = await plug('QV200Common')
    await device.getAllLayerMacros()
    await control.fault(name, 'refuse', { command: MACRO_PAGE, after: 2 })
    await expect(device.setKeyConfig([macro(A, S)])).rejects.toThrow('写入宏失败')
    expect(await written(name, MATRIX_PAGE)).toEqual([])
    expect(await device.setKeyConfig([macro(A, S)])).toBe(true)
    expect(await device.getKeyConfig(0, true)).toEqual([expect.objectContaining(macro(A, S))])
  })

  test('a slot stays taken while a layer still names it', async () => {
    const { name, device } = await plug('QV200Common')
    await device.setKeyConfig([macro(A, S), macro(S, A)])
    await control.fault(name, 'refuse', { command: MACRO_PAGE })
    await expect(device.setKeyConfig([macro(ENTER, S)])).rejects.toThrow('写入宏失败')
    const others = [macro(A, A), macro(S, S)]
    await device.setFnKeyConfig(others, 0)
    expect(others.map(({ macroIndex }) => macroIndex)).toEqual([2, 3])
  })

  test('no macro is written while a layer is unread: its slots only look free', async () => {
    const { name, device } = await plug('QV200Common')
    await device.setKeyConfig([macro(A, S)])
    const again = new QV200Common(device.deviceType)
    await control.fault(name, 'silence', { command: 0x89, times: 2 })
    expect(await again.setFnKeyConfig([macro(S, A)], 0)).toBe(false)
    expect(await again.setFnKeyConfig([macro(S, A)], 0)).toBe(true)
  })

  test('a refused matrix does not read back as written', async () => {
    const { name, device } = await plug('QV200Common')
    await device.getCurrentProfile()
    await control.fault(name, 'refuse', { command: MATRIX_PAGE, after: 3 })
    expect(await device.setKeyConfig([other])).toBe(false)
    expect(await device.getKeyConfig()).toEqual([])
  })
})

describe('the QV200 line', () => {
  test('sleep times are kept within what the model offers', async () => {
    const { name, device } = await plug('QV200Common')
    device.deviceType.otherSetting = { sleep_24: { min: 1, max: 60, min_deep: 10, max_deep: 60 } }
    await device.setSleepKeyTime({ time_bt: 300, time_24: 9000, deepTime_bt: 1, deepTime_24: 0 })
    expect((await written(name, 0x12))[0]?.slice(8, 16)).toEqual([0x2c, 1, 0x28, 0x23, 1, 0, 0, 0])
    expect(await device.getSleepKeyTime()).toEqual({ time_bt: 0, time_24: 3600, deepTime_bt: 0, deepTime_24: 600 })
    await control.fault(name, 'silence')
    expect(await device.getSleepKeyTime()).toBeUndefined()
  })

  test('options and the report rate belong to a profile', async () => {
    const { device } = await plug('QV200Common')
    await device.setCurrentProfile(2)
    expect(await device.setKeyboardOption({ system: true, powerSaveMode: true })).toBe(true)
    expect(await device.getKeyboardOption()).toMatchObject({ system: true, powerSaveMode: true, ledOff: false })
    expect(await device.setReportRate(500)).toBe(true)
    expect(await device.getReportRate()).toBe(500)
    await device.setReportRate(300)
    expect(await device.getReportRate()).toBe('err')
    await device.setCurrentProfile(0)
    expect(await device.getKeyboardOption()).toMatchObject({ system: false })
  })

  const levels = Array.from({ length: 60 }, (_, i) => (i < 8 ? i % 7 : 0))

  test('music levels go out as they are by cable, and packed and announced through a receiver', async () => {
    const cable = await plug('QV200Common')
    expect(await cable.device.setMusicFollow(levels, 14)).toBe(true)
    const [frame] = await written(cable.name, 0x0d)
    expect(frame?.slice(0, 16)).toEqual([0x0d, 0, 0, 0, 0, 0, 0, 0xf2, ...levels.slice(2, 10)])

    const wireless = await plug('QV200Common', 'receiver')
    expect(await wireless.device.setMusicFollow(levels, 0, true)).toBe(true)
    const [announced, packed] = await written(wireless.name, 0xfe, 0x0d)
    expect([announced?.slice(0, 2), packed?.slice(0, 6)]).toEqual([
      [0xfe, 17],
      [0x0d, 0x10, 0x32, 0x54, 0x06, 0],
    ])
  })
})

describe('pictures on a screen', () => {
  const img = { frameNum: 1, currentFrame: 0, frameDelay: 0 }

  test('a colour picture waits for the screen and goes out in pages', async () => {
    const { name, device } = await plug('QV200Common')
    const picture = { ...img, imgDataArr: levels(100), left: 0, top: 0, right: 300, bottom: 4 }
    await control.screenBusy(name, 1)
    expect(await device.getTFTLCDDataRGBImg('16', picture)).toBe(true)
    const announced = await written(name, 0xa5)
    expect(announced).toHaveLength(2)
    expect(announced[0]?.slice(4, 6)).toEqual([100, 0])
    expect(announced[0]?.slice(8, 18)).toEqual([0, 0, 300 & 0xff, 4, 0, 0, 300 >> 8, 0, 0, 0])
    await control.screenBusy(name, 11)
    expect(await device.getTFTLCDDataRGBImg('16', picture)).toBe(false)

    const progress: number[] = []
    expect(await device.setTFTLCDDataRGBImg('16', picture, (done) => progress.push(done))).toBe(true)
    expect(progress).toEqual([0, 0.5, 1])
    expect((await written(name, 0x25)).map((page) => page[6])).toEqual([56, 44])
    expect((await control.picture(name, 'screen/0'))?.slice(0, 100)).toEqual(picture.imgDataArr)
  })

  test('a still picture, an animation and system information', async () => {
    const { name, device } = await plug('QV200Common')
    const picture = { ...img, layer: 0, imgDataArr: levels(1024), isGIF: false }
    expect(await device.setTFTLCDData(picture)).toBe(true)
    expect(await written(name, 0x24)).toHaveLength(19)
    const picArr = Array.from({ length: 112 }, (_, hid) => ({ hid, rgb: 0x010203 }))
    expect(await device.setUserGifStart()).toBe(true)
    expect(await device.setUserGif({ ...img, picArr })).toBe(true)
    expect(await written(name, 0x19)).toHaveLength(6)
    expect(await device.setOLEDSysInfo()).toBe(true)
  })

  function levels(length: number): number[] {
    return Array.from({ length }, (_, i) => i & 0xff)
  }
})

describe('a firmware upgrade', () => {
  const version = 0x0302
  /** 65,536 bytes that the keyboard does not take, then 100 that name its version. */
  const image = Uint8Array.from({ length: 0x10000 + 100 }, (_, i) => (i === 0x10000 ? 2 : 3))

  test('of the first line runs in place', async () => {
    const { name, device } = await plug('Orvane')
    const progress: number[] = []
    expect(await device.upgrade(image.subarray(0x10000, 0x10000 + 130), (done) => progress.push(done))).toBe(true)
    expect(progress).toEqual([0, 0.64, 1])
    expect(await control.memory(name, 'version/keyboard')).toEqual([2, 3])
  })

  test('runs through the boot loader', async () => {
    const { name, device } = await plug('QV200Common')
    const progress: number[] = []
    expect(await device.upgrade(image, (done) => progress.push(done))).toBe(true)
    expect(progress).toEqual([0, 0.5, 1])
    expect(await control.memory(name, 'version/keyboard')).toEqual([version & 0xff, version >> 8])
  })

  test('that loses a packet says so, and a file without firmware is not tried', async () => {
    const { name, device } = await plug('QV200Common')
    expect(await device.upgrade(image.subarray(0, 0x10000), () => {})).toBe(false)
    expect(await written(name, 0x7f)).toEqual([])
    await control.fault(name, 'refuse', { command: 3 })
    expect(await device.upgrade(image, () => {})).toBe(false)
  })
})
