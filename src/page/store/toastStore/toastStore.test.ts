import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { deviceTypeOf } from '../../../catalogue/supportDev.ts'
import type { DeviceTypeRecord } from '../../../contract/device.ts'
import { detectSubject } from '../../sdk/DriverIO/usb/DetectSupportDevice.ts'
import { venderSubject } from '../../sdk/DriverIO/usb/venderEvents.ts'
import { storeRegistry } from '../store.ts'

const { deviceStore, toastStore } = storeRegistry

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  toastStore.senders = []
  toastStore.closeErr()
  vi.useRealTimers()
})

it('ends only the latest mark by itself', () => {
  toastStore.setState('bussy', 'A')
  vi.advanceTimersByTime(5000)
  toastStore.setState('bussy', 'B')
  toastStore.setGIFState('bussy', 'GIF')
  vi.advanceTimersByTime(12_000)
  expect(toastStore.senders).toEqual(['A', 'GIF'])
  toastStore.setState('idle', 'GIF')
  toastStore.setState('idle', 'unknown')
  expect(toastStore.state).toBe('bussy')
  toastStore.setState('idle', 'A')
  expect(toastStore.state).toBe('idle')
})

it('lets every mark go when a device is unplugged', () => {
  for (const sender of ['A', 'A', 'B']) toastStore.setState('bussy', sender)
  detectSubject.next({ type: '设备拔出', deviceType: keyboard })
  toastStore.setState('idle', 'A')
  expect(toastStore).toMatchObject({ state: 'idle', senders: [] })
})

it('tells of a failed operation and is idle again', async () => {
  expect(await deviceStore.doAsync(() => Promise.reject(new Error('broken')))).toBeUndefined()
  expect(toastStore).toMatchObject({ state: 'idle', errMsg: 'broken', errType: 'error' })
  // A refusal does not hide what was said before.
  await deviceStore.doAsync(async () => false)
  expect(toastStore.errMsg).toBe('broken')
})

it('is busy while a device is', () => {
  const [began, ended] = (['开始', '停止'] as const).map((type) => ({ type, devType: 'keyboard' as const }))
  if (!began || !ended) return
  venderSubject.next(began)
  vi.advanceTimersByTime(3000)
  venderSubject.next(began)
  vi.advanceTimersByTime(4999)
  expect(toastStore.senders).toEqual(['vender'])
  venderSubject.next(ended)
  vi.advanceTimersByTime(500)
  expect(toastStore.state).toBe('idle')
  venderSubject.next({ ...began, devType: 'mouse' })
  expect(toastStore.state).toBe('idle')
})

const keyboard = deviceTypeOf(1400) as DeviceTypeRecord
