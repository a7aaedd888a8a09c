import { once } from 'node:events'
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { request } from 'node:http'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { WebSocket } from 'ws'
import { copySettings } from '../../test/support/settings.ts'
import type { DesktopConnection } from '../contract/desktop.ts'
import type { StoredLanguage } from '../contract/languages.ts'
import { connect } from '../page/connect.ts'
import { type CompanyConfig, companyConfigPath, readJson } from './appConfig.ts'
import { type Application, startApplication, windowSize } from './application.ts'
import { announceInstance, showInstance } from './instance.ts'
import { replaceFile } from './replaceFile.ts'
import type { Shell, TrayEntry, WindowOptions } from './shell/shell.ts'

// No file mode stops root, who runs the tests in CI.
vi.mock('./replaceFile.ts', { spy: true })

let appFolder: string
let dataFolder: string
let application: Application

/** A shell that does nothing but tell what was asked of it. */
const done: string[] = []
let windowOptions: WindowOptions | undefined
let trayMenu: TrayEntry[] = []
const shell: Shell = {
  async openWindow(options) {
    windowOptions = options
    const say = (what: string) => async () => void done.push(what)
    return { show: say('show'), hide: say('hide'), close: say('close') }
  },
  createTray(_icon, menu) {
    trayMenu = menu
    return {
      setMenu(changed) {
        trayMenu = changed
      },
      close: async () => void done.push('no tray'),
    }
  },
}

const places = () => ({ appFolder, dataFolder, pagePort: 0, devicePort: 1 })

/** Connects as a page does that was opened at an address. */
function openPage(address: string): Promise<DesktopConnection> {
  const { host, hash } = new URL(address)
  vi.stubGlobal('location', { host, hash })
  vi.stubGlobal('WebSocket', WebSocket)
  return connect()
}

beforeEach(async () => {
  done.length = 0
  appFolder = mkdtempSync(join(tmpdir(), 'application-'))
  dataFolder = join(appFolder, 'data')
  await copySettings(appFolder)
  application = await startApplication(places(), shell)
})
afterEach(async () => {
  application.leave()
  vi.unstubAllGlobals()
  await application.ended
  rmSync(appFolder, { recursive: true })
})

