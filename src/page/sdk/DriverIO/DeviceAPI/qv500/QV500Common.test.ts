import { afterAll, beforeAll, describe, expect, test, vi } from 'vitest'
import { type Devices, macro, openDevices } from '../../../../../../test/support/devices.ts'
import { CheckSumType } from '../../../../../contract/driver.ts'
import type { ConfigValue, KeyMagnetismFast, LightSetting } from '../../../../../contract/profile.ts'
import type { QV500Common } from './QV500Common.ts'

vi.mock('../../../../utils/timeFunc.ts', () => import('../../../../../../test/support/quickTime.ts'))

const MAGNETIC = 'qv500_k68_2057'
const WIDE = 'qv3121_wide_2152'
const DOT_DISPLAY = 'qv500_k98d_2061'
const A = 4
const S = 22
const ENTER = 40

let devices: Devices
beforeAll(async () => {
  devices = await openDevices()
})
afterAll(() => devices.close())

/** By kind of lights: what the option byte says, and what is read back differently. */
test.each<[model: string, light: LightSetting, option: number, readAs?: Partial<LightSetting>]>([
  ['qv500_k84_2006', { type: 'LightWave', value: 4, speed: 1, option: 'up', rgb: 0xffffff, dazzle: false }, 0x37],
  ['qv500_k66_2108', { type: 'LightBreath', value: 4, speed: 1, rgb: 0x123456, dazzle: true }, 7],
  ['qv500_k67_2132', { type: 'LightBreath', value: 4, speed: 1, rgb: 0x123456, dazzle: true }, 8],
  ['qv500_k64_2134_single', { type: 'LightBreath', value: 4, speed: 1, rgb: 1, dazzle: false }, 0, { dazzle: true }],
  ['qv500_k98r_2141_single', { type: 'LightMusicFollow2', value: 4, option: 'upright', rgb: 1, dazzle: true }, 0],
  [
    'qv500_k68s_2140_single',
    { type: 'LightMusicFollow2', value: 4, option: 'upright', rgb: 1, dazzle: true },
    4,
    { dazzle: false },
  ],
  ['qv500_k82r_2150_single', { type: 'LightBreath', value: 4, speed: 1, rgb: 1, dazzle: false }, 3, { rgb: 0x00ff00 }],
])('%s shows %o by %i', async (model, light, option, readAs) => {
  const { name, device } = await devices.plug<QV500Common>(model)
  expect(await device.setLightSetting(light)).toBe(true)
  expect((await devices.control.memory(name, 'light'))?.[3]).toBe(option)
  expect(await device.getLightSetting()).toEqual({ ...light, ...readAs })
})

test('music levels go out packed behind their own header over Bluetooth', async () => {
  const { name, device } = await devices.plug<QV500Common>(MAGNETIC, { by: 'bluetooth' })
  expect(await device.setMusicFollow(Array(32).fill(3), 0)).toBe(true)
  const [frame] = await devices.written(name, 0x0d, 0x56)
  expect(frame?.slice(0, 3)).toEqual([0x56, 0x0c, 0x0d])
})

test('a colour that was chosen on the keyboard is a preset of the model', async () => {
  const { device } = await devices.plug<QV500Common>('qv500_k83_2107')
  await device.writeFeatureCmd([0x07, 1, 4, 4, 0], CheckSumType.BIT8)
  expect(await device.getLightSetting()).toEqual({ type: 'LightAlwaysOn', value: 4, rgb: 0x007fff, dazzle: false })
})

