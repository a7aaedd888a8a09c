import { beforeAll, expect, test, vi } from 'vitest'
import { defaultMatrix } from '../../../../catalogue/boards/deviceBoard.ts'
import type { KeyLayoutEntry } from '../../../../catalogue/boards/drawing.ts'
import { driverOf, supportDev } from '../../../../catalogue/supportDev.ts'
import type { DesktopConnection } from '../../../../contract/desktop.ts'
import type { DeviceTypeRecord, LightTypeItem } from '../../../../contract/device.ts'
import { type CheckSumType, DangleDevType } from '../../../../contract/driver.ts'
import type { ConfigValue, KeyAddress, LightSetting, UserPicItem } from '../../../../contract/profile.ts'
import { Bus } from '../../../../standIn/bus.ts'
import type { Hardware } from '../../../../standIn/firmware/hardware.ts'
import { connectDesktop } from '../../../desktop.ts'
import { res } from '../../../res/index.ts'
import { positionOf } from './codec/keyMatrix.ts'
import type { DeviceObject, KeyboardDevice } from './DeviceInterface.ts'
import { modelDevice } from './modelDevice.ts'

vi.mock('../../../utils/timeFunc.ts', async () => ({
  ...(await import('../../../../../test/support/quickTime.ts')),
  sleep: async () => {},
}))

/** The simulated devices without a service before them: there are a thousand to get through. */
const bus = new Bus({ changed() {}, vendor() {} })

beforeAll(() => {
  const deviceService = {
    sendMsg: (path: string, report: Uint8Array, check: CheckSumType) =>
      bus.write(path, DangleDevType.DANGLEDEVTYPENONE, report, check, false).then(() => true),
    readMsg: (path: string) => bus.read(path),
  }
  connectDesktop({ start: { platform: 'linux' }, desktop: { deviceService } } as unknown as DesktopConnection)
})

/** What `check` finds wrong with the models that a class drives; of those that are alike in `kind`, one is tried. */
async function faults(
  kind: (row: DeviceTypeRecord) => unknown,
  check: (device: DeviceObject, hardware: Hardware) => Promise<string[]>,
): Promise<string[]> {
  const driven = supportDev.filter(({ name }) => driverOf(name))
  const rows = new Map(driven.map((row) => [JSON.stringify([driverOf(row.name), kind(row)]), row]))
  expect(rows.size).toBeGreaterThan(20)
  const found: string[] = []
  for (const row of rows.values()) {
    const name = `${row.name} ${row.id}`
    bus.plug({ name, id: row.id, by: 'cable', battery: 0, charging: 0, online: true, inBootLoader: false })
    bus.device(name).reset()
    const device = modelDevice({ ...row, devAddr: `simulated/${name}/cable` }) as DeviceObject
    found.push(...(await check(device, bus.device(name))).map((fault) => `${name}: ${fault}`))
    device.dispose()
    bus.unplug(name)
  }
  return found
}

const DISPLAY = -1
/** The first keyboard's picture has a number pad, which its firmware's matrix lacks. */
const isMerePicture = (model: string, { value, keyName }: KeyLayoutEntry) =>
  value === DISPLAY || (model === 'orvane' && /^num/i.test(keyName))

const shownKeys = ({ name }: DeviceTypeRecord) =>
  res.键鼠坐标.get(name).layout.filter((key) => !isMerePicture(name, key))
const board = (row: DeviceTypeRecord) => [shownKeys(row), defaultMatrix(row.name)]
const addressOf = ({ value, index }: KeyLayoutEntry): KeyAddress => ({ original: value, index })
const pictureEffect = ({ layout }: DeviceTypeRecord) =>
  layout?.light.types.find(({ type }) => type === 'LightUserPicture')

/** The names of the keys that are not among those that a device holds. */
const lacking = (keys: KeyLayoutEntry[], held: KeyAddress[]) =>
  keys.filter((key) => positionOf(held, addressOf(key)) === undefined).map(({ keyName }) => keyName.replace('\n', ' '))

