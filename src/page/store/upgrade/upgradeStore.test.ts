import { afterAll, afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { openStores, type Stores } from '../../../../test/support/stores.ts'
import type { MagnetismMode } from '../../../contract/profile.ts'
import { desktop } from '../../desktop.ts'
import { findId } from '../../res/findId.ts'
import { vendorSubject } from '../../sdk/DriverIO/usb/vendorEvents.ts'
import { upgradeDevice } from '../../UI/Components/upgrade/upgradeDevice.ts'
import { MagnetismLocalService } from '../magnetismLocalService.ts'

// Not quicker than the simulated keyboards restart.
vi.mock('../../utils/timeFunc.ts', async () => ({
  ...(await import('../../../../test/support/quickTime.ts')),
  sleep: (ms: number) => new Promise((resolve) => setTimeout(resolve, ms / 25)),
}))

const KEYBOARD = 'qv200_k104_0534'
/** With a screen and magnetic switches, which have controllers of their own. */
const SEVERAL = 'qv500_k68_2057'
/** These leave their tests with other firmware. */
const UPGRADED = 'qv500_k98c_2058'
const BROKEN = 'qv300_k84_0538'
const IN_PLACE = 'marl_k87_0003'

const ENTER_BOOT_LOADER = 0x7f
const ASK_VERSION = 0x80
/** The packets of version 301 all begin so. */
const PACKET = 0x01

let stores: Stores
beforeAll(async () => {
  stores = await openStores([KEYBOARD])
})
afterAll(() => stores.close())
beforeEach(() => stores.toastStore.closeErr())
afterEach(async () => {
  vi.restoreAllMocks()
  await stores.control.webMend()
})

const versionsOf = (name: string) =>
  Promise.all(
    ['keyboard', 'screen', 'switches'].map(async (controller) => {
      const [low = 0, high = 0] = (await stores.control.memory(name, `version/${controller}`)) ?? [0x05, 0x01]
      return (high << 8) | low
    }),
  )

function selected() {
  const { currentDev } = stores.deviceStore
  if (!currentDev) throw new Error('No device is selected.')
  return currentDev
}

/** Gives the selected keyboard a switch setting, and answers a way to count those that it has. */
function setSwitches() {
  const id = findId(selected().deviceType)
  MagnetismLocalService.setMagnetismModes([{ original: 4 } as MagnetismMode], id, 0)
  return () => MagnetismLocalService.getMagnetismModes(id, 0).length
}

function unplugAfterFlash(model: string) {
  const device = selected()
  const { upgrade } = device
  device.upgrade = (...image) => upgrade(...image).finally(() => stores.control.unplug(model))
}

function confirmNotice() {
  const { popFunState, closePopFun } = stores.toastStore
  expect(popFunState.state).toBe(true)
  closePopFun()
  return popFunState.prop.closeClickHandle?.()
}

it('holds an offer against the device that it was asked for, and no other', async () => {
  const { control, upgradeStore } = stores
  await control.offer('firmware', 'v105_oledv1a0_mledv104')
  await stores.select(SEVERAL)
  await upgradeStore.checkFwVersion(true)
  expect(upgradeStore.oldFirmware).toEqual(['oled', 'mled'])
  await stores.select(KEYBOARD)
  expect(upgradeStore.oldFirmware).toEqual([])

  await control.offer('firmware', 'v301')
  await control.webFault('/upgrade', 'stall')
  await control.webAsked()
  const upgrading = upgradeDevice(selected())
  await expect.poll(control.webAsked).toHaveLength(1)
  stores.deviceStore.setCurrentSelectIndex(1)
  await vi.waitUntil(() => selected().deviceType.name === SEVERAL, 15_000)
  await control.webMend()
  expect(await upgrading).toBe(false)
  expect(await control.webAsked()).toEqual([])
  expect(upgradeStore.oldFirmware).toEqual(['oled', 'mled'])
})

it('offers no firmware that needs a newer application', async () => {
  await stores.select(KEYBOARD)
  await stores.control.offer('firmware', 'v999', '261.0.0')
  await stores.upgradeStore.checkFwVersion(true)
  expect(stores.upgradeStore).toMatchObject({ oldFirmware: [], fwVersion: undefined })
  expect(stores.toastStore.errMsg).toBe('当前驱动版本过低已无法适配最新固件请更新驱动')
})

it('calls nothing the latest version that it could not ask for', async () => {
  const { control, toastStore, upgradeStore } = stores
  await stores.select(KEYBOARD)
  const checks = [upgradeStore.checkAppVersion, upgradeStore.checkVexVersion, upgradeStore.checkFwVersion]
  const check = async () => {
    const messages: unknown[] = []
    for (const ask of checks) {
      toastStore.closeErr()
      await ask(true)
      messages.push(toastStore.errMsg)
    }
    return messages
  }
  for (const firmware of [undefined, 'v105', 'v104']) {
    await control.offer('firmware', firmware)
    expect(await check()).toEqual(['', '驱动已经是最新版本无需更新', '固件已经是最新版本无需更新'])
  }
  await control.webFault('/upgrade', 'proxy', { times: 3 })
  expect(await check()).toEqual(Array(3).fill('网络连接失败'))
})

const FILES = '/upgrade/files'

it.each<[string, () => Promise<void>, string]>([
  ['the offer is gone', () => stores.control.offer('firmware'), '未查找到该固件'],
  ['the server refuses', () => stores.control.webFault('/upgrade', 'refuse'), '网络连接失败'],
  ['the file is missing', () => stores.control.webFault(FILES, 'missing'), '网络连接失败'],
  ['the download breaks off', () => stores.control.webFault(FILES, 'cut'), '网络连接失败'],
  ['the file is damaged', () => stores.control.webFault(FILES, 'damage'), '升级文件已损坏'],
  [
    'the keyboard refuses to begin',
    () => stores.control.fault(SEVERAL, 'refuse', { command: ENTER_BOOT_LOADER }),
    '升级失败请插拔键盘和屏幕重试',
  ],
])('leaves the keyboard and its switch settings alone when %s', async (_, spoil, message) => {
  const { control, deviceStore, toastStore } = stores
  await stores.select(SEVERAL)
  const device = selected()
  const switchSettings = setSwitches()
  await control.offer('firmware', 'v301_oledv301')
  await spoil()
  expect(await upgradeDevice(device)).toBe(false)
  expect(toastStore).toMatchObject({ errMsg: message, popFunState: { state: false } })
  expect(switchSettings()).toBe(1)
  expect(await versionsOf(SEVERAL)).toEqual([0x105, 0x105, 0x105])
  expect(deviceStore.currentDev).toBe(device)
  expect(localStorage.getItem('devid')).toBeNull()
})

it('sends no colours between the packets, also when somebody presses a light key', async () => {
  const { control, deviceStore } = stores
  await stores.select(UPGRADED)
  await deviceStore.setLightSetting({ type: 'LightScreenColor' })
  await control.offer('firmware', 'v105_oledv106_mledv105')
  const upgrading = upgradeDevice(selected())
  vendorSubject.next({ type: '切灯效', devType: 'keyboard' })
  expect(await upgrading).toBe(true)
  expect(await versionsOf(UPGRADED)).toEqual([0x105, 0x106, 0x105])
  await confirmNotice()
})

it('installs the newer parts of a firmware set, and goes on with that keyboard', async () => {
  const { control, deviceStore, upgradeStore } = stores
  await stores.select(UPGRADED)
  const switchSettings = setSwitches()
  await control.offer('firmware', 'v201_oledv202_mledv105')
  expect(await upgradeDevice(selected())).toBe(true)
  expect(await versionsOf(UPGRADED)).toEqual([0x201, 0x202, 0x105])
  expect(switchSettings()).toBe(0)

  await confirmNotice()
  await vi.waitUntil(() => deviceStore.currentDevVersion === '513', 15_000)
  expect(deviceStore).toMatchObject({ currentDev: { deviceType: { name: UPGRADED } }, currentOledVersion: '514' })
  expect(upgradeStore.oldFirmware).toEqual([])
})

it.each(['orvane', 'ro100_k98_0551'])('brings the offered firmware to %s', async (model) => {
  await stores.select(model, { by: 'cable' })
  await stores.control.offer('firmware', 'v106_oledv106_mledv106')
  // So soon after its start it may not answer.
  await stores.control.fault(model, 'silence', { command: ASK_VERSION })
  expect(await upgradeDevice(selected())).toBe(true)
  await vi.waitUntil(() => stores.deviceStore.currentDevVersion === String(0x106), 15_000)
})

it('gives up when the cable is pulled during the download', async () => {
  const { control, deviceStore, toastStore } = stores
  await stores.select(SEVERAL)
  const switchSettings = setSwitches()
  await control.offer('firmware', 'v301')
  await control.webFault(FILES, 'stall')
  await control.webAsked()
  const upgrading = upgradeDevice(selected())
  await expect.poll(control.webAsked, { timeout: 15_000 }).toContain(`${FILES}/firmware/v301`)
  await control.unplug(SEVERAL)
  await control.webMend()
  expect([await upgrading, toastStore.isError, switchSettings()]).toEqual([false, true, 1])
  await vi.waitUntil(() => deviceStore.deviceArr.every(({ deviceType }) => deviceType.name !== SEVERAL), 15_000)
})

it('gives a keyboard all parts of its firmware, and an equal one beside it none', async () => {
  const { control } = stores
  await stores.select(SEVERAL)
  const twin = await control.plug(SEVERAL)
  await stores.meetDevices(stores.deviceStore.deviceArr.length + 1)
  await control.offer('firmware', 'v201_oledv202_mledv203')
  expect(await upgradeDevice(selected())).toBe(true)
  expect(await versionsOf(twin)).toEqual([0x105, 0x105, 0x105])
  expect(await versionsOf(SEVERAL)).toEqual([0x201, 0x202, 0x203])
  await confirmNotice()
  for (const name of [SEVERAL, twin]) await control.unplug(name)
})

it('brings a keyboard back whose upgrade broke off', async () => {
  const { control, deviceStore, helpStore, toastStore } = stores
  await stores.select(BROKEN)
  await control.offer('firmware', 'v301')
  await control.fault(BROKEN, 'refuse', { command: PACKET })
  expect(await upgradeDevice(selected())).toBe(false)
  expect(toastStore.isError).toBe(true)
  await vi.waitUntil(() => selected().deviceType.name === 'helpQuor', 15_000)

  // As the message says.
  await control.unplug(BROKEN)
  await vi.waitUntil(() => selected().deviceType.name !== 'helpQuor', 15_000)
  await control.plug(BROKEN)
  await vi.waitUntil(() => deviceStore.deviceArr.at(-1)?.deviceType.name === 'helpQuor', 15_000)
  deviceStore.setCurrentSelectIndex(deviceStore.deviceArr.length - 1)

  // The list stays the same after a guess.
  for (const _ of ['first', 'second']) {
    await helpStore.getCurrentCompanyDevList()
    expect(helpStore.finalList).toMatchObject([{ displayName: 'K84 0538', dev: [{ name: BROKEN }] }])
    for (const model of helpStore.finalList[0]?.dev ?? []) helpStore.chooseModel(model)
  }
  expect(await upgradeDevice(selected())).toBe(true)
  await vi.waitUntil(() => deviceStore.currentDevVersion === String(0x301), 15_000)
  expect(selected().deviceType.displayName).toBe('K84 0538')
})

it.each<[string, string, (model: string) => Promise<void>, string]>([
  // With a packet lost, the boot loader takes the last report for one.
  [
    'stays in its boot loader',
    UPGRADED,
    (model) => stores.control.fault(model, 'silence', { command: PACKET }),
    'helpQuor',
  ],
  ['does not come back', 'qv300_k68_0537', async (model) => unplugAfterFlash(model), KEYBOARD],
])('reports no success for a keyboard that %s', async (_, model, spoil, selectedThen) => {
  const { control, toastStore } = stores
  await stores.select(model)
  await control.offer('firmware', 'v301')
  await spoil(model)
  expect(await upgradeDevice(selected())).toBe(false)
  expect(toastStore).toMatchObject({ errMsg: '设备升级后未能启动请重新插拔后再次升级', popFunState: { state: false } })
  await expect.poll(() => selected().deviceType.name).toBe(selectedThen)
  if (selectedThen !== KEYBOARD) await control.unplug(model)
})

it.each(['beside others', 'alone'])(
  'reports no success for a keyboard that is upgraded in place, %s, and keeps its old firmware',
  async (where) => {
    const { control, deviceStore, toastStore } = stores
    await stores.select(IN_PLACE)
    if (where === 'alone')
      for (const { name } of await control.devices()) if (name !== IN_PLACE) await control.unplug(name)
    await vi.waitUntil(() => where !== 'alone' || deviceStore.deviceArr.length === 1, 15_000)
    await control.offer('firmware', where === 'alone' ? 'v302' : 'v301')
    await control.fault(IN_PLACE, 'silence', { command: 0x55 })
    expect(await upgradeDevice(selected())).toBe(false)
    expect(toastStore.errMsg).toBe('升级失败请插拔键盘和屏幕重试')
    expect(await upgradeDevice(selected())).toBe(true)
    expect(deviceStore.currentDevVersion).toBe(String(where === 'alone' ? 0x302 : 0x301))
  },
)

it.each([
  ['service', 'v188', 'upgradeVex', 'vexNeedUpgrade'],
  ['application', '260.3.0', 'upgradeApp', 'appNeedUpgrade'],
] as const)(
  'starts anew after a new %s, and keeps it on offer while it can not be had',
  async (what, version, upgrade, isOffered) => {
    const { control, toastStore, upgradeStore } = stores
    const relaunch = vi.spyOn(desktop().window, 'relaunch')
    await control.offer(what, version)
    for (const path of [FILES, '/upgrade/get_']) {
      toastStore.closeErr()
      await control.webFault(path, 'missing')
      await upgradeStore[upgrade]()
      expect([toastStore.errMsg, upgradeStore[isOffered]]).toEqual(['网络连接失败', true])
    }
    expect(relaunch).not.toHaveBeenCalled()

    await upgradeStore[upgrade]()
    expect(relaunch).toHaveBeenCalledOnce()
  },
)
