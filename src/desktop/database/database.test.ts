import { spawnSync } from 'node:child_process'
import { mkdirSync, mkdtempSync, readdirSync, readFileSync, rmdirSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { createClient } from '@libsql/client/sqlite3'
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { DeviceTypeRecord } from '../../contract/device.ts'
import type { ConfigRecord, MacroRecord } from '../../contract/profile.ts'
import { closeClient } from './closeClient.ts'
import { Database } from './database.ts'

const model = (id: number, more: Partial<DeviceTypeRecord> = {}): DeviceTypeRecord => ({
  id,
  vid: 0x3151,
  pid: 0x4015,
  usage: 2,
  usagePage: 0xffff,
  name: `qv500_k84_${id}`,
  displayName: 'K84',
  type: 'keyboard',
  support_onboard: 2,
  group: 'lintaver',
  company: 'lintaver',
  needLock: false,
  layer: 4,
  fnLayer: 2,
  devAddr: 'path',
  venderAddr: '',
  is24: false,
  layout: { light: { isRgb: true, types: [{ type: 'LightOff' }] }, reportRate: [1000] },
  ...more,
})

const profile = (deviceType: DeviceTypeRecord, more: Partial<ConfigRecord> = {}): ConfigRecord => ({
  name: 'Profile',
  category: '',
  reportRate: 1000,
  value: [{ type: 'combo', original: 4, key: 5 }],
  light: { type: 'LightOff' },
  deviceType,
  isShared: false,
  hasUpload: false,
  needDelete: false,
  ...more,
})

let folder: string
let database: Database

beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'database-'))
  database = new Database(join(folder, 'db'), 'lintaver')
})
afterEach(async () => {
  await database.close()
  rmSync(folder, { recursive: true })
})

test('the catalogue is written at every start and keeps what was read from devices', async () => {
  const receiverHalf = model(-(2 ** 31) - 1199, { name: 'qv500_k84_1199', is24: true })
  await database.connect([model(1, { logoLayout: model(1).layout }), receiverHalf])
  expect((await database.getDeviceTypes({ id: 1 }))[0]).not.toHaveProperty('version')
  await database.saveDeviceType({ id: 1, version: '1025' })
  expect(await database.getDeviceTypes({ id: 1 })).toMatchObject([{ version: '1025' }])
  await database.connect([model(1, { displayName: 'K84 Pro' }), receiverHalf])

  const [row] = await database.getDeviceTypes({ id: 1 })
  expect(row).toMatchObject({ displayName: 'K84 Pro', version: '1025', devAddr: -1, layer: 0, fnLayer: 0 })
  expect(row?.layout).toEqual(model(1).layout)
  expect(row).not.toHaveProperty('logoLayout')
  expect(row).not.toHaveProperty('severVersion')
  expect(await database.getDeviceTypes({ id: receiverHalf.id })).toHaveLength(1)
  expect(await database.getDeviceTypes({ company: 'velkamor' })).toEqual([])
})

test('a profile is kept, changed and found by its model, owner and company', async () => {
  const keyboard = model(1)
  const mouse = model(2, { type: 'mouse', pid: 9 })
  await database.connect([keyboard, mouse])
  const saved = await database.saveConfig(profile(keyboard, { lightPic: [{ hid: 4, rgb: 0xff0000 }] }))
  const ofUser = await database.saveConfig(
    profile(keyboard, { user: { id: 7, name: 'A', gender: 'male', email: 'a@b.c', company: 'lintaver' } }),
  )
  await database.saveConfig(profile(mouse))
  const { lightPic, ...without } = saved
  await database.saveConfig({ ...without, name: 'Renamed' })

  const keyboards = { type: 'keyboard', company: 'lintaver' } as const
  const [found, ...others] = await database.getConfigs(keyboards)
  expect(others).toEqual([])
  expect(found).toMatchObject({ localId: saved.localId, name: 'Renamed', value: saved.value, deviceType: { id: 1 } })
  expect(found).not.toHaveProperty('lightPic')
  expect((await database.getConfigs({ ...keyboards, userId: 7 })).map((config) => config.localId)).toEqual([
    saved.localId,
    ofUser.localId,
  ])
})

