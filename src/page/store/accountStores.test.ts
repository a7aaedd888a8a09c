import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { ada, signUp } from '../../../test/support/account.ts'
import { combo, openStores, type Stores } from '../../../test/support/stores.ts'
import type { ConfigMacro, ConfigValue } from '../../contract/profile.ts'
import { desktop } from '../desktop.ts'
import { webService } from '../sdk/webService.ts'
import { logOut } from '../UI/Components/center/logOut.ts'
import { painted } from './pictures/keyColours.ts'

vi.mock('../utils/timeFunc.ts', () => import('../../../test/support/quickTime.ts'))

const KEYBOARD = 'qv200_k104_0534'

let stores: Stores
beforeAll(async () => {
  stores = await openStores([KEYBOARD])
  await signUp(desktop())
})
afterAll(() => stores.close())
beforeEach(async () => {
  stores.toastStore.closeErr()
  await webService.userLogin(ada.email, ada.password)
})

const names = () => stores.configStore.configList.map(({ name }) => name)

it('a logout takes the profiles and macros of the user away, from the keyboard too; one that fails does nothing', async () => {
  const { control, deviceStore, macroStore, toastStore, userStore } = stores
  await deviceStore.createNewConfigToCurrentAndSave('Mine', '')
  await macroStore.newMacro(macroStore.macroList)

  await control.written(KEYBOARD)
  await control.webFault('/account/logout', 'cut')
  await logOut()
  expect(toastStore.errMsg).toBe('网络连接失败')
  expect([userStore.user?.name, deviceStore.currentConfig.name]).toEqual([ada.name, 'Mine'])
  expect(await control.written(KEYBOARD)).toEqual([])

  await logOut()
  expect(userStore.user).toBeUndefined()
  expect(names()).toEqual([deviceStore.currentConfig.name])
  expect(names()).not.toContain('Mine')
  await vi.waitFor(() => expect(macroStore.macroList.macros).toEqual([]), 15_000)
  expect(macroStore.currentSelectMacro).toBeUndefined()

  await webService.userLogin(ada.email, ada.password)
  await vi.waitFor(() => expect(macroStore.macroList.macros).toHaveLength(1), 15_000)
})

it('uploads what was changed again, as the one that the server knows', async () => {
  const { configStore, deviceStore } = stores
  await deviceStore.createNewConfigToCurrentAndSave('Old', '')
  await configStore.uploadConfigs()
  // The profile in use is in memory from before the upload.
  await deviceStore.renameCurrentConfig({ name: 'New' })
  await configStore.uploadConfigs()
  await configStore.downloadConfigs()
  expect(names().filter((name) => name === 'New' || name === 'Old')).toEqual(['New'])
})

it('a restored profile is not saved over by what the keyboard holds', async () => {
  const { configStore, deviceStore } = stores
  const disable = (original: number) => deviceStore.setKeyConfig({ type: 'forbidden', original })
  await deviceStore.createNewConfigToCurrentAndSave('Backed up', '')
  await configStore.uploadConfigs()
  await disable(4)
  await configStore.downloadConfigs()
  await disable(5)
  await configStore.getConfigListFromDB()
  expect(configStore.configList.find(({ name }) => name === 'Backed up')?.value).toEqual([])
  expect(deviceStore.currentConfig.value).toHaveLength(2)
})

it.each([false, true])('a logout gives a layer no profile of another (Fn layer: %s)', async (isFn) => {
  const { deviceStore } = stores
  await logOut()
  await deviceStore.setIsFnMode(!isFn)
  await deviceStore.setKeyConfig(combo(26, 82))
  await deviceStore.setIsFnMode(isFn)
  await webService.userLogin(ada.email, ada.password)
  await deviceStore.setKeyConfig(combo(4, 5))
  await logOut()
  const { currentConfig } = deviceStore
  await deviceStore.setIsFnMode(false)
  expect(currentConfig).toMatchObject({ name: isFn ? 'K104 0534_Fn' : 'K104 0534', value: [] })
})

it.each(['picture', 'effect'])(
  'a restored %s can be chosen, and the one on the keys becomes a new profile',
  async (what) => {
    const { configStore, deviceStore } = stores
    const change = (rgb: number) =>
      what === 'picture'
        ? deviceStore.setLightPic(painted(deviceStore.currentLightPic ?? [], [{ hid: 10, rgb }]))
        : deviceStore.setLightSetting({ type: 'LightAlwaysOn', value: 4, rgb })
    await deviceStore.createNewConfigToCurrentAndSave(what, '')
    await deviceStore.setLightSetting({ type: 'LightUserPicture', value: 4, option: '1' })
    await change(0xff0000)
    await configStore.uploadConfigs()
    const backedUp = configStore.configList.find(({ name }) => name === what)
    await change(0x0000ff)
    await configStore.downloadConfigs()
    expect(deviceStore.currentConfig.name).toBe('K104 0534')
    await change(0x00ff00)
    await configStore.getConfigListFromDB()
    expect(configStore.configList).toContainEqual(backedUp)
  },
)

