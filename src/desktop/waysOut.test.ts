import { mkdtempSync, readdirSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { WebSocket } from 'ws'
import { copySettings } from '../../test/support/settings.ts'
import { startTestServer } from '../../test/support/webServer.ts'
import type { DesktopConnection } from '../contract/desktop.ts'
import { CheckSumType, DangleDevType } from '../contract/driver.ts'
import { connect } from '../page/connect.ts'
import { type StandIn, startStandIn } from '../standIn/service.ts'
import { zip } from '../standIn/web/zip.ts'
import { readAppConfig, readJson } from './appConfig.ts'
import { type Application, startApplication } from './application.ts'

const MODEL = 'qv500_k68_2057'
const TRAVEL_TEST = 0x1b

let appFolder: string
let standIn: StandIn
let application: Application
let page: DesktopConnection
let socket: WebSocket

function openPage(): Promise<DesktopConnection> {
  vi.stubGlobal('location', new URL(application.address))
  vi.stubGlobal(
    'WebSocket',
    class extends WebSocket {
      constructor(address: string) {
        super(address)
        socket = this
      }
    },
  )
  return connect()
}

/** Plugs a keyboard in, and leaves the end of its travel test with the desktop process. Answers its name and that report. */
async function keyboardInTest() {
  const name = await standIn.control.plug(MODEL)
  const { path = '' } = (await standIn.control.devices()).find((device) => device.name === name) ?? {}
  const end = [path, Uint8Array.of(TRAVEL_TEST, 0), CheckSumType.BIT7, DangleDevType.DANGLEDEVTYPENONE] as const
  await page.desktop.deviceService.sendAtParting(...end)
  return { name, end }
}

const heard = async (name: string) => (await standIn.control.written(name)).map((report) => report.slice(0, 2))

async function start() {
  const dataFolder = join(appFolder, 'data')
  application = await startApplication({ appFolder, dataFolder, pagePort: 0, devicePort: standIn.port })
  page = await openPage()
}

beforeEach(async () => {
  appFolder = mkdtempSync(join(tmpdir(), 'application-'))
  await copySettings(appFolder)
  standIn = await startStandIn()
  await start()
})
afterEach(async () => {
  application.leave()
  await application.ended
  standIn.stop()
  vi.unstubAllGlobals()
  rmSync(appFolder, { recursive: true })
})

test.each<[string, () => unknown]>([
  ['is closed by its cross', () => page.desktop.window.close().then(() => application.ended)],
  ['ends for an upgrade', () => page.desktop.window.relaunch().then(() => application.ended)],
  [
    'crashes, and is loaded again',
    async () => {
      socket.terminate()
      await (await openPage()).desktop.deviceService.openSDK()
    },
  ],
  [
    'hangs, and is taken over',
    async () => {
      socket.pause()
      await (await openPage()).desktop.deviceService.openSDK()
    },
  ],
])('what a page left behind is out before the device service ends, when the page %s', async (_, go) => {
  const { name } = await keyboardInTest()
  await standIn.control.fault(name, 'refuse', { times: 1 })
  await go()
  expect(await heard(name)).toEqual([[TRAVEL_TEST, 0]])
})

test('what could not be delivered goes out before the next page meets its devices', async () => {
  const { name } = await keyboardInTest()
  await standIn.control.fault(name, 'refuse', { times: 3 })
  const { deviceService } = (await openPage()).desktop
  await deviceService.openSDK()
  await deviceService.watch()
  expect(await heard(name)).toEqual([[TRAVEL_TEST, 0]])
})

test('a keyboard that hangs holds up neither the other one nor the end', async () => {
  await standIn.control.fault((await keyboardInTest()).name, 'hang')
  const { name } = await keyboardInTest()
  const began = Date.now()
  application.leave()
  await application.ended
  expect(Date.now() - began).toBeLessThan(10_000)
  expect(await heard(name)).toEqual([[TRAVEL_TEST, 0]])
})

test('a package that is being installed is in place before the end', async () => {
  const names = Array.from({ length: 300 }, (_, n) => `${n}.png`)
  const body = await zip(Object.fromEntries(names.map((name) => [`new/${name}`, Uint8Array.of(1)])))
  const server = await startTestServer({ '/app.zip': { body } })
  onTestFinished(server.close)
  const services = join(appFolder, 'SERVICES.json')
  const upgrade = { address: server.address, files: server.address, publicKey: '' }
  writeFileSync(services, JSON.stringify({ ...readJson<object>(services), upgrade }))
  application.leave()
  await application.ended
  await start()

  page.on('upgradeProgress', application.leave)
  // The page has gone before the answer comes.
  page.desktop.upgrade.downloadAppUpgradeFile('app.zip').catch(() => {})
  await application.ended
  expect(readdirSync(join(readAppConfig(appFolder).companyFolder, 'new')).sort()).toEqual(names.sort())
})

test('a report is not sent twice, nor to a device that was unplugged meanwhile', async () => {
  const { deviceService } = page.desktop
  const ended = await keyboardInTest()
  await deviceService.sendMsg(...ended.end)
  const { name } = await keyboardInTest()
  await standIn.control.unplug(name)
  await new Promise((listed) => {
    page.on('deviceList', listed)
    deviceService.watch()
  })
  await standIn.control.plug(MODEL)
  application.leave()
  await application.ended
  expect([await heard(ended.name), await heard(name)]).toEqual([[[TRAVEL_TEST, 0]], []])
})
