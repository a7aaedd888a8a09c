import { execFileSync } from 'node:child_process'
import { join } from 'node:path'
import { Client, credentials, type MethodDefinition } from '@grpc/grpc-js'
import { build } from 'esbuild'
import { deviceTypesFor } from '../src/catalogue/supportDev.ts'
import { driverDefinition } from '../src/contract/driverSchema.ts'
import { SETTLING } from '../src/page/sdk/DriverIO/DeviceAPI/factory.ts'
import { PLUG_TIME } from '../src/page/store/deviceStore/selectedDevice.ts'
import { Application } from '../test/browser/application.ts'
import { openTestDesktop } from '../test/support/desktop.ts'
import { deviceReads, keyLayer } from './device.ts'
import { pictureImports } from './pictures.ts'

const median = (values: number[]) => values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)] ?? Number.NaN
const print = (what: string, value: number, unit: string, digits = 0) =>
  console.log(`${what.padEnd(66)} ${value.toFixed(digits).padStart(8)} ${unit}`)

async function repeat(times: number, measure: () => Promise<number> | number) {
  const values: number[] = []
  for (let time = 0; time < times; time++) values.push(await measure())
  return median(values)
}

/** The same exchange as the page's, by a direct call of the device service. */
async function directExchanges(port: number, path: string, times: number) {
  const { sendMsg, readMsg } = driverDefinition['driver.DriverGrpc'] as unknown as Record<
    'sendMsg' | 'readMsg',
    MethodDefinition<object, object>
  >
  const client = new Client(`127.0.0.1:${port}`, credentials.createInsecure(), { 'grpc.enable_http_proxy': 0 })
  const call = (
    { path: name, requestSerialize, responseDeserialize }: MethodDefinition<object, object>,
    request: object,
  ) =>
    new Promise((resolve, reject) =>
      client.makeUnaryRequest(name, requestSerialize, responseDeserialize, request, (error, reply) =>
        error ? reject(error) : resolve(reply),
      ),
    )
  const msg = Buffer.alloc(64).fill(0x80, 0, 1)
  const taken = await repeat(times, async () => {
    const began = performance.now()
    await call(sendMsg, { devicepath: path, msg, checksumtype: 0, dangledevtype: 0 })
    await call(readMsg, { devicepath: path })
    return performance.now() - began
  })
  client.close()
  return taken
}

const pageCode = await build({
  entryPoints: [join(import.meta.dirname, 'page.ts')],
  bundle: true,
  write: false,
  format: 'iife',
})

const { profile, versions } = await deviceReads()
const application = await Application.start()
const [device] = await application.devices.devices()
const memory = () => Number(execFileSync('ps', ['-o', 'rss=', '-p', String(application.processId)])) / 1024
const starts = [application.readyAfter]
for (let time = 0; time < 4; time++) {
  await application.restart()
  starts.push(application.readyAfter)
}
print('Start of the application to the first device on the page', median(starts), 'ms')
print('Waits that every device needs in it', SETTLING + PLUG_TIME, 'ms')
print('Waits besides while the slowest tells its versions', versions.waits, 'ms')
const loaded = await application.page.evaluate<{ name: string; decodedBodySize: number }[]>(
  `performance.getEntriesByType('resource').map((entry) => entry.toJSON())`,
)
const kibibytes = (kind: RegExp) =>
  loaded.filter(({ name }) => kind.test(name)).reduce((sum, { decodedBodySize }) => sum + decodedBodySize, 0) / 1024
const texts = kibibytes(/\/en-[^/]*\.js$/)
print('Script before the device chooser', kibibytes(/\.js$/) - texts, 'KiB')
print('The texts of one language besides', texts, 'KiB')
print('Memory of the desktop process', memory(), 'MB')

const times = 500
await application.page.evaluate(pageCode.outputFiles[0]?.text ?? '')
const throughPage = median(await application.page.evaluate<number[]>(`exchanges(${times})`))
const direct = await directExchanges(application.devicePort, device?.path ?? '', times)
print('Exchange of one report with a device, from the page', throughPage, 'ms', 2)
print('The same exchange by a direct call', direct, 'ms', 2)
await application.close()

const { photo, film } = await pictureImports()
print('Import of a photo of 24 megapixels', photo.taken, 'ms')
print('Import of a GIF of 60 frames of 480 x 270', film.taken, 'ms')
print('Longest time without an answer of the page meanwhile', Math.max(photo.silence, film.silence), 'ms')

const seeding = async (again: boolean) => {
  const { start, desktop, close } = await openTestDesktop()
  const rows = deviceTypesFor('linux', start.kCompany)
  if (again) await desktop.database.connect(rows)
  const began = performance.now()
  await desktop.database.connect(rows)
  const taken = performance.now() - began
  await close()
  return taken
}
print('Catalogue into a new database', await repeat(5, () => seeding(false)), 'ms')
print('Catalogue at a later start, read and checked', await repeat(5, () => seeding(true)), 'ms')

const { encode, decode } = keyLayer()
print('A key layer with 20 macros to reports', await repeat(200, encode), 'ms', 2)
print('The same from reports', await repeat(200, decode), 'ms', 2)

print('A whole profile read from a keyboard', profile.taken, 'ms')
print('Waits that the keyboard needs in it', profile.waits, 'ms')