it.each(['upload', 'share'])('what the %s made the user’s is not saved over after the logout', async (how) => {
  const { configStore, deviceStore, macroStore, shareStore } = stores
  const press = (value: number) =>
    (['down', 'up'] as const).map((action) => ({ type: 'keyboard' as const, action, value }))
  const record = (key: number) => macroStore.addEvents(press(key)) && macroStore.saveMacro()
  await logOut()
  await record(4)
  await deviceStore.createNewConfigToCurrentAndSave(`Before the ${how}`, '')
  const [macro, profile] = [macroStore.currentSelectMacro, configStore.configList.at(-1)]
  if (!macro || !profile) throw new Error('Nothing was made.')

  await webService.userLogin(ada.email, ada.password)
  macroStore.setCurrentSelectMacro(macro)
  if (how === 'upload') await configStore.uploadConfigs()
  else await Promise.all([shareStore.shareMacro(macro, ''), shareStore.shareConfig(profile, '')])
  expect(macroStore.currentSelectMacro?.user?.name).toBe(ada.name)
  await logOut()
  await record(27)
  await deviceStore.setKeyConfig(combo(4, 5))

  await webService.userLogin(ada.email, ada.password)
  await Promise.all([macroStore.refreshMacroList(), configStore.getConfigListFromDB()])
  expect(macroStore.macroList.macros.find(({ localId }) => localId === macro.localId)?.value).toEqual(macro.value)
  expect(configStore.configList.find(({ localId }) => localId === profile.localId)?.value).toEqual([])
})

it('a logout that empties the editor leaves no macro selected', async () => {
  const { macroStore } = stores
  await logOut()
  await macroStore.newMacro(macroStore.macroList)
  const ofNobody = macroStore.currentSelectMacro
  await webService.userLogin(ada.email, ada.password)
  macroStore.setCurrentSelectMacro(ofNobody)
  await logOut()
  expect(macroStore.currentSelectMacro).toBeUndefined()
})

it('takes a shared profile over, without lights that the keyboard lacks or macros that are too long', async () => {
  const { configStore, deviceStore, shareStore, toastStore } = stores
  const deviceType = deviceStore.currentDev?.deviceType
  const events = Array(500).fill({ type: 'keyboard', action: 'down', value: 4 })
  const long: ConfigMacro = { type: 'ConfigMacro', original: 4, macro: events, macroType: 'on_off', repeatCount: 1 }
  const share = (name: string, isRgb: boolean, value: ConfigValue[] = []) => {
    const layout = { light: { isRgb, types: [] }, reportRate: [] }
    const config = { ...deviceStore.currentConfig, localId: undefined, name, value, light: { type: 'LightWave' } }
    return shareStore.shareConfig({ ...config, deviceType: deviceType && { ...deviceType, layout } }, '')
  }
  await share('Shared 1', true, [long])
  await share('Shared 2', false)
  await share('Shared 3', true)
  await shareStore.configs.fill()
  for (const item of shareStore.configs.shown.list.slice(0, 3)) await shareStore.downloadSharedConfig(item)
  expect(toastStore.errMsg).toBe('宏过长与当前设备不适配')
  expect(shareStore.configs.shown.list.slice(0, 3).map(({ downloadTimes }) => downloadTimes)).toEqual([1, 1, 0])
  const lights = configStore.configList.filter(({ name }) => name.startsWith('Shared')).map(({ light }) => light.type)
  expect(lights).toEqual(['LightWave', 'LightOff'])
})

it('takes no profile of a mouse with a level beyond its sensor', async () => {
  const { deviceStore, shareStore } = stores
  await stores.select('common_mouse')
  const levels = { Crawling: [1, 800], Racing: [800, 0xffff], Usual: [800, 0] }
  for (const [name, dpi] of Object.entries(levels))
    await shareStore.shareConfig(
      { ...deviceStore.currentConfig, localId: undefined, name, dpi, light: { type: 'LightOff' } },
      '',
    )
  await shareStore.configs.fill()
  for (const item of shareStore.configs.shown.list) await shareStore.downloadSharedConfig(item)
  expect(names().filter((name) => name in levels)).toEqual(['Usual'])
  await stores.select(KEYBOARD)
})

