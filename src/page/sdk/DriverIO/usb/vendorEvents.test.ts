import { beforeEach, expect, test, vi } from 'vitest'
import type { DesktopConnection } from '../../../../contract/desktop.ts'
import { connectDesktop } from '../../../desktop.ts'
import { takeVendorReport, type VendorEvent, vendorSleep, vendorSubject } from './vendorEvents.ts'

const events: VendorEvent[] = []
vendorSubject.subscribe((event) => events.push(event))

const report = (...bytes: number[]) => takeVendorReport(Uint8Array.from(bytes))
const types = () => events.splice(0).map(({ type }) => type)

beforeEach(() => {
  vi.useFakeTimers()
  return () => {
    vi.runAllTimers()
    events.length = 0
    vi.useRealTimers()
  }
})

test.each([
  [[4, 0, 0], '切灯效'],
  [[11, 0, 0], '切侧灯效'],
  [[21, 0, 0], '切屏幕灯效'],
  [[29, 1, 0], '切换磁轴模式'],
  [[1, 2, 0], '切配置'],
  [[13, 0, 0], '重置'],
  [[19, 0, 0], '切睡眠'],
  [[128, 0, 0], '麦克风'],
  [[44, 0, 0], '清屏完成'],
  [[3, 0, 0], '切WIN'],
  [[3, 0, 2], '切MAC'],
  [[3, 0, 9], '常规模式'],
  [[3, 5, 9], '省电模式'],
  [[3, 1, 4], undefined],
  [[13, 1, 0], undefined],
  [[99, 0, 0], undefined],
])('%o says %s', (code, type) => {
  report(0, ...code)
  vi.advanceTimersByTime(499)
  expect(types()).toEqual([])
  vi.advanceTimersByTime(1)
  expect(types()).toEqual(type ? [type] : [])
})

test('power saving has a code of its own on magnetic keyboards', () => {
  takeVendorReport(Uint8Array.of(0, 3, 1, 4), true)
  vi.advanceTimersByTime(500)
  expect(types()).toEqual(['省电模式'])
})

test('the last event of a burst goes out, 500 ms after the last report and with its sender', () => {
  report(0, 4, 0, 0)
  vi.advanceTimersByTime(100)
  report(0, 29, 2, 0)
  vi.advanceTimersByTime(499)
  report(0, 1, 0, 0)
  vi.advanceTimersByTime(499)
  report(12, 99, 0, 0)
  vi.advanceTimersByTime(499)
  expect(events).toEqual([])
  vi.advanceTimersByTime(1)
  expect(events).toEqual([{ type: '切配置', devType: 'mouse', value: 2 }])
})

test('an event waits for the end of what the device does by itself', () => {
  report(0, 4, 0, 0)
  report(0, 15, 1, 0)
  report(0, 27, 40, 0)
  vi.advanceTimersByTime(5000)
  expect(events.splice(0)).toEqual([
    { type: '开始', devType: 'keyboard' },
    { type: '磁轴行程', devType: 'keyboard', value: 40 },
  ])
  report(0, 15, 0, 0)
  vi.advanceTimersByTime(500)
  expect(types()).toEqual(['停止', '切灯效'])
})

test.each([
  ['win32', 50, ['开始']],
  ['darwin', 500, []],
] as const)('on %s a device gets %i ms to store', async (platform, ms, announced) => {
  connectDesktop({ start: { platform } } as DesktopConnection)
  const done = vi.fn()
  vendorSleep().then(done)
  await vi.advanceTimersByTimeAsync(ms - 1)
  expect(done).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1)
  expect(done).toHaveBeenCalled()
  expect(types()).toEqual(announced)
})
