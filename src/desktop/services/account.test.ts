import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, onTestFinished, test, vi } from 'vitest'
import { ada, signUp } from '../../../test/support/account.ts'
import { keyboard, openWebServices } from '../../../test/support/webServices.ts'
import type { Desktop } from '../../contract/desktop.ts'
import type { ConfigRecord, MacroRecord } from '../../contract/profile.ts'

const unmarked = { isShared: false, hasUpload: false, needDelete: false }
const own = { ...unmarked, deviceType: keyboard, category: '' }
const profile: ConfigRecord = { ...own, name: 'Mine', reportRate: 1000, value: [], light: { type: 'LightOff' } }
const macro: MacroRecord = {
  ...own,
  name: 'Quick',
  value: {
    type: 'ConfigMacro',
    original: 0,
    macro: [{ type: 'delay', value: 9 }],
    macroType: 'on_off',
    repeatCount: 1,
  },
}

async function library({ database }: Desktop) {
  const by = { type: 'keyboard', company: 'lintaver', userId: (await database.getCurrentUser())?.id } as const
  return [...(await database.getConfigs(by)), ...(await database.getMacros(by))]
}

test('a login lasts until the logout; accounts outlive the server, which keeps no password', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'account-'))
  onTestFinished(() => rmSync(folder, { recursive: true }))
  const webStateFile = join(folder, 'services.json')
  const { desktop } = await openWebServices({ webStateFile })
  const user = await signUp(desktop)
  expect(await desktop.database.getCurrentUser()).toEqual(user)
  expect(await desktop.account.userChangePassword(ada.password, 'second secret')).toMatchObject({ errCode: 0 })
  await desktop.account.userLogout()
  expect(await desktop.database.getCurrentUser()).toBeUndefined()
  expect(await desktop.account.uploadConfigs()).toEqual({ errCode: 'noLogin' })

  expect(readFileSync(webStateFile, 'utf8')).not.toContain('secret')
  const { account } = (await openWebServices({ webStateFile })).desktop
  expect(await account.userLogin(ada.email, 'second secret')).toEqual({ errCode: 0, data: user })
})

test('what the server refuses has a name', async () => {
  const { desktop } = await openWebServices()
  const { account } = desktop
  await signUp(desktop)
  const refusals = {
    mailboxTaken: account.userRegister('Other', 'male', ada.email, 'password'),
    nameTaken: account.userRegister(ada.name, 'male', 'other@example.org', 'password'),
    passwordLength: account.userRegister('Other', 'male', 'other@example.org', 'short'),
    wrongLogin: account.userLogin(ada.email, 'wrong'),
    wrongOldPassword: account.userChangePassword('wrong', 'password'),
    noAccount: account.reqFindPassVerifyCode('nobody@example.org'),
    wrongCode: account.findPassword(ada.email, '000000', 'password'),
  }
  for (const [errCode, result] of Object.entries(refusals)) expect(await result).toEqual({ errCode })
})

test('a backup comes to another machine, and back into the rows that it was made from', async () => {
  const { control, desktop, machine } = await openWebServices()
  const { account, database } = desktop
  const user = await signUp(desktop)
  const kept = await database.saveConfig(profile)
  const deleted = await database.saveConfig({ ...profile, name: 'Gone' })
  await database.saveMacros([macro])
  await control.webFault('/account/upload', 'proxy')
  expect(await account.uploadConfigs()).toEqual({ errCode: 'noAnswer' })
  await account.uploadConfigs()
  await database.deleteConfig(deleted.localId ?? 0)
  await account.uploadConfigs()

  const other = await machine()
  await signUp(other)
  expect(await other.account.downloadConfigs()).toEqual({ errCode: 0, data: { leftOut: 0 } })
  const [copy, ...macros] = await library(other)
  expect([copy, ...macros]).toMatchObject([
    { name: 'Mine', hasUpload: true, user },
    { name: 'Quick', value: macro.value, hasUpload: true },
  ])

  await other.database.saveConfig({ ...(copy as ConfigRecord), name: 'Changed elsewhere', hasUpload: false })
  await other.account.uploadConfigs()
  await account.downloadConfigs()
  expect(await library(desktop)).toMatchObject([
    { localId: kept.localId, name: 'Changed elsewhere' },
    { name: 'Quick' },
  ])
})

