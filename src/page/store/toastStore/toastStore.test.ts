import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { vendorSubject } from '../../sdk/DriverIO/usb/vendorEvents.ts'
import { storeRegistry } from '../store.ts'

const { deviceStore, toastStore } = storeRegistry

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  toastStore.senders = []
  toastStore.closeErr()
  vi.useRealTimers()
})

it('ends only the latest mark by itself', () => {
  toastStore.setState('busy', 'A')
  vi.advanceTimersByTime(5000)
  toastStore.setState('busy', 'B')
  toastStore.setGIFState('busy', 'GIF')
  vi.advanceTimersByTime(12_000)
  expect(toastStore.senders).toEqual(['A', 'GIF'])
  toastStore.setState('idle', 'GIF')
  toastStore.setState('idle', 'unknown')
  expect(toastStore.state).toBe('busy')
  toastStore.setState('idle', 'A')
  expect(toastStore.state).toBe('idle')
})

it('tells of a failed operation and is idle again', async () => {
  expect(await deviceStore.doAsync(() => Promise.reject(new Error('broken')))).toBeUndefined()
  expect(toastStore).toMatchObject({ state: 'idle', errMsg: 'broken', errType: 'error' })
})

it('is busy while a device is', () => {
  const [began, ended] = (['开始', '停止'] as const).map((type) => ({ type, devType: 'keyboard' as const }))
  if (!began || !ended) return
  vendorSubject.next(began)
  vi.advanceTimersByTime(3000)
  vendorSubject.next(began)
  vi.advanceTimersByTime(4999)
  expect(toastStore.senders).toEqual(['vendor'])
  vendorSubject.next(ended)
  vi.advanceTimersByTime(500)
  expect(toastStore.state).toBe('idle')
  vendorSubject.next({ ...began, devType: 'mouse' })
  expect(toastStore.state).toBe('idle')
})