it('lets go of a login that the server no longer knows', async () => {
  const { configStore, control, deviceStore, shareStore, toastStore, userStore } = stores
  await deviceStore.createNewConfigToCurrentAndSave('Left behind', '')
  await control.webFault('/account', 'answer', { times: 2, body: { errCode: 3, errMsg: '服务器session错误' } })
  await configStore.downloadConfigs()
  expect(toastStore).toMatchObject({ errMsg: '请登录后尝试', errType: 'info' })
  await vi.waitFor(() => expect(userStore.user).toBeUndefined(), 15_000)
  // The keyboard keeps what it holds, but edits must not go into a profile of the user.
  await expect.poll(() => deviceStore.currentConfig.name).toBe('K104 0534')
  await shareStore.shareMacro({} as never, '')
  expect(toastStore.errMsg).toBe('请先登录')
})

it('a device that is selected while the server ends the login lets go of the user’s profile too', async () => {
  const { configStore, control, deviceStore } = stores
  await stores.select('common_mouse')
  await deviceStore.createNewConfigToCurrentAndSave('Of her mouse', '')
  await stores.select(KEYBOARD)
  await control.webFault('/account/download', 'answer', { body: { errCode: 3, errMsg: '服务器session错误' } })
  await control.webFault('/account/logout', 'stall')
  await control.webAsked()
  await configStore.downloadConfigs()
  await expect.poll(() => control.webAsked()).toContain('/account/logout')
  await stores.select('common_mouse')
  expect(deviceStore.currentConfig.name).toBe('Of her mouse')
  await control.webMend()
  await expect.poll(() => deviceStore.currentConfig.name).toBe('commonMouse')
  await stores.select(KEYBOARD)
})

it.each(['Hers', 'K104 0534'])('after a login that the server ended, the next puts %s in use', async (name) => {
  const { configStore, control, deviceStore } = stores
  const showSlot = (option: string) => deviceStore.setLightSetting({ type: 'LightUserPicture', value: 4, option })
  const stored = () => configStore.getConfigListFromDB().then(() => configStore.configList)
  // The keyboard gives it back as a combination.
  const lockScreen = { type: 'ConfigFunction', original: 6, key: '锁屏' } as const
  await deviceStore.createNewConfigToCurrentAndSave('Hers', '')
  await deviceStore.setKeyConfig(combo(4, 5))
  await deviceStore.setKeyConfig(lockScreen)
  await showSlot('1')
  await deviceStore.setLightPic(painted(deviceStore.currentLightPic ?? [], [{ hid: 10, rgb: 0xff0000 }]))
  // The keys show another picture than the profile's.
  await showSlot('2')
  const before = await stored()

  await control.webFault('/account', 'answer', { times: 2, body: { errCode: 3, errMsg: '服务器session错误' } })
  await configStore.downloadConfigs()
  await expect.poll(() => deviceStore.currentConfig.name).toBe('K104 0534')
  await stores.untilLoaded()
  // An edit stays with what took its place; reading the keyboard again is none.
  if (name === 'Hers') await deviceStore.loadCurrentConfig()
  else await deviceStore.setKeyConfig(combo(5, 6))
  await webService.userLogin(ada.email, ada.password)
  await deviceStore.returnToUsersProfile()
  expect(deviceStore.currentConfig.name).toBe(name)
  // Looking at a slot moves no picture there.
  await showSlot('2')
  const isBack = name === 'Hers'
  expect((await stored()).slice(0, isBack ? undefined : -1)).toEqual(before)
  await deviceStore.setKeyConfig(combo(7, 8))
  if (isBack) expect((await stored()).at(-1)?.value).toContainEqual(lockScreen)
})

it('the user’s profile comes back with its light, though the keyboard did not tell it, and on no other layer', async () => {
  const { configStore, control, deviceStore } = stores
  const endLogin = async () => {
    await control.webFault('/account', 'answer', { times: 2, body: { errCode: 3, errMsg: '服务器session错误' } })
    await configStore.downloadConfigs()
    await expect.poll(() => deviceStore.currentConfig.name).toBe('K104 0534')
    await stores.untilLoaded()
    await webService.userLogin(ada.email, ada.password)
    await deviceStore.returnToUsersProfile()
  }
  await deviceStore.setCurrentProfile(1)
  await deviceStore.createNewConfigToCurrentAndSave('Second', '')
  await deviceStore.setCurrentProfile(0)
  await deviceStore.createNewConfigToCurrentAndSave('First', '')
  const { light } = deviceStore.currentConfig
  await control.fault(KEYBOARD, 'silence', { command: 0x87 })
  await endLogin()
  expect(deviceStore.currentConfig).toMatchObject({ name: 'First', light })

  // The page doesn't hear of the change.
  await control.breakStream('vendor')
  await control.switchProfile(KEYBOARD, 1)
  await endLogin()
  expect(deviceStore.currentConfig.name).toBe('K104 0534')
})