test('what is changed during an upload goes with the next', async () => {
  const { control, desktop, machine } = await openWebServices()
  const { account, database } = desktop
  await signUp(desktop)
  const { localId = 0 } = await database.saveConfig(profile)
  await control.webFault('/account/upload', 'stall')
  const upload = account.uploadConfigs()
  await vi.waitFor(async () => expect(await control.webAsked()).toContain('/account/upload_configs'))
  await database.changeConfig(localId, { name: 'Changed meanwhile' })
  await control.webMend()
  expect(await upload).toMatchObject({ errCode: 0 })
  await account.uploadConfigs()

  const other = await machine()
  await signUp(other)
  await other.account.downloadConfigs()
  expect(await library(other)).toMatchObject([{ name: 'Changed meanwhile' }])
})

test('of two users of one machine each sees and uploads only their own', async () => {
  const { desktop } = await openWebServices()
  const { account, database } = desktop
  const names = async () => (await library(desktop)).map(({ name }) => name)
  const user = await signUp(desktop)
  await database.saveConfig({ ...profile, user })
  await database.saveMacros([{ ...macro, user }])
  await account.userLogout()

  const grace = await signUp(desktop, { name: 'Grace', email: 'grace@example.org', password: 'password' })
  await database.saveConfig({ ...profile, name: 'Hers', user: grace })
  expect(await names()).toEqual(['Hers'])
  await account.uploadConfigs()
  await account.userLogin(ada.email, ada.password)
  expect(await library(desktop)).toMatchObject(['Mine', 'Quick'].map((name) => ({ name, user, hasUpload: false })))
})

test('what is shared twice is published once, and its copy is new to whoever takes it', async () => {
  const { control, desktop, machine } = await openWebServices()
  await signUp(desktop)
  const config = await desktop.database.saveConfig({ ...profile, hasUpload: true })
  const [saved = macro] = await desktop.database.saveMacros([{ ...macro, hasUpload: true }])
  for (const isNew of [true, false]) {
    expect(await desktop.account.shareConfig(config, `${isNew}`)).toEqual({ errCode: 0, data: { isNew } })
    expect(await desktop.account.shareMacro(saved, `${isNew}`)).toEqual({ errCode: 0, data: { isNew } })
  }

  const other = await machine()
  const user = await signUp(other, { name: 'Grace', email: 'grace@example.org', password: 'password' })
  const [sharedConfig, older] = (await other.account.getSharedConfigList('time', 0, keyboard)).data?.list ?? []
  const [sharedMacro] = (await other.account.getSharedMacroList('time', 0)).data?.list ?? []
  if (!sharedConfig || !sharedMacro) throw new Error('A list is empty.')
  expect(sharedConfig).toMatchObject({ describe: 'false', config: { user: { name: ada.name } } })
  expect(older?.config.name).not.toBe('Mine')
  await other.account.downloadSharedConfig(sharedConfig)
  await control.webFault('/account/download_macro', 'proxy')
  expect(await other.account.downloadSharedMacro(sharedMacro)).toMatchObject({ errCode: 0 })
  const unknown = { ...sharedConfig, config: { ...sharedConfig.config, deviceType: { id: 1 } } }
  expect(await other.account.downloadSharedConfig(unknown)).toEqual({ errCode: 'otherModel' })

  const copies = await library(other)
  expect(copies).toMatchObject(['Mine', 'Quick'].map((name) => ({ name, user, ...unmarked })))
  expect(copies.map(({ serverId }) => serverId)).toEqual([undefined, undefined])
})

test('a model of the user is reported until the server has it', async () => {
  const { control, desktop } = await openWebServices()
  await desktop.account.addUserDevice(keyboard)
  await signUp(desktop)
  await control.webFault('/account/upload_user_devices', 'proxy')
  for (const _ of ['lost', 'taken', 'known']) await desktop.account.addUserDevice(keyboard)
  expect(await control.webAsked()).toEqual(['/account/register', '/account/login', '/account/upload_user_devices'])
})

const withEvent = (event: object) => ({ value: [{ ...macro.value, macro: [event] }] })

