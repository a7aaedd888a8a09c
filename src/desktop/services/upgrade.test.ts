import { generateKeyPairSync, randomUUID, sign } from 'node:crypto'
import {
  accessSync,
  constants,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  rmSync,
  statSync,
  writeFileSync,
} from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { deflateRawSync } from 'node:zlib'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { copySettings } from '../../../test/support/settings.ts'
import { type Answer, startTestServer, type TestServer } from '../../../test/support/webServer.ts'
import type { ServiceError } from '../../contract/cloud.ts'
import { EventHub } from '../../contract/events.ts'
import { simulatedProgramStart } from '../../contract/simulation.ts'
import { zip } from '../../standIn/web/zip.ts'
import { companyConfigPath, readAppConfig } from '../appConfig.ts'
import { changeLanguage } from '../changeLanguage.ts'
import { Upgrade } from './upgrade.ts'
import { applicationFiles } from './upgradeFiles.ts'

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
const read = (...path: string[]) => readFileSync(join(folder, ...path), 'latin1')

/** Every file and folder, with what it holds. */
const everything = () =>
  Object.fromEntries(
    readdirSync(folder, { recursive: true, encoding: 'utf8' }).map((name) => [
      name.replaceAll('\\', '/'),
      statSync(join(folder, name)).isFile() && read(name),
    ]),
  )

/** Turns a bit where the text first stands. */
function damaged(archive: Uint8Array, text: string): Uint8Array {
  const copy = Buffer.from(archive)
  const at = copy.indexOf(text)
  copy.writeUInt8(copy.readUInt8(at) ^ 1, at)
  return copy
}

const record = JSON.stringify({ AppVersion: '300.0.0', SDKVersion: 'v187', BaseAppVersion: '1.0.0' })
const dist = (more = {}) =>
  zip({ 'dist/APP_VERSION.json': record, 'dist/main.mjs': 'new program', 'dist/page/index.html': 'page', ...more })
const packed = async (more = {}) => zip({ 'dist.zip': await dist(more) })
const onWindows = process.platform === 'win32'
const native = onWindows ? { name: 'vex_driver.exe', content: 'MZ' } : { name: 'vex_driver', content: '#!/bin/sh\n' }
const program = deflateRawSync(native.content)
const firmwareSet = await zip({ 'x/firmwareFile.bin': 'main image', 'x/firmwareOledFile.bin': 'screen' })

const firmware = (version_str: string) => (upgrade: Upgrade, file_path: string) =>
  upgrade.downloadOledUpgradeFile({ version_str, lowest_app_version_str: '1.0.0', file_path })
const takers = {
  application: (upgrade: Upgrade, path: string) => upgrade.downloadAppUpgradeFile(path),
  service: (upgrade: Upgrade, file_path: string) =>
    upgrade.downloadVexFile({ vex_driver_version_str: 'v188', file_path }),
  image: firmware('v0401'),
  set: firmware('v0401_oledv12'),
}

beforeEach(async () => {
  progress = []
  folder = mkdtempSync(join(tmpdir(), 'upgrade-'))
  appFolder = join(folder, 'app')
  await copySettings(appFolder)
  writeFileSync(join(appFolder, 'main.mjs'), 'old program', { mode: 0o755 })
  writeFileSync(join(appFolder, native.name), 'old service')
  mkdirSync(join(appFolder, 'folder'))
  server = await startTestServer({})
})
afterEach(() => {
  server.close()
  rmSync(folder, { recursive: true })
})

test('version questions name what they ask for, and pass on what is offered', async () => {
  const offer = { version_str: 'v0401_oledv12', lowest_app_version_str: '1.0.0', file_path: 'fw' }
  server.answers['/get_fw_version'] = { body: { code: 0, data: { ...offer, more: 1 } } }
  expect(await service().getFwVersion(1259)).toEqual({ errCode: 0, data: offer })
  await service().getAppVersion()
  await service().getVexVersion()
  expect(server.asked.map(({ body }) => body)).toEqual([
    { dev_id: 1259 },
    { company: 'lintaver' },
    { sys_type: process.platform === 'darwin' ? 'mac' : 'win' },
  ])
})

