import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { CheckSumType, DangleDevType, LightType, type WQDev } from '../contract/driver.ts'
import { EventHub } from '../contract/events.ts'
import { type StandIn, startStandIn } from '../standIn/service.ts'
import { DeviceService } from './deviceService.ts'
import { DeviceProgram } from './sdkAPI.ts'

const send = [CheckSumType.BIT7, DangleDevType.DANGLEDEVTYPENONE] as const
const readVersion = new Uint8Array(64)
readVersion[0] = 0x80

let standIn: StandIn
let events: EventHub
let service: DeviceService

beforeEach(async () => {
  standIn = await startStandIn()
  events = new EventHub()
  service = new DeviceService(new DeviceProgram('', '', standIn.port), standIn.port, events)
})
afterEach(async () => {
  vi.unstubAllEnvs()
  await service.close()
  await standIn.stop()
})

test('reports reach a device and its answers come back', async () => {
  const name = await standIn.control.plug('qv500_k68_2057')
  const [device] = await standIn.control.devices()
  const path = device?.path ?? ''
  expect(await service.sendMsg(path, readVersion, ...send)).toBe(true)
  expect((await service.readMsg(path))?.[0]).toBe(0x80)
  expect(await service.readMsg(path)).toEqual(new Uint8Array())
  expect(await service.sendMsg('nowhere', readVersion, ...send)).toBe(false)

  expect(await service.setLightType(path, LightType.SCREEN, 1)).toBe(true)
  expect(await standIn.control.devices()).toMatchObject([{ name, lightStream: LightType.SCREEN }])
  expect(await service.getMicrophoneMute()).toBe('unmute')
  await standIn.control.microphone('unfind')
  expect(await service.getMicrophoneMute()).toBe('unfind')
  expect(await service.watchSystemInfo()).toMatchObject({ memTotal: expect.any(Number) })
})

test("no proxy is asked for the machine's own service", async () => {
  for (const name of ['http_proxy', 'https_proxy']) vi.stubEnv(name, 'http://127.0.0.1:9')
  vi.stubEnv('no_proxy', 'localhost')
  const behindProxy = new DeviceService(new DeviceProgram('', '', standIn.port), standIn.port, events)
  expect(await behindProxy.getMicrophoneMute()).toBe('unmute')
  await behindProxy.close()
})

test('the streams tell of devices and events, and a failure of either once', async () => {
  const lists: WQDev[][] = []
  const reports: Uint8Array[] = []
  const failures: string[] = []
  events.on('deviceList', (list) => lists.push(list))
  events.on('vendor', (report) => reports.push(report))
  events.on('watchFailed', (reason) => failures.push(reason))
  await service.watch()
  await vi.waitFor(() => expect(lists).toEqual([[]]), 15_000)

  await standIn.control.plug('zu3016v_k61_1199', { by: 'receiver' })
  await standIn.control.vendor([0, 1, 0, 0])
  await vi.waitFor(() => expect(reports).toEqual([new Uint8Array([0, 1, 0, 0])]), 15_000)
  expect(lists.at(-1)).toMatchObject([{ danglecommondev: { keyboard: { status: { isOnline: true } }, mouseId: 0 } }])

  await standIn.control.breakStream('vendor')
  await vi.waitFor(() => expect(failures).toHaveLength(1), 15_000)
  await service.watch()
  await vi.waitFor(async () => {
    await standIn.control.vendor([0, 1, 1, 0])
    expect(reports).toContainEqual(new Uint8Array([0, 1, 1, 0]))
  }, 15_000)
  expect(failures).toHaveLength(1)
})

test.each([
  ['without a service', () => standIn.stop()],
  ['after the end', () => service.close()],
])('%s every call answers its failure value', async (_, end) => {
  await end()
  expect(await service.sendMsg('path', readVersion, ...send)).toBe(false)
  expect(await service.readMsg('path')).toBeUndefined()
  expect(await service.getMicrophoneMute()).toBe('unfind')
  expect(await service.watchSystemInfo()).toBeUndefined()
  expect(await service.changeWirelessLoopStatus('start')).toBe(false)
})
