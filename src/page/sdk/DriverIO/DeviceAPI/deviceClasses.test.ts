import { beforeAll, describe, expect, onTestFinished, test, vi } from 'vitest'
import { type Devices, macro, openDevices } from '../../../../../test/support/devices.ts'
import type { StartInfo } from '../../../../contract/desktop.ts'
import { type ConfigValue, type LightSetting, MouseKey } from '../../../../contract/profile.ts'
import type { PlugOptions } from '../../../../standIn/control.ts'
import { startInfo } from '../../../desktop.ts'
import { vendorSubject } from '../usb/vendorEvents.ts'
import { Common } from './Common.ts'
import type { KeyboardDevice, MouseDevice } from './DeviceInterface.ts'
import { Orvane } from './orvane.ts'
import { DU108 } from './quor/DU108.ts'
import { QUOR_3098 } from './quor/QUOR_3098.ts'
import { QUOR_MARL } from './quor/QUOR_MARL.ts'
import { QuorCommon } from './quor/QuorCommon.ts'
import { QV200Common } from './qv200/QV200Common.ts'
import { DeviceRefusal } from './refusal.ts'
import { Marl } from './sonix/Marl.ts'

vi.mock('../../../utils/timeFunc.ts', async (original) => ({
  ...(await original<object>()),
  // The simulated devices need no waits, only time to restart.
  sleep: async (ms: number) => {
    waits.push(ms)
    if (ms >= 500) await new Promise((resolve) => setTimeout(resolve, ms / 100))
  },
  timeOutFUNC: <T>(operation: T) => operation,
}))

