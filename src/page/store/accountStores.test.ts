import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { openStores, type Stores } from '../../../test/support/stores.ts'
import { startTestServer, type TestServer } from '../../../test/support/webServer.ts'
import type { ConfigMacro, ConfigRecord } from '../../contract/profile.ts'
import { ioFunc } from '../sdk/index.ts'

vi.mock('../unitys/timeFunc.ts', () => import('../../../test/support/quickTime.ts'))

const user = { id: 7, name: 'Ada', gender: 'female', email: 'ada@example.org', company: 'lintaver' }
const done = (data?: object) => ({ body: { errCode: 0, data } })
const shared = (id: number, config: Partial<ConfigRecord>) => ({
  id,
  describe: 'Fast',
  downloadTimes: 3,
  createAt: '2024-05-01T00:00:00Z',
  updatedAt: '2024-05-01T00:00:00Z',
  config: { name: `Shared ${id}`, light: { type: 'LightWave' }, value: [], ...config },
})

let server: TestServer
let stores: Stores
beforeAll(async () => {
  server = await startTestServer({
    '/login': { headers: { 'Set-Cookie': 'session=secret; Path=/' }, ...done({ user }) },
    '/logout': done(),
    '/upload_user_devices': done(),
  })
  stores = await openStores(['qv200_k104_0534'], { account: server.address })
})
afterAll(async () => {
  await stores.close()
  server.close()
})
beforeEach(async () => {
  stores.toastStore.closeErr()
  await ioFunc.userLogin(user.email, 'password')
})

const bodyOf = (path: string) => server.asked.findLast((asked) => asked.path === path)?.body

it('shows the profiles and macros of whoever is logged in', async () => {
  const { configStore, deviceStore, macroStore, userStore } = stores
  expect(userStore.user).toEqual(user)
  await deviceStore.creatNewConfigToCurrentAndSave('Mine', '')
  await macroStore.newMacro(macroStore.macroList)
  expect(configStore.configList).toContainEqual(expect.objectContaining({ name: 'Mine', user }))

  await ioFunc.userLogout()
  expect(userStore.user).toBeUndefined()
  await vi.waitFor(() => expect(macroStore.macroList.macros).toEqual([]))
  expect(macroStore.currentSelectMacro).toBeUndefined()
  await vi.waitFor(() => expect(configStore.configList.map(({ name }) => name)).not.toContain('Mine'))

  await ioFunc.userLogin(user.email, 'password')
  await vi.waitFor(() => expect(macroStore.macroList.macros).toHaveLength(1))
})

it('uploads what was changed again, as the one that the server knows', async () => {
  const { configStore, deviceStore, macroStore } = stores
  await deviceStore.creatNewConfigToCurrentAndSave('Old', '')
  await macroStore.newFolder(macroStore.macroList)
  const [config, macro] = [deviceStore.currentConfig, macroStore.currentSelectMacro]
  server.answers['/upload_configs'] = done({
    configServerIdArr: configStore.configList.map(({ localId }) => ({
      localId,
      serverId: localId === config.localId ? 41 : 1,
    })),
    macroServerIdArr: [...macroStore.macroList.macros, macro].map((one) => ({ localId: one?.localId, serverId: 42 })),
  })
  await configStore.uploadConfigs()
  // The profile in use is in memory from before the upload, the macro is not.
  await deviceStore.renameCurrentConfig({ name: 'New' })
  await macroStore.refreshMacroList()
  const uploaded = macroStore.macroList.folders[0]?.macros[0]
  if (uploaded) await macroStore.renameMacro(uploaded, 'New')

  await configStore.uploadConfigs()
  expect(bodyOf('/upload_configs')).toMatchObject({
    configs: [{ localId: config.localId, serverId: 41, name: 'New' }],
    macros: [{ localId: macro?.localId, serverId: 42, name: 'New' }],
  })
  await configStore.uploadConfigs()
  expect(bodyOf('/upload_configs')).toMatchObject({ configs: [], macros: [] })
})

it.each([
  [0, 0],
  [11, 2],
])('shows %i shared profiles on %i pages', async (configsCount, pages) => {
  const { shareStore } = stores
  server.answers['/shared_config_list'] = done({ configs: [], configsCount })
  await shareStore.getConfigShareList('count', 0)
  expect(shareStore).toMatchObject({ configPageCount: pages, configPageType: 'count' })
  expect(bodyOf('/shared_config_list')).toMatchObject({ deviceType: 'keyboard' })
})

it('takes a shared profile over, without lights that the keyboard lacks', async () => {
  const { configStore, deviceStore, shareStore, toastStore } = stores
  const deviceType = deviceStore.currentDev?.deviceType
  const macro: ConfigMacro = { type: 'ConfigMacro', original: 4, macro: [], macroType: 'on_off', repeatCount: 1 }
  const long = { ...macro, macro: Array(500).fill({ type: 'keyboard', action: 'down', value: 4 }) }
  const other = {
    ...deviceType,
    layout: { light: { isRgb: !deviceType?.layout?.light.isRgb, types: [] }, reportRate: [] },
  }
  const configs = [
    shared(1, { deviceType }),
    shared(2, { deviceType: other as unknown as ConfigRecord['deviceType'] }),
    shared(3, { deviceType, value: [long] }),
  ]
  server.answers['/shared_config_list'] = done({ configs, configsCount: 3 })
  await shareStore.getConfigShareList('time', 0)
  // Nobody counts the downloads: there is no such answer.
  for (const item of shareStore.configShareList.slice(0, 2)) await shareStore.downloadSharedConfig(item)
  toastStore.closeErr()
  const [, , tooLong] = shareStore.configShareList
  if (tooLong) await shareStore.downloadSharedConfig(tooLong)
  expect(toastStore.errMsg).toBe('宏过长与当前设备不适配')
  expect(shareStore.configShareList.map(({ downloadTimes }) => downloadTimes)).toEqual([4, 4, 3])
  const lights = configStore.configList.filter(({ name }) => name.startsWith('Shared')).map(({ light }) => light.type)
  expect(lights).toEqual(['LightWave', 'LightOff'])
})

it('tells whether a profile was shared or renewed', async () => {
  const { deviceStore, shareStore, toastStore } = stores
  const config = deviceStore.currentConfig as ConfigRecord
  server.answers['/share_config'] = done({ server_id: 50 })
  await shareStore.shareConfig(config, 'Fast')
  expect(toastStore.errMsg).toBe('分享成功')
  server.answers['/share_config'] = done()
  await shareStore.shareConfig(config, 'Faster')
  expect(toastStore.errMsg).toBe('分享已更新')
})

it('lets go of a login that the server no longer knows', async () => {
  const { configStore, shareStore, toastStore, userStore } = stores
  const unknown = { body: { errCode: 3, errMsg: { message: '服务器session错误' } } }
  Object.assign(server.answers, { '/download_configs': unknown, '/logout': unknown })
  await configStore.downloadConfigs()
  expect(toastStore).toMatchObject({ errMsg: '请登录后尝试', errType: 'info' })
  await vi.waitFor(() => expect(userStore.user).toBeUndefined())
  await shareStore.shareMacro({} as never, '')
  expect(toastStore.errMsg).toBe('请先登录')
})