const anyOffer = {
  version_str: '1.2.3',
  lowest_version_str: '',
  lowest_app_version_str: '1.0.0',
  vex_driver_version_str: 'v188',
  file_path: 'file',
}
const offered = (change: object): Answer => ({ body: { code: 0, data: { ...anyOffer, ...change } } })

test.each<[string, Answer, ServiceError | 0]>([
  ['an offer', offered({}), 0],
  ['no offer', { body: { code: 1, err_message: 'Record not found' } }, 'notFound'],
  ['a refusal', { body: { code: 1, err_message: 'session err' } }, 'noAnswer'],
  ["a proxy's page", { status: 502, body: Buffer.from('<html>') }, 'noAnswer'],
  ["a hotel's login page", { body: Buffer.from('<html>') }, 'badAnswer'],
  ['a success without data', { body: { code: 0, data: null } }, 'badAnswer'],
  ['versions that are numbers', offered({ version_str: 5, vex_driver_version_str: 5 }), 'badAnswer'],
  ['versions that are paths', offered({ version_str: '../1', vex_driver_version_str: 'v1/../x' }), 'badAnswer'],
  ['no path', offered({ file_path: undefined }), 'badAnswer'],
  ['half a character as path', offered({ file_path: '\ud800' }), 'badAnswer'],
])('the version questions are answered with %s', async (_, answer, errCode) => {
  for (const what of ['app', 'fw', 'vex']) server.answers[`/get_${what}_version`] = answer
  const { getAppVersion, getFwVersion, getVexVersion } = service()
  for (const result of [await getAppVersion(), await getFwVersion(1), await getVexVersion()])
    expect(result).toEqual(errCode === 0 ? { errCode, data: expect.anything() } : { errCode })
})

test('a device service is installed with its version', async () => {
  server.answers['/files/new%20driver'] = { body: program }
  expect(await takers.service(service(), 'new driver')).toEqual({ errCode: 0 })
  expect(read('app', native.name)).toBe(native.content)
  accessSync(join(appFolder, native.name), constants.X_OK)
  expect(readAppConfig(appFolder).settings).toMatchObject({ kSDKVersion: 'v188', kAppVersion: '260.2.92' })
})

test('an application package puts each file in its place, and leaves nothing else', async () => {
  const before = everything()
  // Windows kept it at an earlier upgrade, because it was in use.
  writeFileSync(join(appFolder, `main.mjs.${randomUUID()}.0.old`), '')
  const inner = await dist({ 'dist/': '', 'dist/lib/audio.dll': 'library', '__MACOSX/dist/main.mjs': 'rest' })
  server.answers['/files/app.zip'] = { body: await zip({ 'icon.png': 'icon', 'dist.zip': inner }) }
  expect(await service().downloadAppUpgradeFile('app.zip')).toEqual({ errCode: 0 })
  expect(everything()).toEqual({
    ...before,
    'app/APP_VERSION.json': record,
    'app/main.mjs': 'new program',
    'app/page': false,
    'app/page/index.html': 'page',
    'app/company/company_lintaver/icon.png': 'icon',
    data: false,
    'data/dll': false,
    'data/dll/audio.dll': 'library',
  })
  accessSync(join(appFolder, 'main.mjs'), constants.X_OK)
  expect([progress[0], progress.at(-1)]).toEqual([0, 1])
})

test("the language that the user chose outlasts an upgrade of the company's file", async () => {
  const config = readFileSync(companyConfigPath(appFolder))
  await changeLanguage(appFolder, '德语', true)
  server.answers['/files/app.zip'] = { body: await zip({ 'CONFIG.json': config, 'dist.zip': await dist() }) }
  expect(await service().downloadAppUpgradeFile('app.zip')).toEqual({ errCode: 0 })
  expect(readAppConfig(appFolder).settings).toMatchObject({ blockCloud: '德语', ClickKey: true })
})

test('the version record is replaced last, so that a power cut leaves the upgrade on offer', async () => {
  const file = await zip({ 'dist.zip': await dist(), 'icon.png': '' })
  const files = await applicationFiles(file, { appFolder, dataFolder: folder })
  expect(files.at(-1)?.path).toBe(join(appFolder, 'APP_VERSION.json'))
})

