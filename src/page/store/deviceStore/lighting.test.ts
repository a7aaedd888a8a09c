import { afterAll, beforeAll, expect, it, vi } from 'vitest'
import { openStores, type Stores } from '../../../../test/support/stores.ts'
import type { UserPicItem } from '../../../contract/profile.ts'
import { DBService } from '../../sdk/DBService/index.ts'
import { painted } from '../pictures/keyColours.ts'

vi.mock('../../utils/timeFunc.ts', () => import('../../../../test/support/quickTime.ts'))

const SLOTS = 'qv500_k97_1215'
const [A, B] = [4, 5]

let stores: Stores
beforeAll(async () => {
  stores = await openStores([SLOTS, 'qv200_k104_0534'])
})
afterAll(() => stores.close())

const lit = (picture: UserPicItem[] = []) => picture.filter(({ rgb }) => rgb).map(({ hid }) => hid)
const paint = (hid: number) =>
  stores.deviceStore.setLightPic(painted(stores.deviceStore.currentLightPic ?? [], [{ hid, rgb: 0x102030 }]))

it('leaves a profile its picture while another slot is looked at, until that is saved', async () => {
  const { deviceStore } = stores
  const show = (option: string) => deviceStore.setLightSetting({ type: 'LightUserPicture', value: 4, option })
  const pictures = () => ({
    name: deviceStore.currentConfig.name,
    shown: lit(deviceStore.currentLightPic),
    kept: lit(deviceStore.currentConfig.lightPic),
  })
  await stores.select(SLOTS)
  await deviceStore.createNewConfigToCurrentAndSave('Mine', '')
  await show('2')
  await deviceStore.setLightPicSimple({ hid: B, rgb: 1 }, 1)
  await show('1')
  await deviceStore.setLightPicSimple({ hid: A, rgb: 1 }, 0)
  await show('2')
  await stores.reselect()
  expect(pictures()).toEqual({ name: 'Mine', shown: [B], kept: [A] })
  await deviceStore.saveLightPic()
  await stores.reselect()
  expect(pictures()).toEqual({ name: 'Mine', shown: [B], kept: [B] })
})

it('leaves the slot that is looked at its picture when a profile is made', async () => {
  const { control, deviceStore } = stores
  await stores.select(SLOTS)
  await deviceStore.setLightSetting({ type: 'LightUserPicture', value: 4, option: '1' })
  const before = await control.memory(SLOTS, 'picture/0')
  await deviceStore.createNewConfigToCurrentAndSave('Another', '')
  expect(await control.memory(SLOTS, 'picture/0')).toEqual(before)
  expect(lit(deviceStore.currentConfig.lightPic)).toEqual([A])
})

it.each(['LightUserPicture', 'LightWave'])(
  'stays in use beside a dark slot, and puts its picture back into the slot of its own: %s',
  async (type) => {
    const { configStore, control, deviceStore } = stores
    const show = (option: string) => deviceStore.setLightSetting({ type: 'LightUserPicture', value: 4, option })
    const slots = () => Promise.all([0, 1, 2].map((slot) => control.memory(SLOTS, `picture/${slot}`)))
    await stores.select(SLOTS)
    await deviceStore.createNewConfigToCurrentAndSave(type, '')
    await show('2')
    await paint(type === 'LightWave' ? 6 : 7)
    const { localId, lightPic } = deviceStore.currentConfig
    await show('3')
    if (type === 'LightWave') await deviceStore.setLightSetting({ type, value: 4 })
    await stores.reselect()
    expect(deviceStore.currentConfig.localId).toBe(localId)

    await deviceStore.createNewConfigToCurrentAndSave('Between', '')
    const before = await slots()
    for (const profile of configStore.configList)
      if (profile.localId === localId) await deviceStore.setCurrentConfig(profile)
    expect([deviceStore.currentConfig.light?.option, lit(deviceStore.currentLightPic)]).toEqual(['2', lit(lightPic)])
    expect(await slots()).toEqual(before)
  },
)

it('knows its profile again after a picture of which the keyboard took a part', async () => {
  const { control, deviceStore } = stores
  await stores.select('qv200_k104_0534')
  await deviceStore.createNewConfigToCurrentAndSave('Partly', '')
  await control.fault('qv200_k104_0534', 'refuse', { after: 3 })
  expect(await paint(A)).toBe(false)
  await stores.reselect()
  expect([deviceStore.currentConfig.name, lit(deviceStore.currentLightPic)]).toEqual(['Partly', [A]])
})

it('keeps the profile of a layer when the keys were painted on another, and makes a new one after a reset', async () => {
  const { deviceStore } = stores
  await stores.select('qv200_k104_0534')
  await deviceStore.createNewConfigToCurrentAndSave('First', '')
  await paint(A)
  await deviceStore.setCurrentProfile(1)
  await paint(B)
  await deviceStore.setCurrentProfile(0)
  await stores.reselect()
  expect(deviceStore.currentConfig.name).toBe('First')
  await deviceStore.setReportRate(1000)
  await deviceStore.setReset()
  expect(deviceStore.currentConfig.name).toBe('K104 0534')
})

