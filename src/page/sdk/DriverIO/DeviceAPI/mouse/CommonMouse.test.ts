import { afterAll, beforeAll, describe, expect, test, vi } from 'vitest'
import { type Devices, macro, openDevices } from '../../../../../../test/support/devices.ts'
import { type ConfigValue, MouseKey } from '../../../../../contract/profile.ts'
import type { CommonMouse } from './CommonMouse.ts'

vi.mock('../../../../utils/timeFunc.ts', () => import('../../../../../../test/support/quickTime.ts'))

const MODEL = 'common_mouse'
const DPI_BUTTON = 0x13000000
const SHIFT = 225

let devices: Devices
beforeAll(async () => {
  devices = await openDevices()
})
afterAll(() => devices.close())

const buttons: ConfigValue[] = [
  { type: 'ConfigChangeToMouseBtn', original: MouseKey.Left, key: MouseKey.Right },
  { type: 'combo', original: MouseKey.Right, skey: 'shift', key: 4, key2: 0 },
  macro(MouseKey.Middle, 4, 5),
  { type: 'forbidden', original: MouseKey.Back },
  { type: 'ConfigFunction', original: DPI_BUTTON, key: 'dpi_shift', value: [19, 7, 4, 9] },
]

/** The levels 2, 3, 4, 5 and 6 as they begin the report on each link. */
const musicFrames = {
  cable: [[0x0d, 0, 0, 0, 0, 0, 0, 0xf2, 2, 3, 4, 5]],
  receiver: [
    [0xfe, 16, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0],
    [0x0d, 0x32, 0x54, 0x06, 0, 0, 0, 0, 0, 0, 0, 0],
  ],
  bluetooth: [[0x56, 0x0c, 0x0d, 0x32, 0x54, 0x06, 0, 0, 0, 0, 0, 0]],
}

describe.each(['cable', 'receiver', 'bluetooth'] as const)('a mouse by %s', (by) => {
  let name: string
  let mouse: CommonMouse

  beforeAll(async () => {
    ;({ name, device: mouse } = await devices.plug<CommonMouse>(MODEL, { by }))
    return async () => {
      mouse.dispose()
      await devices.control.unplug(name)
    }
  })

  test('keeps its buttons, on every layer', async () => {
    expect(await mouse.getFirmwareVersion()).toBeGreaterThan(0)
    expect(await mouse.getCurrentProfile()).toBe(0)
    const written = buttons.map((item) => expect.objectContaining(item))
    expect(await mouse.setKeyConfig(structuredClone(buttons))).toBe(true)
    expect(await mouse.getKeyConfig(0, true)).toEqual(written)
    expect(await mouse.setFnKeyConfig(structuredClone(buttons), 0)).toBe(true)
    expect(await mouse.getFnKeyConfig(0)).toEqual(written)
    expect((await devices.control.memory(name, 'matrix/0'))?.slice(0, 24)).toEqual(
      [
        [0, 0, 241, 0],
        [0, SHIFT, 4, 0],
        [9, 1, 0, 0],
        [0, 0, 243, 0],
        [0, 0, 0, 0],
        [19, 7, 4, 9],
      ].flat(),
    )
  })

  test('takes one button at a time', async () => {
    await mouse.setKeyConfig([])
    const forward = macro(MouseKey.Forward, 6)
    expect(await mouse.setKeyConfigSimple(forward)).toBe(true)
    expect(await mouse.setFnKeyConfigSimple({ type: 'forbidden', original: MouseKey.Left }, 0)).toBe(true)
    expect(await mouse.getKeyConfig()).toEqual([forward])
    expect(await mouse.getKeyConfig(0, true)).toEqual([forward])
    expect(await mouse.getFnKeyConfig(0)).toContainEqual({ type: 'forbidden', original: MouseKey.Left })
    const itself = { type: 'combo', original: MouseKey.Forward, skey: 'none', key: MouseKey.Forward, key2: 0 } as const
    expect(await mouse.setKeyConfigSimple(itself)).toBe(true)
    expect(await mouse.getKeyConfig(0, true)).toEqual([])
    await devices.control.written(name)
    expect(await mouse.setKeyConfigSimple({ type: 'forbidden', original: MouseKey.Dpi })).toBe(false)
    expect(await devices.control.written(name)).toEqual([])
  })

  test('keeps its stages, sensor and rates', async () => {
    const stages = [400, 800, 0, 2400, 3200, 4800, 6400, 26_000]
    const colours = [0xff0000, 0x010203, 0, 0xffffff, 1, 2, 3, 4]
    const sensor = {
      xSensitivity: 50,
      ySensitivity: 60,
      buttonChange: 1,
      wheelToButton: 2,
      buttonToWheel: 3,
      liftCutOff: 1,
      angelSnap: 0,
      DPIStage: [8, 7, 6, 5, 4, 3, 2, 1],
    }
    expect([
      await mouse.setCurrentProfile(2),
      await mouse.setDPI(stages),
      await mouse.setDpiColor(colours),
      await mouse.setMousePARAM(sensor),
      await mouse.setReportRate(250),
      await mouse.setDeBounce(7),
    ]).toEqual(Array(6).fill(true))
    expect(await mouse.getDpi()).toEqual(stages)
    expect(await mouse.getDpiColor()).toEqual(colours)
    expect(await mouse.getMousePARAM()).toEqual(sensor)
    expect([await mouse.getReportRate(), await mouse.getDeBounce()]).toEqual([250, 7])
    await mouse.setCurrentProfile()
    expect([await mouse.getReportRate(), (await mouse.getDpi())?.[1]]).toEqual([1000, 800])
  })

  test('shows its light and follows music', async () => {
    const light = { type: 'LightWave', value: 3, speed: 1, option: 'up', dazzle: true }
    expect(await mouse.setLightSetting(light)).toBe(true)
    expect(await mouse.getLightSetting()).toEqual({ ...light, rgb: 0 })
    const levels = Array.from({ length: 40 }, (_, i) => (i < 8 ? i % 7 : 0))
    await devices.control.written(name)
    expect(await mouse.setMusicFollow(levels, 4, by === 'receiver')).toBe(true)
    const sent = await devices.written(name, 0xfe, 0x0d, 0x56)
    expect(sent.map((report) => report.slice(0, 12))).toEqual(musicFrames[by])
  })

  test('is as new after a reset', async () => {
    expect(await mouse.setReSet()).toBe(true)
    expect(await mouse.getKeyConfig(0, true)).toEqual([])
    expect(await mouse.getAllLayerMacros()).toEqual([])
  })
})

test('a refused report is told, and a missing answer gives nothing', async () => {
  const { name, device: mouse } = await devices.plug<CommonMouse>(MODEL)
  await devices.control.fault(name, 'refuse', { times: 2 })
  expect([await mouse.setLightSetting({ type: 'LightOff' }), await mouse.setCurrentProfile(3)]).toEqual([false, false])
  expect(mouse.currentProfile).toBeUndefined()
  await devices.control.fault(name, 'silence')
  await expect(mouse.setDPI([800])).rejects.toThrow('which profile')
  await mouse.getCurrentProfile()
  await devices.control.fault(name, 'silence', { times: 3 })
  expect([await mouse.getReportRate(), await mouse.getDpi()]).toEqual([undefined, undefined])
  await expect(mouse.getKeyConfig()).rejects.toThrow('did not answer')
  mouse.dispose()
})