describe('single keys', () => {
  /** With two spaces, the second at position 53. */
  const SPLIT = 'qv500_k69a_2020'
  const SPACE = 44
  const KEY = 0x13
  const MACRO = 0x16

  test('are written at their own place, on the layer that is named', async () => {
    const { name, device } = await devices.plug<QV500Common>(SPLIT)
    const space: ConfigValue = { type: 'combo', original: SPACE, index: 1, skey: 'alt', key: A, key2: 0 }
    expect(await device.setKeyConfigSimple(space, 2)).toBe(true)
    expect((await devices.control.memory(name, 'matrix/2'))?.slice(4 * 53, 4 * 53 + 4)).toEqual([0, 226, A, 0])
    expect(await device.setFnKeyConfigSimple(space, 0)).toBe(true)
    expect([await device.getKeyConfig(0), await device.getKeyConfig(2), await device.getFnKeyConfig(0)]).toEqual([
      [],
      [space],
      [space],
    ])
    expect(await device.setKeyConfigSimple({ ...space, index: 7 })).toBe(false)
  })

  test('a macro goes out before its key, in as few pages as it fills, into a slot that no key runs', async () => {
    const { name, device } = await devices.plug<QV500Common>(SPLIT)
    expect(await device.setKeyConfigSimple(macro(A, S))).toBe(true)
    const second = macro(S, ...Array(10).fill(A))
    expect(await device.setKeyConfigSimple(second, 1)).toBe(true)
    const reports = await devices.written(name, KEY, MACRO)
    expect(reports.map((report) => report.slice(0, 5))).toEqual([
      [MACRO, 0, 0, 56, 1],
      [KEY, 0, expect.any(Number), 0, 0],
      [MACRO, 1, 0, 56, 0],
      [MACRO, 1, 1, 56, 1],
      [KEY, 1, expect.any(Number), 0, 0],
    ])
    const changed = macro(A, ENTER)
    expect(await device.setKeyConfigSimple(changed)).toBe(true)
    expect(changed.macroIndex).toBe(2)
    expect(await device.getKeyConfig(0, true)).toEqual([changed])
    expect(await device.getKeyConfig(1)).toEqual([second])
  })

  test('the fifty-first macro is refused, unless its key has one', async () => {
    const { name, device } = await devices.plug<QV500Common>(SPLIT)
    const used = device.keys.filter(({ original, index }) => original >= A && original < 0xe0 && !index).slice(0, 51)
    const last = used.pop()?.original ?? 0
    expect(await device.setKeyConfig(used.map(({ original }) => macro(original, S)))).toBe(true)
    await devices.control.written(name)
    await expect(device.setFnKeyConfigSimple(macro(last, A), 0)).rejects.toThrow('宏最多写入50条')
    expect(await devices.written(name, 0x15, MACRO)).toEqual([])
    expect(await device.setKeyConfigSimple(macro(A, ENTER))).toBe(true)
  })

  test('a macro that did not arrive leaves its key as it was', async () => {
    const { name, device } = await devices.plug<QV500Common>(SPLIT)
    await device.getAllLayerMacros()
    await devices.control.fault(name, 'refuse', { command: MACRO })
    await expect(device.setKeyConfigSimple(macro(A, S))).rejects.toThrow('写入宏失败')
    expect(await devices.written(name, KEY)).toEqual([])
    expect(await device.setKeyConfigSimple(macro(A, S))).toBe(true)
    expect(await device.getKeyConfig(0, true)).toMatchObject([macro(A, S)])
  })
})

test('a board with 160 positions takes a matrix in eleven pages, for the profile in use', async () => {
  const { name, device } = await devices.plug<QV500Common>(WIDE)
  await device.setCurrentProfile(2)
  await device.getAllLayerMacros()
  await devices.control.written(name)
  expect(await device.setKeyConfig([macro(A, S)], 1)).toBe(false)
  expect(await device.setKeyConfig([macro(A, S)], 2)).toBe(true)
  const pages = await devices.written(name, 0x09)
  expect(pages.map((page) => page[4])).toEqual([0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10])
  expect(pages[10]?.slice(0, 8)).toEqual([0x09, 2, 0xf8, 1, 10, 0, 0, 0xf1])
  expect(await device.getKeyConfig(2, true)).toMatchObject([macro(A, S)])
})

describe('magnetic switches', () => {
  test('take a setting, the board its preset and fast keys', async () => {
    const { name, device } = await devices.plug<QV500Common>(MAGNETIC)
    expect(await device.getMLEDversion()).toBe(0x0105)
    expect(await device.setMagnetismMode({ mode: 'normal', option: 'normal', original: A, travel: 12 }, 4)).toBe(true)
    expect(await device.setKeyMagnetismReport(true)).toBe(true)
    expect(await device.setKeyMagnetismReport(false)).toBe(true)
    const sent = await devices.written(name, 0x1a, 0x1b)
    expect(sent.map((report) => report.slice(0, 5))).toEqual([
      [0x1a, 4, 1, 0, 12],
      [0x1b, 1, 0, 0, 0],
      [0x1b, 0, 0, 0, 0],
    ])

    expect(await device.setKeyMagnetismMode({ mode: 'gaming', keyboardDisable: true })).toBe(true)
    expect(await device.getKeyMagnetismMode()).toEqual({ mode: 'gaming', keyboardDisable: true })
    const empty: KeyMagnetismFast = { hid: 0, lightSpeedMode: false }
    const fast: KeyMagnetismFast[] = [{ hid: A, lightSpeedMode: true }, empty, { hid: S, lightSpeedMode: false }, empty]
    expect(await device.setKeyMagnetismFast(fast)).toBe(true)
    expect(await device.getKeyMagnetismFast()).toEqual(fast)
    expect(await device.setKeyMagnetismFast([])).toBe(false)

    await devices.control.fault(name, 'silence', { times: 3 })
    expect([
      await device.getKeyMagnetismMode(),
      await device.getKeyMagnetismFast(),
      await device.getMagnetismCalibrationValue(),
    ]).toEqual([undefined, undefined, undefined])
  })

  test('are calibrated key by key', async () => {
    const { device } = await devices.plug<QV500Common>(MAGNETIC)
    expect(await device.setKeyMagnetismCalibration(true)).toBe(true)
    expect(await device.setKeyMagnetismCalibration(false)).toBe(true)
    expect(await device.setKeyMagnetismCalibrationMaximum(true)).toBe(true)
    await vi.waitUntil(async () => (await device.getMagnetismCalibrationValue())?.[0] === 1, 15_000)
    expect(await device.setKeyMagnetismCalibrationMaximum(false)).toBe(true)
    const pressed = await device.getMagnetismCalibrationValue()
    expect(pressed).toHaveLength(128)
    expect(pressed?.[127]).toBe(0)
  })
})