test('every key of every model can be given another meaning, on its profile and on its Fn layer', async () => {
  const check = async (device: DeviceObject) => {
    const keys = shownKeys(device.deviceType)
    const list = keys.map((key): ConfigValue => ({ ...addressOf(key), type: 'forbidden' }))
    await device.setKeyConfig(list)
    await device.setFnKeyConfig(list, 0)
    return [
      ...lacking(keys, await device.getKeyConfig(0, true)).map((key) => `${key} can't be reassigned`),
      ...lacking(keys, await device.getFnKeyConfig(0, true)).map((key) => `Fn + ${key} can't be reassigned`),
    ]
  }
  expect(await faults(board, check)).toEqual([])
})

test('every model shows each effect of its menus', async () => {
  const check = async (device: DeviceObject) => {
    const { layout, logoLayout } = device.deviceType
    const { setSLEDParam, getSLEDParam } = device as KeyboardDevice
    const missing: string[] = []
    for (const [menu, set, get] of [
      [layout, device.setLightSetting, device.getLightSetting],
      [logoLayout, setSLEDParam, getSLEDParam],
    ] as const) {
      for (const { type } of menu?.light.types ?? []) {
        await set({ type })
        // The main light stands for all lights in the effects that are streamed.
        const shown = await (/Music|Screen/.test(type) ? device.getLightSetting() : get())
        if (shown?.type !== type) missing.push(`${menu === layout ? 'light' : 'side light'} ${type}`)
      }
    }
    return missing
  }
  expect(await faults(({ layout, logoLayout }) => [layout, logoLayout], check)).toEqual([])
})

/** The settings between which each control of the lighting page lets the user choose for an effect. */
function choicesOf(effect: LightTypeItem, isRgb: boolean): Record<string, Partial<LightSetting>[]> {
  const { minValue, maxValue, minSpeed, maxSpeed, options = [], rgb, dazzle } = effect
  return {
    brightness: minValue === undefined ? [] : [{ value: minValue }, { value: maxValue }],
    speed: minSpeed === undefined ? [] : [{ speed: minSpeed }, { speed: maxSpeed }],
    options: options.map((option) => ({ option })),
    colour: isRgb && rgb ? [{ rgb: 0x112233 }, { rgb: 0x445566 }] : [],
    dazzle: isRgb && dazzle ? [{ dazzle: true }, { dazzle: false }] : [],
  }
}

test('each choice that a menu offers changes the report', async () => {
  const check = async (device: DeviceObject, { written }: Hardware) => {
    const { layout, logoLayout } = device.deviceType
    const idle: string[] = []
    for (const [menu, set] of [
      [layout?.light, device.setLightSetting],
      [logoLayout?.light, (device as KeyboardDevice).setSLEDParam],
    ] as const)
      for (const effect of menu?.types ?? [])
        for (const [control, choices] of Object.entries(choicesOf(effect, !!menu?.isRgb))) {
          const reports = new Set<string>()
          for (const choice of choices) {
            await set({ type: effect.type, value: 1, speed: 1, rgb: 0x112233, ...choice })
            reports.add(written.splice(0).slice(-1).join())
          }
          if (reports.size < choices.length)
            idle.push(`${menu === layout?.light ? 'light' : 'side light'} ${effect.type} ${control}`)
        }
    return idle
  }
  expect(await faults(({ layout, logoLayout }) => [layout, logoLayout], check)).toEqual([])
})

test('every key can be painted, in each picture slot of the menu on its own', async () => {
  const check = async (device: DeviceObject) => {
    const effect = pictureEffect(device.deviceType)
    if (!effect || device.type !== 'keyboard') return []
    const keys = shownKeys(device.deviceType)
    const picture = keys.map(({ value, index }): UserPicItem => ({ hid: value, index, rgb: 0x112233 }))
    const slots = [...(effect.options ?? [undefined]).entries()]
    for (const [dark, option] of slots) {
      await device.setLightSetting({ type: effect.type, option })
      await device.setLightPic(picture.slice(dark))
    }
    const wrong: string[] = []
    for (const [dark, option] of slots) {
      await device.setLightSetting({ type: effect.type, option })
      const lit = (await device.getLightPic())?.flatMap(({ hid, index, rgb }) => (rgb ? { original: hid, index } : []))
      wrong.push(...lacking(keys.slice(dark), lit ?? []).map((key) => `${key} stays dark in slot ${dark + 1}`))
      if (lacking(keys.slice(0, dark), lit ?? []).length < dark) wrong.push(`slot ${dark + 1} shows another's picture`)
    }
    return wrong
  }
  expect(await faults((row) => [board(row), pictureEffect(row)], check)).toEqual([])
})
