import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { DesktopConnection } from '../../../../contract/desktop.ts'
import type { DeviceTypeRecord } from '../../../../contract/device.ts'
import { CheckSumType } from '../../../../contract/driver.ts'
import { connectDesktop } from '../../../desktop.ts'
import { USBDevice } from './USBDevice.ts'
import { vendorSubject } from './vendorEvents.ts'

const calls: string[] = []
const at = () => `${Date.now()} ms`
const service = {
  sendMsg: vi.fn(async (path: string, [id]: Uint8Array) => {
    calls.push(`${at()} ${path} write ${id}`)
    return true
  }),
  readMsg: vi.fn(async (path: string) => {
    calls.push(`${at()} ${path} read`)
    return new Uint8Array([1])
  }),
}

const devices: USBDevice[] = []
const device = (record: Partial<DeviceTypeRecord> = {}) => {
  const made = new USBDevice({ id: 7, devAddr: 'a', ...record } as DeviceTypeRecord)
  devices.push(made)
  return made
}

beforeEach(() => {
  vi.useFakeTimers({ now: 0 })
  calls.length = 0
  connectDesktop({ desktop: { deviceService: service } } as unknown as DesktopConnection)
})

afterEach(() => {
  for (const made of devices.splice(0)) made.dispose()
  vi.useRealTimers()
})

test('a write starts after the waits that the device needs', async () => {
  device().writeFeatureCmd([1])
  device({ devAddr: 'b', isblue: true }).writeFeatureCmd([2])
  device({ devAddr: 'c', isblue: true }).commonFeature([3])
  await vi.advanceTimersByTimeAsync(100)
  expect(calls).toEqual(['20 ms a write 1', '20 ms c write 3', '35 ms c read', '80 ms b write 2'])
})

test('two requests at once each get their own answer', async () => {
  const keyboard = device()
  const mouse = device({ id: -7 })
  const answers = Promise.all([keyboard.commonFeature([1]), mouse.commonFeature([2])])
  await vi.runAllTimersAsync()
  await answers
  expect(calls.map((call) => call.split(' a ')[1])).toEqual(['write 1', 'read', 'write 2', 'read'])
})

test('a refused write is not followed by a read', async () => {
  service.sendMsg.mockResolvedValueOnce(false)
  const answer = device().commonFeature([1])
  await vi.runAllTimersAsync()
  expect(await answer).toBeUndefined()
  expect(calls).toEqual([])
})

test('an empty reply is none', async () => {
  service.readMsg.mockResolvedValueOnce(new Uint8Array())
  const answer = device().readFeatureCmd()
  await vi.runAllTimersAsync()
  expect(await answer).toBeUndefined()
})

test('a call that hangs fails after 50 s and lets the next one through', async () => {
  service.sendMsg.mockReturnValueOnce(new Promise(() => {}))
  const made = device()
  const hanging = expect(made.writeFeatureCmd([1])).rejects.toThrow('超时了Time Out')
  made.writeFeatureCmd([2], CheckSumType.BIT7)
  await vi.advanceTimersByTimeAsync(50_010)
  await hanging
  await vi.advanceTimersByTimeAsync(20)
  expect(calls).toEqual(['50030 ms a write 2'])
})

test('a device that is gone holds up nothing at its path, and sends nothing to the next one there', async () => {
  service.sendMsg.mockReturnValueOnce(new Promise(() => {}))
  const gone = device()
  const answers = Promise.all([gone.writeFeatureCmd([1]), gone.commonFeature([2])])
  await vi.advanceTimersByTimeAsync(100)
  gone.dispose()
  device().writeFeatureCmd([3])
  await vi.advanceTimersByTimeAsync(100)
  expect(await answers).toEqual([false, undefined])
  expect(calls).toEqual(['140 ms a write 3'])
})

test.each([
  ['its end', 300, 320],
  ['at most 5 s', 9000, 5020],
])('a busy device is left alone until %s', async (_, end, start) => {
  const made = device()
  vendorSubject.next({ type: '开始', devType: 'keyboard' })
  setTimeout(() => vendorSubject.next({ type: '停止', devType: 'keyboard' }), end)
  made.writeFeatureCmd([1])
  await vi.advanceTimersByTimeAsync(10_000)
  expect(calls).toEqual([`${start} ms a write 1`])
})