describe('a screen', () => {
  test('shows its own effects, and those of all lights', async () => {
    const { name, device } = await devices.plug<QV500Common>(DOT_DISPLAY)
    const wave: LightSetting = { type: 'LightWave', value: 4, speed: 1, option: 'up', rgb: 0xffffff, dazzle: false }
    expect(await device.setOledEffect(wave)).toBe(true)
    expect(await device.getOledEffect()).toEqual(wave)
    expect(await device.setOledEffect({ type: 'LedClock' })).toBe(true)
    expect(await device.getOledEffect()).toEqual({ type: 'LedClock', value: 4 })
    expect(await device.setOledEffect({ type: 'LightOff' })).toBe(true)
    expect(await device.getOledEffect()).toEqual({ type: 'LightOff' })

    await devices.control.written(name)
    expect(await device.setOledEffect({ type: 'LightMusicFollow2', value: 4 })).toBe(true)
    expect(await device.setOLEDGIFOption({ name: '', option: 2, light: 3 })).toBe(true)
    const sent = await devices.written(name, 0x07, 0x2b, 0x2e)
    expect(sent.map((report) => report.slice(0, 2))).toEqual([
      [0x07, 22],
      [0x2e, 0x32],
    ])
  })

  test('a side light with a dot display counts its speed upwards', async () => {
    const { name, device } = await devices.plug<QV500Common>(DOT_DISPLAY)
    const wave: LightSetting = { type: 'LightWave', value: 2, speed: 3, option: 'down', rgb: 0xffffff, dazzle: true }
    expect(await device.setSLEDParam(wave)).toBe(true)
    expect((await devices.written(name, 0x08))[0]?.slice(0, 5)).toEqual([0x08, 4, 3, 2, 0x28])
    expect(await device.getSLEDParam()).toEqual({ ...wave, rgb: 0xfafffa })
  })
})

test('behind a receiver, the keyboard finds out its system by itself when it is told to', async () => {
  const { device } = await devices.plug<QV500Common>(MAGNETIC, { by: 'receiver' })
  expect(await device.getAutoOsen()).toBe(false)
  expect(await device.setAutoOsen(true)).toBe(true)
  expect(await device.getAutoOsen()).toBe(true)
})

/** 65,536 bytes that are not sent, then three packets, the last of them short. The first two bytes name the version. */
const image = new Uint8Array(0x10000 + 130).fill(7, 0x10000)

describe.each([
  { controller: 'screen', operation: 'oledUpgrade', version: 'getOLEDversion', boot: 0x30 },
  { controller: 'switches', operation: 'mledUpgrade', version: 'getMLEDversion', boot: 0x40 },
] as const)('the controller of the $controller', ({ operation, version, boot }) => {
  test('takes new firmware', async () => {
    const { name, device } = await devices.plug<QV500Common>(MAGNETIC)
    const progress: number[] = []
    expect(await device[operation](image, (done) => progress.push(done))).toBe(true)
    expect(progress).toEqual([0, 1 / 3, 2 / 3, 1])
    expect(await device[version]()).toBe(0x0707)
    const sum = 130 * 7
    const [end] = await devices.written(name, (boot + 1) | 0x80)
    expect(end?.slice(1, 5)).toEqual([sum & 0xff, sum >> 8, 0, 0])
  })

  test.each([
    ['does not enter its boot loader', { kind: 'refuse', command: boot }, undefined],
    ['is never ready', { kind: 'silence', command: boot | 0x80, times: 5 }, '升级失败请插拔键盘和屏幕重试'],
    ['loses a packet', { kind: 'refuse', command: 7, after: 1 }, '发送升级数据失败'],
    ['does not accept the end', { kind: 'silence', command: (boot + 1) | 0x80, times: 5 }, undefined],
  ] as const)('keeps its old one when it %s', async (_, { kind, ...fault }, message) => {
    const { name, device } = await devices.plug<QV500Common>(MAGNETIC)
    await devices.control.fault(name, kind, fault)
    const progress: number[] = []
    const outcome = await device[operation](image, (done) => progress.push(done)).catch((error) => error.message)
    expect(outcome).toBe(message ?? false)
    expect(progress).not.toContain(1)
    await devices.control.unplug(name)
  })

  test('is not asked to take a file that can be none', async () => {
    const { name, device } = await devices.plug<QV500Common>(MAGNETIC)
    expect(await device[operation](image.subarray(0, 0xffff), () => {})).toBe(false)
    expect(await device[operation](new Uint8Array(0x10000 + 64 * 0x8000), () => {})).toBe(false)
    expect(await devices.written(name, boot)).toEqual([])
  })
})