test('after a write that met a locked file, each one that answers is in the file', async () => {
  const keyboard = model(1)
  await database.connect([keyboard])
  const other = createClient({ url: pathToFileURL(join(folder, 'db')).href })
  const lock = await other.transaction('write')
  const save = async (name: string) => (await database.saveConfig(profile(keyboard, { name }))).name
  const refused = save('refused').catch((error) => {
    lock.close()
    throw error
  })
  const [first, ...beside] = await Promise.allSettled([refused, ...['a', 'b', 'c'].map(save)])
  expect(first.status).toBe('rejected')
  const answered = beside.flatMap((result) => (result.status === 'fulfilled' ? [result.value] : []))
  answered.push(await save('later'))
  const { rows } = await other.execute('select name from Config')
  expect(rows.map(({ name }) => name)).toEqual(answered)
  await closeClient(other)
})

test('the profile in use belongs to a key layer and ends with its profile', async () => {
  const keyboard = model(1)
  await database.connect([keyboard])
  const { localId: first = 0 } = await database.saveConfig(profile(keyboard))
  const { localId: second = 0 } = await database.saveConfig(profile(keyboard))
  await database.setCurrentConfig('layer 0', first)
  await database.setCurrentConfig('layer 0', second)
  expect(await database.getCurrentConfigs()).toEqual({ 'layer 0': [first, second] })
  await database.setCurrentConfig('layer 1', first)
  expect(await database.getCurrentConfigs()).toEqual({ 'layer 0': [second], 'layer 1': [first] })

  await database.deleteConfig(second)
  expect(await database.getCurrentConfigs()).toEqual({ 'layer 1': [first] })
  expect(await database.getConfigs(keyboard)).toHaveLength(1)
})

test('macros keep their dates', async () => {
  const keyboard = model(1)
  await database.connect([keyboard])
  const macro: MacroRecord = {
    name: 'Jump',
    category: '/Games/',
    value: { type: 'ConfigMacro', original: 0, macro: [], macroType: 'repeat_times', repeatCount: 1 },
    deviceType: keyboard,
    isShared: false,
    hasUpload: false,
    needDelete: false,
  }
  const [saved, other] = await database.saveMacros([macro, { ...macro, name: 'Run' }])
  if (!saved) throw new Error('No macro was saved.')
  await database.saveMacros([{ ...saved, name: 'Leap' }])
  const found = await database.getMacros({ company: 'lintaver' })
  expect(found.map(({ localId, name }) => [localId, name])).toEqual([
    [saved.localId, 'Leap'],
    [other?.localId, 'Run'],
  ])
  expect(found[0]?.createAt).toEqual(saved.createAt)
})

test.each([
  ['as a whole', 0],
  ['in the middle', 0.5],
])('a database damaged %s is kept under another name and a new one made', async (_, from) => {
  await database.connect(Array.from({ length: 200 }, (_, id) => model(id + 1)))
  await database.close()
  const damaged = readFileSync(join(folder, 'db'))
  damaged.fill('?', damaged.length * from, damaged.length * from + 20_000)
  writeFileSync(join(folder, 'db'), damaged)
  database.prepare()
  const { keptAs } = await database.connect([model(1)])
  expect(readFileSync(keptAs ?? '').equals(damaged)).toBe(true)
  expect(await database.connect([model(1)])).toEqual({})
  expect(await database.getDeviceTypes({})).toHaveLength(1)
  expect(readdirSync(folder)).toHaveLength(2)
})

test.runIf(process.platform === 'linux')(
  'a closed database lets go of its file, which Windows could not move otherwise',
  async () => {
    const held = () => String(spawnSync('ls', ['-l', `/proc/${process.pid}/fd`]).stdout)
    await database.connect([model(1)])
    expect(held()).toContain(folder)
    await database.close()
    expect(held()).not.toContain(folder)
  },
)