it.each(['qv200_k104_0534', 'marl_k87_0020'])('keeps the pictures of two equal keyboards apart: %s', async (model) => {
  const { control, deviceStore } = stores
  await stores.select(model)
  const first = deviceStore.currentSelectIndex
  const { length } = deviceStore.deviceArr
  const second = await control.plug(model)
  await stores.meetDevices(length + 1)
  const paintOn = async (index: number, hid: number) => {
    deviceStore.setCurrentSelectIndex(index)
    await stores.untilLoaded()
    await paint(hid)
  }
  await paintOn(first, A)
  await deviceStore.renameCurrentConfig({ name: 'Games' })
  await paintOn(length, B)
  await deviceStore.renameCurrentConfig({ name: 'Work' })
  await paintOn(first, 6)
  expect(deviceStore.currentConfig.name).toBe('Games')
  await paintOn(length, 7)
  const profiles = (await DBService.getConfigs({ type: 'keyboard' })).filter(
    ({ deviceType }) => deviceType?.name === model,
  )
  const pictures = profiles.map(({ name, lightPic }) => [name, lit(lightPic).sort()])
  expect(Object.fromEntries(pictures)).toMatchObject({ Games: [A, 6], Work: [B, 7] })
  await control.unplug(second)
})

it('finds the profiles of two equal keyboards of which one has only a name', async () => {
  const { control, deviceStore } = stores
  const model = 'qv300_k87_0536'
  await stores.select(model)
  const first = deviceStore.currentSelectIndex
  const { length } = deviceStore.deviceArr
  const second = await control.plug(model)
  await stores.meetDevices(length + 1)
  const nameAt = async (index: number) => {
    deviceStore.setCurrentSelectIndex(index)
    await stores.untilLoaded()
    return deviceStore.currentConfig.name
  }
  await paint(A)
  await deviceStore.renameCurrentConfig({ name: 'Games' })
  await nameAt(length)
  await deviceStore.renameCurrentConfig({ name: 'Work' })
  expect([await nameAt(first), await nameAt(length), await nameAt(first)]).toEqual(['Games', 'Work', 'Games'])
  await control.unplug(second)
})

it('knows its profile again on a keyboard whose keys are only on or off', async () => {
  const { deviceStore } = stores
  await stores.select('marl_k87_0020')
  const { currentConfig, currentLightPic = [] } = deviceStore
  const lightPic = painted(currentLightPic, [{ hid: A, rgb: 0x102030 }])
  await deviceStore.setCurrentConfig(
    await DBService.saveConfig({ ...currentConfig, localId: undefined, name: 'Coloured', lightPic }),
  )
  await stores.reselect()
  expect(deviceStore.currentConfig.name).toBe('Coloured')
})

it('remembers what was set for an effect, whatever ends it, and nothing that was refused', async () => {
  const { control, deviceStore } = stores
  await stores.select(SLOTS)
  const breath = { type: 'LightBreath', value: 2, speed: 1, rgb: 0x123456, dazzle: false }
  await deviceStore.setLightSetting(breath)
  await control.fault(SLOTS, 'refuse', { command: 0x07 })
  expect(await deviceStore.setLightSetting({ ...breath, value: 3 })).toBe(false)
  await deviceStore.createNewConfigToCurrentAndSave('Other', '')
  expect(deviceStore.currentConfig.light?.type).toBe('LightAlwaysOn')
  expect(deviceStore.getLightLocal('LightBreath')).toEqual(breath)

  // This one came with the profile.
  const { light } = deviceStore.currentConfig
  await deviceStore.setLightSetting(breath)
  expect(deviceStore.getLightLocal('LightAlwaysOn')).toEqual(light)
})

it('goes on with the brightness that was sent last, where a keyboard does not report it', async () => {
  const { control, deviceStore } = stores
  const SILENT = 'marl_k68a_0019'
  const shown = () => deviceStore.currentConfig.light
  await stores.select(SILENT)
  await deviceStore.setLightSetting({ type: 'LightBreath', value: 2, speed: 1 })
  await stores.reselect()
  expect(shown()).toMatchObject({ type: 'LightBreath', value: 2 })

  // Its own keys choose an effect that the page never set.
  await control.overwrite(SILENT, 'light', 0, [3])
  await control.vendor([0, 4, 0, 0])
  await expect.poll(shown).toMatchObject({ type: 'LightNeon', value: 6 })

  await deviceStore.setCurrentConfig({ ...deviceStore.currentConfig, light: { type: 'LightBreath', value: 4 } })
  await stores.reselect()
  expect(shown()).toMatchObject({ type: 'LightBreath', value: 4 })
})
