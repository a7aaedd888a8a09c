import { beforeAll, expect, test, vi } from 'vitest'
import { driverOf, supportDev } from '../../../../catalogue/supportDev.ts'
import type { DesktopConnection } from '../../../../contract/desktop.ts'
import type { DeviceTypeRecord } from '../../../../contract/device.ts'
import { type CheckSumType, DangleDevType } from '../../../../contract/driver.ts'
import type { ConfigValue, UserPicItem } from '../../../../contract/profile.ts'
import { Bus } from '../../../../standIn/bus.ts'
import { connectDesktop } from '../../../desktop.ts'
import { res } from '../../../res/index.ts'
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
  check: (device: DeviceObject) => Promise<string[]>,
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
    found.push(...(await check(device)).map((fault) => `${name}: ${fault}`))
    device.dispose()
    bus.unplug(name)
  }
  return found
}

const shownKeys = ({ name }: DeviceTypeRecord) => res.键鼠坐标.get(name).layout
const nameOf = (value: number, index = 0) => `${value}/${index}`
const pictureEffect = ({ layout }: DeviceTypeRecord) =>
  layout?.light.types.find(({ type }) => type === 'LightUserPicture')

/** The keys on the screen that have a place in the matrix. */
const wiredKeys = (device: DeviceObject) =>
  device.keys.filter((key) =>
    shownKeys(device.deviceType).some(({ value, index }) => nameOf(value, index) === nameOf(key.original, key.index)),
  )

test('every key of every model can be given another meaning, on its profile and on its Fn layer', async () => {
  const check = async (device: DeviceObject) => {
    const list = wiredKeys(device).map((key): ConfigValue => ({ ...key, type: 'forbidden' }))
    await device.setKeyConfig(list)
    await device.setFnKeyConfig(list, 0)
    const held = [await device.getKeyConfig(0, true), await device.getFnKeyConfig(0, true)]
    return held.flatMap(({ length }) => (length && length === list.length ? [] : `${length} of ${list.length} keys`))
  }
  expect(await faults(shownKeys, check)).toEqual([])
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

test('every key can be painted, in each picture slot of the menu on its own', async () => {
  const check = async (device: DeviceObject) => {
    const effect = pictureEffect(device.deviceType)
    if (!effect || device.type !== 'keyboard') return []
    const keys = wiredKeys(device).map(({ original, index }): UserPicItem => ({ hid: original, index, rgb: 0x112233 }))
    const slots = [...(effect.options ?? [undefined]).entries()]
    for (const [dark, option] of slots) {
      await device.setLightSetting({ type: effect.type, option })
      await device.setLightPic(keys.slice(dark))
    }
    const wrong: string[] = []
    for (const [dark, option] of slots) {
      await device.setLightSetting({ type: effect.type, option })
      const lit = (await device.getLightPic())?.filter(({ rgb }) => rgb).length
      if (lit !== keys.length - dark) wrong.push(`slot ${option} has ${lit} of ${keys.length - dark} keys`)
    }
    return wrong
  }
  expect(await faults((row) => [shownKeys(row), pictureEffect(row)], check)).toEqual([])
})