/** The milliseconds that the code asked to wait. */
const waits: number[] = []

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
async function plug(line: Line, by: PlugOptions['by'] = 'cable') {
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
      line === 'Orvane' ? lit.map(({ hid }) => ({ hid, rgb: 0xc8c8c8 })) : lit,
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
const disabled = (original: number): ConfigValue => ({ type: 'forbidden', original })

const QV500 = 'qv500_k68_2057'
const WIDE = 'qv3121_wide_2152'
const ZU3016V = 'zu3016v_k61_1199'
const RO100 = 'ro100_k98_0551'
const MOUSE = 'common_mouse'
const LIGHT_O = 'marl_k84_0016'
const LIGHT_P = 'marl_k84_0025'

/** Two pages, and two packets of firmware behind what each boot loader leaves out. */
const frame = { frameNum: 1, currentFrame: 0, frameDelay: 0, layer: 0, imgDataArr: Array(100).fill(1) }
const colourFrame = { ...frame, left: 0, top: 0, right: 5, bottom: 10 }
const keyFrame = { ...frame, picArr: Array(30).fill({ hid: A, rgb: 1 }) }
const firmware = (skipped: number) => [new Uint8Array(skipped + 100).fill(3), () => {}]

type Wait = [device: string, operation: keyof KeyboardDevice | keyof MouseDevice | '_setMacro', values: unknown[]]
type Setting = { by?: PlugOptions['by']; platform?: StartInfo['platform'] }

describe('the firmware gets its time', () => {
  /** A question takes 10 ms before the request and 5 before the reply. */
  const ASK = 15
  const slot = [new Uint8Array(256).fill(1), 0]
  const mac: Setting = { platform: 'darwin' }
  const bluetooth: Setting = { by: 'bluetooth' }

  test.for<[...Wait, ms: number, Setting?]>([
    ['Orvane', 'setCurrentProfile', [0], 10 + 500],
    ['Orvane', 'setLightSetting', [steady], 10],
    ['Orvane', 'setSLEDParam', [steady], 500 + 500],
    ['Orvane', 'getKeyConfig', [0, true], ASK + 7 * 100],
    ['Orvane', 'setFnKeyConfig', [[], 0], 9 * 10 + 50],
    ['QuorCommon', 'setCurrentProfile', [0], 10],
    ['QuorCommon', 'setReportRate', [500], 10 + 100],
    ['QuorCommon', 'setReportRate', [500], 10 + 1000, mac],
    ['QUOR_MARL', 'setLightSetting', [steady], 100 + 100],
    ['QUOR_MARL', 'setLightPic', [[]], 7 * 20 + 100],
    ['QUOR_3098', 'setLightSetting', [steady], 500 + 100],
    ['QV200Common', 'setLightSetting', [steady], 500 + 500],
    ['QV200Common', 'setReportRate', [500], 10 + 1000],
    ['QV200Common', 'setDeBounce', [3], 10 + 500],
    ['QV200Common', 'setKeyConfig', [[]], 9 * 10 + 1000],
    ['QV200Common', '_setMacro', slot, 5 * 10 + 1000],
    ['QV200Common', 'setScreen', [[1, 2, 3, 4]], 0],
    ['QV200Common', 'getMLEDversion', [], 10 + 100],
    ['QV200Common', 'setTFTLCDData', [{ ...frame, isGIF: false }], 0],
    ['QV200Common', 'setTFTLCDData', [{ ...frame, isGIF: true }], 2 * 1],
    ['QV200Common', 'setTFTLCDData', [{ ...frame, isGIF: true }], 2 * 5, { by: 'receiver' }],
    [QV500, 'setTFTLCDData', [{ ...frame, isGIF: true }], 2 * (15 + 5 + 60), bluetooth],
    [QV500, 'getTFTLCDDataRGBImg', ['16', colourFrame], 10 + 100],
    [QV500, 'setTFTLCDDataRGBImg', ['16', colourFrame], 2 * 1],
    [QV500, 'setUserGif', [keyFrame], 2 * (50 + 1), bluetooth],
    [QV500, 'setKeyConfigSimple', [disabled(A)], 10 + 500],
    [QV500, 'setKeyConfigSimple', [disabled(A)], 10 + 50, { platform: 'win32' }],
    [QV500, '_setMacro', slot, 5 * 10 + 500],
    [QV500, 'setLightPicSimple', [{ hid: A, rgb: 1 }], 10],
    [QV500, 'setKeyMagnetismMode', [{ mode: 'gaming' }], 10 + 500],
    [QV500, 'setOledEffect', [steady], 500 + 500],
    [QV500, 'oledUpgrade', firmware(0x10000), 500 + 3000 + 100 + 1000],
    [QV500, 'mledUpgrade', firmware(0x10000), 500 + 3000 + 10 + 2 * 200 + 500 + 10],
    ['qv500_k98d_2061', 'setOledEffect', [steady], 500 + 500, { platform: 'win32' }],
    ['qv500_k98r_2141_single', 'setLightSetting', [steady], 500 + 1000],
    ['qv500_k82r_2150_single', 'setLightSetting', [steady], 500 + 500],
    [WIDE, 'setKeyConfig', [[]], 11 * 10 + 100],
    [WIDE, 'setKeyConfig', [[]], 11 * 10 + 1000, mac],
    [WIDE, 'setFnKeyConfig', [[], 0], 11 * 10 + 1000, mac],
    [ZU3016V, 'setFnKeyConfigSimple', [disabled(A), 0], 10 + 500],
    [ZU3016V, 'setLightSetting', [steady], 500 + 500],
    [RO100, 'setLightSetting', [steady], 500 + 500],
    [LIGHT_O, 'setReSet', [], 10 + 4000],
    [LIGHT_P, 'setLightSetting', [steady], 100 + 100],
    [LIGHT_P, 'setLightSetting', [steady], 800 + 800, mac],
    [MOUSE, 'setLightSetting', [steady], 500 + 500],
    [MOUSE, 'setKeyConfig', [[]], 9 * 10 + 500],
    [MOUSE, 'setKeyConfigSimple', [disabled(MouseKey.Back)], 10],
    [MOUSE, 'getFnKeyConfig', [0], ASK + 300],
    [MOUSE, '_setMacro', slot, 5 * 10 + 500],
  ])('%s: %s', async ([kind, operation, values, ms, { by = 'cable' as const, platform = 'linux' } = {}]) => {
    Object.assign(startInfo(), { platform })
    const { name, device } = await (kind in classes ? plug(kind as Line, by) : devices.plug(kind, { by }))
    onTestFinished(async () => {
      Object.assign(startInfo(), { platform: 'linux' })
      // On Windows every keyboard counts as busy after a key was written.
      vendorSubject.next({ type: '停止', devType: 'keyboard' })
      device.dispose()
      await control.unplug(name)
    })
    await device.getCurrentProfile()
    waits.length = 0
    expect(await Reflect.get(device, operation)(...values)).toBeTruthy()
    expect(waits.reduce((sum, wait) => sum + wait, 0)).toBe(ms)
  })

  test.each([
    [MODEL, 0x10000, [1000, 1000, 5, 1000, 5]],
    [RO100, 0x8080, [1000, 1000, 5000, 20, 20]],
  ])('%s: in its boot loader', async (model, skipped, expected) => {
    const { device } = await devices.plug(model)
    waits.length = 0
    expect(await device.upgrade(new Uint8Array(skipped + 100), () => {})).toBe(true)
    // It is looked for every 500 ms, however long it takes to come.
    expect(waits.filter((ms) => ms !== 500)).toEqual(expected)
  })
})

describe('reports that change nothing that can be read back', () => {
  const levels = Array.from({ length: 32 }, (_, i) => i % 7)
  const first = levels.slice(0, 3)

  test.each<[Line, music: number[], screen: number[]]>([
    ['Orvane', [14, 0, 0, 0, 0, 0, 0, 0xf1, ...first], [15, 9, 8, 7, 6, 0, 0, 0xd2]],
    ['Common', [13, 0, 0, 0, 0, 0, 0, 0xf2, ...first], [15, 9, 8, 7, 6, 0, 0, 0xd2]],
    ['QuorCommon', [13, 0, 0, 0, 0, 0, 0, 0xf2, ...first], [14, 9, 8, 7, 6, 0, 0, 0xd3]],
  ])('%s follows music and the screen', async (line, music, screen) => {
    const { name, device } = await plug(line)
    expect([await device.setMusicFollow(levels, 0), await device.setScreen([9, 8, 7, 6])]).toEqual([true, true])
    const sent = await control.written(name)
    expect([sent[0]?.slice(0, 11), sent[1]?.slice(0, 8)]).toEqual([music, screen])
  })

  test('the first line keeps a game mode for each profile', async () => {
    const { name, device } = await plug('Orvane')
    expect(await device.setMode('gaming', 1)).toBe(true)
    expect(await control.memory(name, 'mode/1')).toEqual([1])
    expect([await device.getMode(0), await device.getMode(1)]).toEqual(['normal', 'gaming'])
  })

  test('the first line keeps its options but power saving, and tells its charge', async () => {
    const { name, device } = await plug('Orvane')
    const options = { winKeyLockControl: true, ledOff: true, keyboardFnKeyMatrix: true }
    expect(await device.setKeyboardOption({ ...options, powerSaveMode: true })).toBe(true)
    expect(await control.memory(name, 'options/0')).toEqual([0x11, 1, 0])
    expect(await device.getKeyboardOption()).toMatchObject({ ...options, system: false })
    await control.battery(name, 40, 1)
    expect(await device.getBattery()).toEqual({ battery: 40, status: 'charging' })
  })

  test('the generic keyboard announces 448 bytes of keys, and each page of a picture by its header', async () => {
    const { name, device } = await plug('Common')
    await device.setKeyConfig([])
    expect((await written(name, 0x09)).map((page) => page.slice(2, 4))).toEqual(Array(9).fill([0xc0, 1]))
    const everyKey = device.keys.map(({ original, index }) => ({ hid: original, index, rgb: 0x010101 }))
    await device.setLightPic(everyKey)
    const pages = (await written(name, 0x0c)).slice(0, 4)
    expect(pages.map((page) => [page[4], page[8]])).toEqual([
      [0, 0],
      [0, 1],
      [1, 0],
      [1, 1],
    ])
  })
})

test.each<[Line, 'getKeyConfig' | 'getLightPic', command: number]>([
  ['Orvane', 'getKeyConfig', 0x86],
  ['Marl', 'getLightPic', 0x89],
  ['QV200Common', 'getKeyConfig', 0x89],
  ['QV200Common', 'getLightPic', 0x8c],
])('%s: %s takes a reply that is cut off for none', async (line, operation, command) => {
  const { name, device } = await plug(line)
  await control.fault(name, 'cut', { command })
  const read = () => device[operation]().catch(() => undefined)
  expect(await read()).toBeUndefined()
  expect(await read()).toBeDefined()
})

test('an entry of a wrong length leaves its key alone, and one without a name outlives other edits', async () => {
  const { device } = await plug('QV200Common')
  const foreign: ConfigValue = { type: 'ConfigUnknown', original: S, value: [0, 0xe4, A, 0] }
  await device.setKeyConfig([{ type: 'ConfigUnknown', original: A, value: [1, 2, 3, 4, 5, 6] }, foreign])
  await device.setKeyConfig([...(await device.getKeyConfig(0, true)), disabled(ENTER)])
  expect(await device.getKeyConfig(0, true)).toEqual([foreign, disabled(ENTER)])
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

  test('a macro that is too long for a slot is refused before anything is sent', async () => {
    const { name, device } = await plug('QV200Common')
    const list = [macro(A, S), macro(S, ...Array(50).fill(A))]
    await expect(device.setKeyConfig(list)).rejects.toThrow(new DeviceRefusal('宏过长与当前设备不适配'))
    expect(await written(name, MACRO_PAGE, MATRIX_PAGE)).toEqual([])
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

  test('a full device frees the keys first, so that none runs a slot while it is written', async () => {
    const { name, device } = await plug('QV200Common')
    const many = (key: number) => Array.from({ length: 20 }, (_, i) => macro(A + i, key))
    await device.setKeyConfig(many(S))
    await control.fault(name, 'refuse', { command: MACRO_PAGE, after: 7 })
    await expect(device.setKeyConfig([...many(ENTER), other])).rejects.toThrow('写入宏失败')
    expect(await device.getKeyConfig(0, true)).toEqual([other])
    await device.setKeyConfig(many(S))
    expect(await device.setKeyConfig(many(ENTER))).toBe(true)
    const held = await device.getKeyConfig(0, true)
    expect(held.toSorted((a, b) => a.original - b.original)).toMatchObject(many(ENTER))
  })

  test('the same macro on the same key of two layers comes to share a slot', async () => {
    const { device } = await plug('QV200Common')
    await device.setKeyConfig([macro(A, S)])
    await device.setFnKeyConfig([macro(A, S)], 0)
    await device.setFnKeyConfig([macro(A, S), other], 0)
    expect(device.allLayerConfigs?.map(({ slot }) => slot)).toEqual([0, 0])
  })

  test('a layer with a macro that is not answered is not read', async () => {
    const { name, device } = await plug('QV200Common')
    await device.setKeyConfig([macro(A, S)])
    await control.fault(name, 'silence', { command: 0x8b, times: 6 })
    await expect(device.getKeyConfig(0, true)).rejects.toThrow('did not answer')
    const [first, second] = await device.readAllLayers()
    expect([first?.value, second?.value]).toEqual([undefined, []])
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

  test('brings a Sonix keyboard back from its boot loader', async () => {
    const { name, device } = await devices.plug('marl_k87_0003', { inBootLoader: true })
    expect(device.deviceType).toMatchObject({ name: 'help', vid: 0x0c45, pid: 0x7040 })
    expect(await device.upgrade(image.subarray(0x10000), () => {})).toBe(true)
    expect(await control.memory(name, 'version/keyboard')).toEqual([2, 3])
    await expect.poll(async () => (await control.devices()).find((it) => it.name === name)?.path).toMatch(/cable$/)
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