test('the page gets its settings and reaches the machine', async () => {
  const { start, desktop } = await openPage(application.address)
  expect(start).toMatchObject({ kCompany: 'lintaver', kSDKVersion: 'v187' })
  expect(await desktop.database.connect([])).toEqual({})
  await expect(desktop.database.saveMacros([{} as never])).rejects.toThrow(/can't be saved/)

  await desktop.company.changeLanguage('德语', true)
  expect((await openPage(application.address)).start).toMatchObject({ blockCloud: '德语', ClickKey: true })
})

test.each<[string, Partial<CompanyConfig>, StoredLanguage, isWritable?: boolean]>([
  ["the system's language", {}, '日语'],
  ["the system's language in a folder that can't be written", {}, '日语', false],
  ['the only language on offer', { language: ['英语'], singleLanguage: true }, true],
  ['the stored one where there is no choice', { blockCloud: '韩语', singleLanguage: true }, '韩语'],
  [
    'the first on offer for a choice that is gone',
    { language: ['德语', '英语'], blockCloud: '韩语', click: true },
    '德语',
  ],
])('a start takes %s', async (_, changes, language, isWritable = true) => {
  application.leave()
  await application.ended
  const path = companyConfigPath(appFolder)
  writeFileSync(path, JSON.stringify({ ...readJson<CompanyConfig>(path), blockCloud: false, ...changes }))
  if (!isWritable) vi.mocked(replaceFile).mockRejectedValueOnce(new Error('EACCES'))
  const usual = Intl.DateTimeFormat().resolvedOptions()
  const system = vi
    .spyOn(Intl.DateTimeFormat.prototype, 'resolvedOptions')
    .mockReturnValue({ ...usual, locale: 'ja-JP' })
  onTestFinished(() => system.mockRestore())
  application = await startApplication(places(), shell)
  expect((await openPage(application.address)).start.blockCloud).toBe(language)
})

test('nothing but the operations of the contract can be called', async () => {
  const { desktop } = await openPage(application.address)
  for (const name of ['close', 'connection', 'constructor', 'toString'])
    await expect((desktop.database as unknown as Record<string, () => Promise<void>>)[name]?.()).rejects.toThrow(
      'not found',
    )
})

test('one page drives the devices: a second one takes over', async () => {
  const first = await openPage(application.address)
  const events: string[] = []
  first.on('takenOver', () => events.push('takenOver'))
  first.on('ended', () => events.push('ended'))
  const second = await openPage(application.address)
  await vi.waitFor(() => expect(events).toEqual(['takenOver']), 15_000)
  await expect(first.desktop.deviceService.watch()).rejects.toThrow()
  expect(await second.desktop.database.connect([])).toEqual({})
})

test('a message that is too large ends the connection, not the application', async () => {
  const { host, hash } = new URL(application.address)
  const socket = new WebSocket(`ws://${host}/?token=${hash.slice(1)}`)
  await once(socket, 'open')
  socket.send(new Uint8Array(101 * 1024 * 1024))
  await once(socket, 'close')
  expect((await openPage(application.address)).start.kCompany).toBe('lintaver')
})

test.each([
  ['another token', { token: 'x' }],
  ['a foreign origin', { origin: 'http://127.0.0.1:1' }],
  ['a foreign host', { host: 'rebound.example' }],
])('%s is refused', async (_, { token, origin, host }: { token?: string; origin?: string; host?: string }) => {
  const url = new URL(application.address)
  const socket = new WebSocket(`ws://${url.host}/?token=${token ?? url.hash.slice(1)}`, {
    origin: origin ?? url.origin,
    headers: host ? { Host: host } : {},
  })
  const [error] = await once(socket, 'error')
  expect(String(error)).toContain('401')
})

test('an odd request is answered and harms nothing', async () => {
  const { port, host } = new URL(application.address)
  const [answer] = await once(request({ port, path: '//', headers: { Host: host } }).end(), 'response')
  expect(answer.resume().statusCode).toBe(404)
})

test('files outside the page and the company folder are not served', async () => {
  const get = async (path: string) => (await fetch(new URL(path, application.address))).status
  expect(await get('/company/icon.png')).toBe(200)
  for (const path of [
    '/company/..%2fcompany_lintaver%2ficon.png',
    '/company/CONFIG.json',
    '/company/%00.png',
    '/%E0%A4%A.png',
  ])
    expect(await get(path)).toBe(404)
})

test('the tray and the window follow each other, and the page hears of it', async () => {
  const heard: string[] = []
  const { desktop, on } = await openPage(application.address)
  for (const event of ['show', 'shows', 'hide'] as const) on(event, () => heard.push(event))
  await desktop.window.international(['Open', 'Close', 'Exit'])
  const [show, hide, exit] = trayMenu.filter((entry) => entry !== 'separator')
  expect(trayMenu).toMatchObject([{ label: 'Open' }, { label: 'Close' }, 'separator', { label: 'Exit' }])
  hide?.onClick()
  windowOptions?.onHidden()
  show?.onClick()
  windowOptions?.onShown()
  await vi.waitFor(() => expect(heard).toEqual(['hide', 'shows', 'show']), 15_000)
  exit?.onClick()
  await application.ended
  expect(done).toEqual(['hide', 'show', 'close', 'no tray'])
})

test('a page knows when no window could be opened', async () => {
  expect((await openPage(application.address)).start.hasOwnWindow).toBe(true)
  application.leave()
  await application.ended
  const openWindow = () => Promise.reject(new Error('The browser shows no window.'))
  application = await startApplication(places(), { ...shell, openWindow })
  expect((await openPage(application.address)).start.hasOwnWindow).toBe(false)
})

test('a second start shows the window of the first', async () => {
  const taken = Number(new URL(application.address).port)
  await expect(startApplication({ ...places(), pagePort: taken })).rejects.toMatchObject({ code: 'EADDRINUSE' })
  expect(await showInstance(dataFolder)).toBe(application.address)
  expect(done).toEqual(['show'])
  expect(await showInstance(join(appFolder, 'elsewhere'))).toBeUndefined()
})

test('a data folder that can not be written is named, with what to do', async () => {
  const folder = join(appFolder, 'APP_VERSION.json')
  await expect(announceInstance(folder, '')).rejects.toThrow(`Can't write to ${folder} (EEXIST)`)
})

test('damaged company files stop the start with a clear text', async () => {
  writeFileSync(join(appFolder, 'CurrentCompany.json'), '{"currentCompany": "../../etc"}')
  await expect(startApplication(places())).rejects.toThrow('"../../etc" is no company key.')
  writeFileSync(join(appFolder, 'CurrentCompany.json'), '{')
  await expect(startApplication(places())).rejects.toThrow(/CurrentCompany.json is missing or damaged/)
  await copySettings(appFolder)
})

test.each([
  [1920, 1080, 1220, 730],
  [1440, 900, 1203, 720],
  [1366, 768, 1026, 614],
  [1280, 720, 963, 576],
  [1080, 1920, 1080, 646],
])('on a display of %i x %i the page has %i x %i', (displayWidth, displayHeight, width, height) => {
  expect(windowSize({ width: displayWidth, height: displayHeight })).toEqual({ width, height })
})
