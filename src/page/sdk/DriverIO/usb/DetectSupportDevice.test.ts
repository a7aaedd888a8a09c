import { afterEach, beforeAll, beforeEach, describe, expect, test, vi } from 'vitest'
import type { DesktopConnection, DesktopEvents } from '../../../../contract/desktop.ts'
import type { DeviceTypeRecord } from '../../../../contract/device.ts'
import { DangleDevType, type Device, type WQDev } from '../../../../contract/driver.ts'
import { connectDesktop } from '../../../desktop.ts'
import {
  detectSubject,
  devInfoSubject,
  findSupportDevice,
  HIDAttachSwitch,
  initUSBDetect,
  receiverHalf,
  removeUSBDetect,
} from './DetectSupportDevice.ts'

const listeners: Partial<DesktopEvents> = {}
const watch = vi.fn(async () => {})

const row = (id: number, name: string, vid = 0x3151, pid = 0x4003) => ({ id, name, vid, pid }) as DeviceTypeRecord
const rows = [
  row(7, 'wired'),
  row(-5, 'keyboard half'),
  row(-7, 'mouse half'),
  row(998, 'helpQuor', 0x0461, 0x4001),
  row(996, 'helpLN', 0x25a7, 0x2300),
  row(999, 'help', 0x0c45, 0x7040),
]

const events: string[] = []

beforeAll(async () => {
  connectDesktop({
    start: { kCompany: 'lintaver' },
    desktop: { database: { getDeviceTypes: async () => rows }, deviceService: { watch } },
    on: (event: keyof DesktopEvents, listener: never) => {
      listeners[event] = listener
      return () => {}
    },
  } as unknown as DesktopConnection)
  await initUSBDetect()
  detectSubject.subscribe(({ type, deviceType }) => events.push(`${type} ${deviceType.name} ${deviceType.devAddr}`))
  devInfoSubject.subscribe(({ type, deviceType, battery }) => events.push(`${type} ${deviceType.name} ${battery}`))
})

const list = (...devices: WQDev[]): string[] => {
  listeners.deviceList?.(devices)
  return events.splice(0)
}

const plain = (device: Partial<Device>): WQDev => ({
  dev: { devtype: 0, is24: false, path: 'a', id: 7, battery: 50, isonline: true, vid: 1, pid: 1, ...device },
})
const receiver = (keyboardId: number, mouseId: number, isOnline = true, battery = 50, path = 'r'): WQDev => ({
  danglecommondev: {
    keyboard: { status: { isOnline, battery } },
    mouse: { status: { isOnline, battery } },
    path,
    keyboardId,
    mouseId,
    vid: 1,
    pid: 1,
  },
})

afterEach(() => {
  HIDAttachSwitch(true)
  list()
})

test('a device is announced when it comes and when it goes', () => {
  expect(list(plain({}))).toEqual(['设备插入 wired a', '设备唤醒 wired 50'])
  expect(list(plain({}), plain({ path: 'b' }))).toEqual(['设备插入 wired b', '设备唤醒 wired 50'])
  expect(list(plain({ path: 'b' }))).toEqual(['设备拔出 wired a'])
})

test('interfaces of other kinds and models of other companies are left alone', () => {
  expect(list(plain({ devtype: 2 }), plain({ id: 8 }), receiver(0, 0))).toEqual([])
})

test('the halves of a receiver are devices of their own, and leave with it', () => {
  expect(list(receiver(5, 7))).toEqual([
    '设备插入 keyboard half r',
    '设备唤醒 keyboard half 50',
    '设备插入 mouse half r',
    '设备唤醒 mouse half 50',
  ])
  expect([receiverHalf(-5), receiverHalf(-7), receiverHalf(7)]).toEqual([
    DangleDevType.KEYBOARD,
    DangleDevType.MOUSE,
    DangleDevType.DANGLEDEVTYPENONE,
  ])
  expect(list(receiver(5, 7, false, 40))).toEqual(['设备睡眠 keyboard half 40', '设备睡眠 mouse half 40'])
  expect(list()).toEqual(['设备拔出 keyboard half r', '设备拔出 mouse half r'])
})

test('a wireless device is plugged in once it is online', () => {
  const bluetooth = { vid: 0x3151, pid: 0x4012 }
  expect(list(plain({ ...bluetooth, isonline: false }), receiver(5, 0, false))).toEqual([])
  let isblue: boolean | undefined
  const subscription = detectSubject.subscribe(({ deviceType }) => {
    isblue = deviceType.isblue
  })
  expect(list(plain(bluetooth))).toHaveLength(2)
  subscription.unsubscribe()
  expect(isblue).toBe(true)
  expect(list(plain({ ...bluetooth, battery: 49 }))).toEqual(['设备唤醒 wired 49'])
})

test.each([
  [0x0461, 0x4001, 'helpQuor'],
  [0x3151, 0x9999, 'helpQuor'],
  [0x25a7, 0x2300, 'helpLN'],
  [0x1234, 0x5678, 'help'],
])('a boot loader %x:%x opens the help of its line', (vid, pid, name) => {
  expect(list(plain({ devtype: 1, id: 0, vid, pid }))[0]).toBe(`设备插入 ${name} a`)
  expect(list(plain({ devtype: 1, id: 0, vid, pid }))).toEqual([])
  expect(list()).toEqual([`设备拔出 ${name} a`])
})

test('an upgrade restarts a device without events, and plugs it in anew when it asks for that', () => {
  list(plain({}))
  HIDAttachSwitch(false)
  expect(list()).toEqual([])
  expect(list(plain({ path: 'b' }))).toEqual([])
  removeUSBDetect(7, 'a')
  HIDAttachSwitch(true)
  findSupportDevice()
  expect(events.splice(0)).toEqual(['设备拔出 wired a', '设备插入 wired b', '设备唤醒 wired 50'])
})

describe('failing streams', () => {
  beforeEach(() => {
    vi.useFakeTimers()
    return () => vi.useRealTimers()
  })

  test('are opened again, and only the eleventh failure in a row reloads the page', async () => {
    const reload = vi.fn()
    vi.stubGlobal('location', { reload })
    for (let failure = 1; failure <= 11; failure++) {
      listeners.watchFailed?.('broken')
      await vi.advanceTimersByTimeAsync(500)
      list()
    }
    watch.mockClear()
    for (let failure = 1; failure <= 11; failure++) {
      expect(reload).not.toHaveBeenCalled()
      listeners.watchFailed?.('broken')
      await vi.advanceTimersByTimeAsync(500)
    }
    expect(watch).toHaveBeenCalledTimes(10)
    expect(reload).toHaveBeenCalledOnce()
  })
})