const hostile = {
  'a modifier that is a number': { value: [{ type: 'combo', original: 4, skey: 7, key: 5, key2: 0 }] },
  'an entry without its bytes': { value: [{ type: 'ConfigUnknown', original: 4 }] },
  'a byte that is none': { value: [{ type: 'ConfigUnknown', original: 4, value: [256, 0, 0, 0] }] },
  'an unknown kind': { value: [{ type: 'ConfigBomb', original: 4 }] },
  'a hole in the key list': { value: [null] },
  'no key list': { value: undefined },
  'an endless key list': { value: Array(5000).fill({ type: 'forbidden', original: 4 }) },
  'a macro without events': { value: [{ ...macro.value, macro: undefined }] },
  'a negative delay': withEvent({ type: 'delay', value: -1 }),
  'a key with the code of a move': withEvent({ type: 'keyboard', action: 'down', value: 0xf9 }),
  'a move beyond its byte': withEvent({ type: 'mouse_move', dx: 500, dy: 0 }),
  'a name that is a record': { name: { toString: 1 } },
  'a colour that is a text': { light: { type: 'LightAlwaysOn', rgb: 'red' } },
  'a picture that is no list': { lightPic: 5 },
  'too many sensor levels': { dpi: Array(99).fill(800) },
  'a travel beyond the switch': { magnetismModes: [{ mode: 'normal', travel: 1e9 }] },
}

test('a profile or macro that does not fit is left out of a list and of a backup, alone', async () => {
  const { control, desktop } = await openWebServices()
  await signUp(desktop)
  const answer = (data: object) => control.webFault('/account', 'answer', { body: { errCode: 0, data } })
  const configs = [...Object.entries(hostile).map(([name, fault]) => ({ ...profile, name, ...fault })), profile]
  const macros = [{ ...macro, value: undefined }, { ...macro, value: { ...macro.value, repeatCount: -1 } }, 7, macro]

  const stuckMouse = { ...profile, dpi: [0] }
  await answer({ configs: [...configs, stuckMouse].map((config, id) => ({ id, config })), configsCount: 11 })
  expect((await desktop.account.getSharedConfigList('time', 0)).data).toMatchObject({
    list: [{ config: { name: 'Mine' } }],
    pageCount: 2,
  })
  const data = { configs: [{ id: 1, config: profile, more: 'deep' }], configsCount: 1 }
  const body = JSON.stringify({ errCode: 0, data }).replace('"deep"', '['.repeat(5000) + ']'.repeat(5000))
  await control.webFault('/account', 'answer', { body })
  expect((await desktop.account.getSharedConfigList('time', 0)).data?.list).toHaveLength(1)
  await answer({ macros: macros.map((macro, id) => ({ id, macro, createAt: 'never' })), macrosCount: 1e15 })
  expect((await desktop.account.getSharedMacroList('time', 0)).data).toMatchObject({
    list: [{ macro: { name: 'Quick' }, createAt: undefined }],
    pageCount: 10_000,
  })

  const numbered = (items: unknown[]) => items.map((item, serverId) => ({ ...Object(item), serverId }))
  await answer({ configs: numbered(configs), macros: numbered(macros) })
  expect((await desktop.account.downloadConfigs()).data).toEqual({ leftOut: configs.length + macros.length - 2 })
  expect(await library(desktop)).toMatchObject([{ name: 'Mine' }, { name: 'Quick' }])
  expect(await desktop.database.getDamagedRows()).toEqual([])
})

test.each([
  ['<html>Welcome to this network</html>', { errCode: 'badAnswer' }],
  [[], { errCode: 'badAnswer' }],
  [{ errCode: 0 }, { errCode: 'badAnswer' }],
  [{ errCode: 0, data: { user: { id: '1; drop table User' } } }, { errCode: 'badAnswer' }],
  // No cookie comes with it.
  [{ errCode: 0, data: { user: { id: 1, name: '', email: '', company: 'lintaver' } } }, { errCode: 'badAnswer' }],
  [{ errCode: 3, errMsg: null }, { errCode: 'refused' }],
  [{ errCode: 3, errMsg: { message: 5 } }, { errCode: 'refused' }],
  [{ errCode: 3, errMsg: '<h1>Error</h1>' }, { errCode: 'refused' }],
  [{ errCode: 3, errMsg: 'TypeError\n    at login.js' }, { errCode: 'refused' }],
  [{ errCode: 3, errMsg: "user dosn't exist in table" }, { errCode: 'noMailbox' }],
  [
    { errCode: 3, errMsg: 'Down for maintenance' },
    { errCode: 'refused', errMsg: 'Down for maintenance' },
  ],
  // With a byte order mark, as some servers begin.
  ['\uFEFF{"errCode":3,"errMsg":"参数错误"}', { errCode: 'wrongParameters' }],
])('a login that is answered by %j is %j', async (body, result) => {
  const { control, desktop } = await openWebServices()
  await control.webFault('/account', 'answer', { body })
  expect(await desktop.account.userLogin(ada.email, ada.password)).toEqual(result)
  expect(await desktop.database.getCurrentUser()).toBeUndefined()
})