test('a firmware set holds the images that its version names', async () => {
  server.answers['/files/new%20image'] = { body: deflateRawSync('main') }
  expect(String((await takers.image(service(), 'new%20image')).data?.fw)).toBe('main')
  const images = {
    'x/firmwareFile.bin': 'main',
    'firmwareOledFile.bin': 'screen',
    '__MACOSX/x/._firmwareFile.bin': '?',
  }
  server.answers['/files/set'] = { body: await zip(images) }
  const { data = {} } = await takers.set(service(), 'set')
  const texts = Object.values(data).map((image) => image && String(Buffer.from(image)))
  expect(texts).toEqual(['main', 'screen', undefined])
})

test.each<[keyof typeof takers, string, Uint8Array | undefined, ServiceError]>([
  ['application', 'is missing', undefined, 'noAnswer'],
  ['application', 'is no archive', Buffer.from('<html>'), 'damagedUpgrade'],
  ['application', 'is empty', await zip({}), 'damagedUpgrade'],
  ['application', 'is cut off', (await packed()).subarray(0, -30), 'damagedUpgrade'],
  ['application', 'has a turned bit', damaged(await packed(), 'new program'), 'damagedUpgrade'],
  [
    'application',
    'was packed with one',
    await zip({ 'dist.zip': damaged(await dist(), 'new program') }),
    'damagedUpgrade',
  ],
  ['application', 'has one in a name', await zip({ 'dist.zip': damaged(await dist(), 'main.mjs') }), 'damagedUpgrade'],
  ['application', 'names a file above', await zip({ 'fine.png': '', 'a/../../../outside': '' }), 'damagedUpgrade'],
  ['application', 'names one from the root', await packed({ '/outside': '' }), 'damagedUpgrade'],
  ['application', 'names one with backslashes', await packed({ '..\\outside': '' }), 'damagedUpgrade'],
  ['application', "has a file that can't be written", await packed({ 'main.mjs/x': '' }), 'notInstalled'],
  ['application', "has one that can't be moved", await packed({ 'dist/folder': '' }), 'notInstalled'],
  ['application', 'would not start', await zip({ 'CONFIG.json': '{', 'dist.zip': await dist() }), 'notInstalled'],
  ['service', 'is no program', deflateRawSync('text'), 'damagedUpgrade'],
  ['service', 'is simulated, unlike the one in place', deflateRawSync(simulatedProgramStart), 'damagedUpgrade'],
  ['service', 'is cut off', program.subarray(0, -2), 'damagedUpgrade'],
  ['image', 'is missing', undefined, 'noAnswer'],
  ['image', 'ends before its download', Buffer.concat([program, program]), 'damagedUpgrade'],
  ['set', 'is a single image', program, 'damagedUpgrade'],
  ['set', 'has a turned bit', damaged(firmwareSet, 'main image'), 'damagedUpgrade'],
])('nothing comes of an %s file that %s', async (kind, _, body, errCode) => {
  const before = everything()
  if (body) server.answers['/files/file'] = { body }
  expect(await takers[kind](service(), 'file')).toEqual({ errCode })
  expect(everything()).toEqual(before)
})

test.each([
  ['application', '../other'],
  ['service', 'a/../../other'],
  ['image', '%2e%2e/other'],
  ['set', '..\\other'],
] as const)('the %s is not looked for at "%s", outside the files', async (kind, path) => {
  expect(await takers[kind](service(), path)).toEqual({ errCode: 'badAnswer' })
  expect(server.asked).toEqual([])
})

test.each([
  ['application', await packed()],
  ['service', program],
  ['image', program],
  ['set', firmwareSet],
] as const)('a build with a key takes the %s only when the maker has signed it', async (kind, body) => {
  const { publicKey, privateKey } = generateKeyPairSync('ed25519')
  const signed = service(publicKey.export({ type: 'spki', format: 'pem' }).toString())
  server.answers['/files/file'] = { body }
  const results = [await takers[kind](signed, 'file')]
  for (const signature of [
    Buffer.from('none'),
    sign(null, Buffer.from('another'), privateKey),
    sign(null, body, privateKey),
  ]) {
    server.answers['/files/file.sig'] = { body: signature }
    results.push(await takers[kind](signed, 'file'))
  }
  expect(results.map(({ errCode }) => errCode)).toEqual(['unsignedUpgrade', 'unsignedUpgrade', 'unsignedUpgrade', 0])
})
