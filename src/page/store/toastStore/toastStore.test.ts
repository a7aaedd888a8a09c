import { afterEach, beforeEach, expect, it, vi } from 'vitest'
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

it('tells of a failed operation and is idle again', async () => {
  expect(await deviceStore.doAsync(() => Promise.reject(new Error('broken')))).toBeUndefined()
  expect(toastStore).toMatchObject({ state: 'idle', errMsg: 'broken', errType: 'error' })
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
