import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { startTestServer, type TestServer } from '../../../test/support/webServer.ts'
import type { ConfigRecord } from '../../contract/profile.ts'
import { Database } from '../database/database.ts'
import { Account } from './account.ts'

const user = { id: 7, name: 'Ada', gender: 'female', email: 'ada@example.org', company: 'lintaver' }
const profile: ConfigRecord = {
  name: 'Mine',
  category: '',
  reportRate: 1000,
  value: [],
  light: { type: 'LightOff' },
  isShared: false,
  hasUpload: false,
  needDelete: false,
}

let folder: string
let database: Database
let server: TestServer
let account: Account

beforeEach(async () => {
  folder = mkdtempSync(join(tmpdir(), 'account-'))
  database = new Database(join(folder, 'db'), 'lintaver')
  const model = {
    vid: 1,
    pid: 2,
    usage: 2,
    usagePage: 1,
    type: 'keyboard',
    support_onboard: 2,
    needLock: false,
  } as const
  const more = {
    group: 'lintaver',
    company: 'lintaver',
    layer: 0,
    fnLayer: 0,
    devAddr: -1,
    venderAddr: '',
    is24: false,
  }
  await database.connect([1, 2].map((id) => ({ ...model, ...more, id, name: `k${id}`, displayName: `K${id}` })))
  server = await startTestServer({
    '/login': {
      headers: { 'Set-Cookie': 'session=secret; Path=/; HttpOnly' },
      body: { errCode: 0, data: { user: { ...user, deviceTypes: [] } } },
    },
    '/logout': { body: { errCode: 0 } },
    '/register': { body: { errCode: 4, errMsg: { message: 'the mailbox has been registered' } } },
  })
  account = new Account(server.address, 'lintaver', database)
})
afterEach(async () => {
  server.close()
  await database.close()
  rmSync(folder, { recursive: true })
})

test('a login lasts until the logout, and its cookie goes with every request', async () => {
  expect(await account.userLogin(user.email, 'password')).toMatchObject({ errCode: 0, data: user })
  expect(await database.getCurrentUser()).toEqual(user)
  await account.userLogout()
  expect(await database.getCurrentUser()).toBeUndefined()
  expect(server.asked.map(({ path, cookie }) => [path, cookie])).toEqual([
    ['/login', undefined],
    ['/logout', 'session=secret'],
  ])
})

test('refusals carry the text of the server, silence that of the network', async () => {
  const refusal = { errCode: 'mailboxTaken' }
  expect(await account.userRegister('Ada', 'female', user.email, 'password')).toMatchObject(refusal)
  expect(await account.uploadConfigs()).toMatchObject({ errCode: 'noLogin' })
  const nowhere = new Account('', 'lintaver', database)
  expect(await nowhere.userLogin(user.email, 'password')).toEqual({ errCode: 'noAnswer' })
})

test('an upload sends what is new, notes its ids on the server and removes what was deleted', async () => {
  await account.userLogin(user.email, 'password')
  const kept = await database.saveConfig(profile)
  const deleted = await database.saveConfig({ ...profile, serverId: 40, needDelete: true })
  await database.saveConfig({ ...profile, needDelete: true })
  server.answers['/upload_configs'] = { status: 500, body: {} }
  expect((await account.uploadConfigs()).errCode).not.toBe(0)

  const configServerIdArr = [{ localId: kept.localId, serverId: 41 }]
  server.answers['/upload_configs'] = { body: { errCode: 0, data: { configServerIdArr, macroServerIdArr: [] } } }
  expect(await account.uploadConfigs()).toMatchObject({ errCode: 0 })
  const sent = { configs: [{ localId: kept.localId }], macros: [], needDeleteConfigIds: [40], needDeleteMacroIds: [] }
  expect(server.asked.at(-1)?.body).toMatchObject(sent)
  await account.uploadConfigs()
  expect(server.asked.at(-1)?.body).toMatchObject({ configs: [], needDeleteConfigIds: [] })

  // The server's copy comes back into the row that it was made from.
  const configs = [
    { name: 'Changed elsewhere', value: [], serverId: 41, deviceType: { id: 1 } },
    { name: 'New', serverId: 42 },
  ]
  server.answers['/download_configs'] = { body: { errCode: 0, data: { configs, macros: [] } } }
  await account.downloadConfigs()
  const found = await database.getConfigs({ type: 'keyboard', company: 'lintaver', userId: user.id })
  expect(found).toMatchObject([{ localId: kept.localId, name: 'Changed elsewhere', hasUpload: true, user }])
  expect(deleted.localId).toBeDefined()
})

test('a shared profile becomes one of the user, with dates as points in time', async () => {
  await database.connect([])
  const shared = {
    id: 9,
    describe: 'Fast',
    downloadTimes: 3,
    createAt: '2024-05-01T00:00:00Z',
    updatedAt: '2024-05-01T00:00:00Z',
  }
  const configs = [{ ...shared, config: { name: 'Theirs', value: [], serverId: 5, deviceType: { id: 2 } } }]
  server.answers['/shared_config_list'] = { body: { errCode: 0, data: { configs, configsCount: 11 } } }
  server.answers['/download_config'] = { body: { errCode: 0 } }
  const { data } = await account.getSharedConfigList('count', 0, { group: 'lintaver', type: 'keyboard' })
  expect(data).toMatchObject({ itemCount: 11, shareList: [{ createAt: Date.UTC(2024, 4, 1), downloadTimes: 3 }] })
  const [item] = data?.shareList ?? []
  if (item) await account.downloadSharedConfig(item)
  expect(server.asked.at(-1)).toMatchObject({ path: '/download_config', body: { sharedId: 9 } })
  const [stored] = await database.getConfigs({ type: 'keyboard', company: 'lintaver' })
  expect(stored).toMatchObject({ name: 'Theirs' })
  expect(stored?.serverId).toBeUndefined()
})

test('each model of the user is reported once', async () => {
  server.answers['/upload_user_devices'] = { body: { errCode: 0 } }
  const [first, second] = await database.getDeviceTypes({})
  if (!first || !second) throw new Error('The catalogue is missing.')
  await account.addUserDevice(first)
  await account.userLogin(user.email, 'password')
  for (const device of [first, first, second]) await account.addUserDevice(device)
  const reports = server.asked.filter(({ path }) => path === '/upload_user_devices')
  expect(reports.map(({ body }) => body)).toMatchObject([{ devices: [{ id: 1 }] }, { devices: [{ id: 1 }, { id: 2 }] }])
})
