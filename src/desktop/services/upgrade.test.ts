import { generateKeyPairSync, sign } from 'node:crypto'
import { cpSync, existsSync, mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync, statSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { deflateRawSync } from 'node:zlib'
import { strToU8, zipSync } from 'fflate'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { startTestServer, type TestServer } from '../../../test/support/webServer.ts'
import { EventHub } from '../../contract/events.ts'
import { readAppConfig } from '../appConfig.ts'
import { Upgrade } from './upgrade.ts'

const root = join(import.meta.dirname, '..', '..', '..')

let folder: string
let appFolder: string
let server: TestServer
let progress: number[]

const service = (publicKey = '') => {
  const events = new EventHub()
  events.on('upgradeProgress', (fraction) => progress.push(fraction))
  const settings = { address: server.address, files: `${server.address}/files`, publicKey }
  return new Upgrade(settings, 'lintaver', { appFolder, dataFolder: join(folder, 'data') }, events)
}
const read = (...path: string[]) => readFileSync(join(folder, ...path), 'utf8')

beforeEach(async () => {
  progress = []
  folder = mkdtempSync(join(tmpdir(), 'upgrade-'))
  appFolder = join(folder, 'app')
  for (const file of ['company', 'CurrentCompany.json', 'APP_VERSION.json'])
    cpSync(join(root, file), join(appFolder, file), { recursive: true })
  server = await startTestServer({})
})
afterEach(() => {
  server.close()
  rmSync(folder, { recursive: true })
})

test('version questions pass on what is offered, or the refusal', async () => {
  server.answers['/get_fw_version'] = { body: { code: 0, data: { version_str: 'v0401_oledv12' } } }
  server.answers['/get_app_version'] = { body: { code: 1, err_message: 'Record not found' } }
  expect(await service().getFwVersion(1259)).toMatchObject({ errCode: 0, data: { version_str: 'v0401_oledv12' } })
  expect(server.asked[0]?.body).toEqual({ dev_id: 1259 })
  expect(await service().getAppVersion()).toMatchObject({ errCode: 'notFound' })
})

test('a device service is installed whole, and its version last', async () => {
  const version = { vex_driver_version_str: 'v188', file_path: 'new driver' }
  server.answers['/files/new%20driver'] = { body: deflateRawSync('no program') }
  expect(await service().downloadVexFile(version)).toMatchObject({ errMsg: expect.stringMatching(/no program/) })
  expect(readAppConfig(appFolder).settings.kSDKVersion).toBe('v187')

  server.answers['/files/new%20driver'] = { body: deflateRawSync('#!/bin/sh\n') }
  expect(await service().downloadVexFile(version)).toMatchObject({ errCode: 0 })
  expect(read('app', 'vex_driver')).toBe('#!/bin/sh\n')
  expect(statSync(join(appFolder, 'vex_driver')).mode & 0o111).toBe(0o111)
  expect(readAppConfig(appFolder).settings).toMatchObject({ kSDKVersion: 'v188', kAppVersion: '260.2.92' })
  expect((await service().downloadVexFile({ ...version, vex_driver_version_str: '../v9' })).errCode).not.toBe(0)
})

test('an application package puts each file in its place', async () => {
  const dist = zipSync({
    'dist/main.js': strToU8('new'),
    'dist/page/index.html': strToU8('page'),
    'dist/lib/audio.dll': strToU8('library'),
    '__MACOSX/dist/main.js': strToU8('rest'),
  })
  server.answers['/files/app.zip'] = { body: zipSync({ 'icon.png': strToU8('icon'), 'dist.zip': dist }) }
  expect(await service().downloadAppUpgradeFile('app.zip')).toMatchObject({ errCode: 0 })
  expect([read('app', 'main.js'), read('app', 'page', 'index.html')]).toEqual(['new', 'page'])
  expect(read('app', 'company', 'company_lintaver', 'icon.png')).toBe('icon')
  expect(read('data', 'dll', 'audio.dll')).toBe('library')
  expect(existsSync(join(appFolder, '__MACOSX'))).toBe(false)
  expect(progress.at(-1)).toBe(1)
})

test.each(['../../outside', '/outside', 'a/../../../outside'])(
  'a package with the file "%s" writes nothing',
  async (name) => {
    server.answers['/files/app.zip'] = { body: zipSync({ 'fine.png': strToU8('x'), [name]: strToU8('x') }) }
    expect(await service().downloadAppUpgradeFile('app.zip')).toMatchObject({ errMsg: expect.stringContaining(name) })
    expect(existsSync(join(appFolder, 'company', 'company_lintaver', 'fine.png'))).toBe(false)
  },
)

test('a file that can not be replaced leaves nothing unfinished behind', async () => {
  rmSync(join(appFolder, 'company', 'company_lintaver', 'icon.png'))
  mkdirSync(join(appFolder, 'company', 'company_lintaver', 'icon.png'))
  const before = readdirSync(join(appFolder, 'company', 'company_lintaver'))
  server.answers['/files/app.zip'] = { body: zipSync({ 'icon.png': strToU8('x') }) }
  expect(await service().downloadAppUpgradeFile('app.zip')).toMatchObject({
    errMsg: expect.stringMatching(/can't be installed/),
  })
  expect(readdirSync(join(appFolder, 'company', 'company_lintaver'))).toEqual(before)
})

test('a build with a key installs only what the maker has signed', async () => {
  const { publicKey, privateKey } = generateKeyPairSync('ed25519')
  const signed = service(publicKey.export({ type: 'spki', format: 'pem' }).toString())
  const version = { vex_driver_version_str: 'v188', file_path: 'driver' }
  const program = deflateRawSync('#!/bin/sh\n')
  server.answers['/files/driver'] = { body: program }
  expect(await signed.downloadVexFile(version)).toMatchObject({ errMsg: expect.stringMatching(/signature/) })
  server.answers['/files/driver.sig'] = { body: sign(null, Buffer.from('another'), privateKey) }
  expect(await signed.downloadVexFile(version)).toMatchObject({ errMsg: expect.stringMatching(/signature/) })
  server.answers['/files/driver.sig'] = { body: sign(null, program, privateKey) }
  expect(await signed.downloadVexFile(version)).toMatchObject({ errCode: 0 })
})

test('a firmware set holds the images that its version names', async () => {
  const [single, several] = ['v0401', 'v0401_oledv12'].map((version_str) => ({
    version_str,
    lowest_app_version_str: '1.0.0',
    file_path: 'fw',
  }))
  if (!single || !several) throw new Error()
  server.answers['/files/fw'] = { body: deflateRawSync('main') }
  expect(String((await service().downloadOledUpgradeFile(single)).fw)).toBe('main')
  expect(await service().downloadOledUpgradeFile(several)).toEqual({})
  const images = { 'x/firmwareFile.bin': strToU8('main'), 'x/firmwareOledFile.bin': strToU8('screen') }
  server.answers['/files/fw'] = { body: zipSync(images) }
  const set = await service().downloadOledUpgradeFile(several)
  expect([set.fw, set.fwOled].map((image) => Buffer.from(image ?? []).toString())).toEqual(['main', 'screen'])
  expect(set.fwMled).toBeUndefined()
})