test('a database that only can not be opened stays where it is', async () => {
  mkdirSync(join(folder, 'db'))
  await expect(database.connect([])).rejects.toThrow(/can't be opened/)
  expect(readdirSync(folder)).toEqual(['db'])
  rmdirSync(join(folder, 'db'))
  expect(await database.connect([])).toEqual({})
})

test('a file of an earlier build gets its new columns', async () => {
  await database.connect([model(1)])
  await database.close()
  const { createClient } = await import('@libsql/client/sqlite3')
  const client = createClient({ url: `file:${join(folder, 'db')}` })
  await client.batch(['alter table Config drop column magnetismModes', 'alter table Config drop column isShared'])
  client.close()
  await database.connect([])
  const magnetismModes = [{ mode: 'comfort' }]
  await database.saveConfig(profile(model(1), { magnetismModes, isShared: true }))
  expect(await database.getConfigs(model(1))).toMatchObject([{ magnetismModes, isShared: true }])
})

/** Changes the file as another program or a failing disk might, and starts again. */
async function damage(statement: string, catalogue: DeviceTypeRecord[]) {
  await (await database.connection()).run(statement)
  await database.close()
  database = new Database(join(folder, 'db'), 'lintaver')
  database.prepare()
  await database.connect(catalogue)
}

test.each([`value = '[{"ty'`, 'value = null', `value = '[{"type":"ConfigUnknown","original":4}]'`, `lightPic = 'x'`])(
  'rows with %s are left out and told of, until they are deleted',
  async (change) => {
    const catalogue = [model(1)]
    await database.connect(catalogue)
    await database.saveConfig(profile(model(1), { name: 'Sound' }))
    await database.saveConfig(profile(model(1), { name: 'Damaged' }))
    const { light, reportRate, ...marks } = profile(model(1))
    const value: MacroRecord['value'] = {
      type: 'ConfigMacro',
      original: 0,
      macro: [],
      macroType: 'on_off',
      repeatCount: 1,
    }
    await database.saveMacros(['Sound', 'Cut'].map((name) => ({ ...marks, name, value })))
    await damage(`update Config set ${change} where name = 'Damaged'`, catalogue)
    await damage(`update Macro set value = '{' where name = 'Cut'`, catalogue)

    const rows = await database.getDamagedRows()
    expect(rows.map(({ name }) => name)).toEqual(['Damaged', 'Cut'])
    const lists = async () => [
      ...(await database.getConfigs({ type: 'keyboard', company: 'lintaver' })),
      ...(await database.getMacros({ company: 'lintaver' })),
    ]
    expect(await lists()).toMatchObject([{ name: 'Sound' }, { name: 'Sound' }])
    await database.deleteDamagedRows(rows)
    expect(await database.getDamagedRows()).toEqual([])
    expect(await lists()).toHaveLength(2)
  },
)

test('a damaged row of the catalogue is written again', async () => {
  const catalogue = [model(1), model(2)]
  await database.connect(catalogue)
  await database.saveDeviceType({ id: 2, version: '1025' })
  await damage(`update DeviceType set layout = '{"li', otherSetting = '{' where id = 2`, catalogue)
  expect(await database.getDeviceTypes({ id: 2 })).toMatchObject([{ version: '1025', layout: model(2).layout }])
})

test('a name of any length costs no profile', async () => {
  await database.connect([model(1)])
  await database.saveConfig(profile(model(1), { name: 'Long'.repeat(1000) }))
  expect(await database.getConfigs({ type: 'keyboard', company: 'lintaver' })).toMatchObject([
    { name: 'Long'.repeat(250) },
  ])
})

test('what could not be read again does not take the place of a sound row', async () => {
  await database.connect([model(1)])
  const saved = await database.saveConfig(profile(model(1)))
  await expect(database.saveConfig({ ...saved, reportRate: Number.NaN })).rejects.toThrow('reportRate')
  await expect(database.changeConfig(saved.localId ?? 0, { reportRate: Number.NaN })).rejects.toThrow('reportRate')
  expect(await database.getConfigs({ type: 'keyboard', company: 'lintaver' })).toMatchObject([{ reportRate: 1000 }])
})
