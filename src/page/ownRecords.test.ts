import { expect, test } from 'vitest'
import { defaultMatrix } from '../catalogue/boards/deviceBoard.ts'
import type { KeyMatrixEntry } from '../catalogue/keyValue.ts'
import { driverOf, supportDev } from '../catalogue/supportDev.ts'
import type { ConfigMacro, ConfigRecord, ConfigValue } from '../contract/profile.ts'
import { configContent } from '../contract/schemas/profile.ts'
import { parseJson } from '../desktop/parseJson.ts'
import { decodeEntry } from './sdk/DriverIO/DeviceAPI/codec/keyEntry.ts'
import { keyAddresses } from './sdk/DriverIO/DeviceAPI/codec/keyMatrix.ts'
import { decodeMacro, encodeMacro } from './sdk/DriverIO/DeviceAPI/codec/macroBuffer.ts'
import { decodeMouseEntry, mouseButtons } from './sdk/DriverIO/DeviceAPI/codec/mouseEntry.ts'
import { settingOf, travelOf } from './UI/Components/magnetism_setting/travel.ts'
import { dynamicSetting, editOf } from './UI/Components/magnetism_setting/triggers.ts'

/** The schemas must take whatever this application makes, as a server or the database gives it back. */
function expectToComeBack(parts: Partial<ConfigRecord>) {
  const profile = { name: 'Mine', category: '', reportRate: 0, value: [], light: { type: 'LightOff' }, ...parts }
  const sent = JSON.stringify(profile)
  expect(JSON.parse(JSON.stringify(configContent.parse(parseJson(sent))))).toEqual(JSON.parse(sent))
}

const bytes = Array.from({ length: 256 }, (_, byte) => byte)
const key = { original: 4 }

test('every key of every model', () => {
  const models = new Map(
    supportDev.filter(({ name }) => driverOf(name)).map((row) => [defaultMatrix(row.name).join(), row]),
  )
  expect(models.size).toBeGreaterThan(100)
  for (const { name, type } of models.values()) {
    const keys = (type === 'mouse' ? mouseButtons : keyAddresses)(defaultMatrix(name))
    expectToComeBack({
      value: keys.map((key) => ({ ...key, type: 'combo', skey: 'none', key: key.original, key2: 0 })),
      lightPic: keys.map(({ original, index }) => ({ hid: original, index, rgb: 0xffffff })),
    })
  }
})

test.each([decodeEntry, decodeMouseEntry])('every kind of entry that a device can hold: %#', (decode) => {
  for (const rest of ['0,0,0', '0,1,0', '0,240,0', '1,0,0', '224,4,5', '255,255,254']) {
    const entries = bytes.map((kind) => [kind, ...rest.split(',').map(Number)] as unknown as KeyMatrixEntry)
    expectToComeBack({ value: entries.map((entry) => ({ ...key, ...decode(entry) }) as ConfigValue) })
  }
})

test('whatever a macro slot holds', () => {
  const value = bytes.map((byte): ConfigValue => {
    const { macroEvents: macro, repeatCount } = decodeMacro(Array(256).fill(byte))
    return { ...key, type: 'ConfigMacro', macro, repeatCount, macroType: 'repeat_times', macroIndex: byte }
  })
  expectToComeBack({ value })
})

test('a macro with a delay of less than a millisecond lets its key go', () => {
  const press = (action: string) => ({ type: 'keyboard', action, value: 4 })
  const macro = [press('down'), { type: 'delay', value: 0.4 }, press('up'), { type: 'delay', value: 99.5 }]
  const value = [{ ...key, type: 'ConfigMacro', macro, repeatCount: 1, macroType: 'repeat_times' }]
  const [item] = configContent.parse({ name: 'Shared', value }).value
  const buffer = encodeMacro({ macroEvents: (item as ConfigMacro).macro, repeatCount: 1 })
  expect(decodeMacro(buffer ?? []).macroEvents).toEqual([press('down'), press('up'), { type: 'delay', value: 100 }])
})

test('every effect of every menu', () => {
  const menus = new Set(supportDev.flatMap(({ layout, logoLayout }) => [layout, logoLayout]))
  for (const { type, maxValue, maxSpeed, options } of [...menus].flatMap((menu) => menu?.light.types ?? []))
    expectToComeBack({ logoLight: { type, value: maxValue, speed: maxSpeed, option: options?.at(-1), dazzle: true } })
})

test('every kind of switch setting', () => {
  const limits = { min: 0.1, max: 4, deadzoneMin: 0, deadzoneMax: 4, defalutDeadZone: 3.7 }
  const travel = travelOf('custom', undefined, limits)
  expectToComeBack({
    magnetismModes: [
      ...(['all', key] as const).map((target) => settingOf(travel, undefined, target, limits)),
      ...(['DKS', 'MT', 'TGL'] as const).map((kind) => dynamicSetting(kind, key, editOf([], 0, key), undefined)),
    ],
  })
})
