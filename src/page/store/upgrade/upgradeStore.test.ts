import { deflateSync, zipSync } from 'fflate'
import { afterAll, afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { openStores, type Stores } from '../../../../test/support/stores.ts'
import { startTestServer, type TestServer } from '../../../../test/support/webServer.ts'
import { desktop } from '../../desktop.ts'
import { upgradeDevice } from '../../UI/Components/upgrade/upgradeDevice.ts'

// Not quicker than the simulated keyboards restart.
vi.mock('../../unitys/timeFunc.ts', async () => ({
  ...(await import('../../../../test/support/quickTime.ts')),
  sleep: (ms: number) => new Promise((resolve) => setTimeout(resolve, ms / 25)),
}))

const KEYBOARD = 'qv200_k104_0534'
/** With a screen and magnetic switches, which have controllers of their own. */
const SEVERAL = 'qv500_k68_2057'
/** These two leave their tests with other firmware. */
const UPGRADED = 'qv500_k98c_2058'
const BROKEN = 'qv300_k84_0538'

/** A simulated controller takes its version from the first bytes behind the part that is skipped. */
function image(version: number): Uint8Array {
  const file = new Uint8Array(0x10000 + 130)
  file.set([version & 0xff, version >> 8], 0x10000)
  return file
}

let server: TestServer
let stores: Stores
beforeAll(async () => {
  server = await startTestServer({})
  const upgrade = { address: server.address, files: `${server.address}/files`, publicKey: '' }
  stores = await openStores([KEYBOARD], { upgrade })
})
afterAll(async () => {
  await stores.close()
  server.close()
})
beforeEach(() => stores.toastStore.closeErr())
afterEach(() => vi.restoreAllMocks())

const offer = (path: string, data: object) => {
  server.answers[path] = { body: { code: 0, data } }
}
const offerFirmware = (version_str: string, lowest_app_version_str = '260.0.0') =>
  offer('/get_fw_version', { version_str, lowest_app_version_str, file_path: 'firmware' })

const versionOf = async (name: string, controller: string) => {
  const [low = 0, high = 0] = (await stores.control.memory(name, `version/${controller}`)) ?? [0x05, 0x01]
  return (high << 8) | low
}

async function select(model: string) {
  await stores.select(model)
  const { currentDev } = stores.deviceStore
  if (!currentDev) throw new Error(`${model} is missing.`)
  return currentDev.deviceType
}

it.each([
  // All controllers are at 105.
  ['v105_oledv105_mledv105', []],
  ['v106_oledv1a0_mledv104', ['main', 'oled', 'mled']],
  ['oledv106', ['oled']],
  ['mledv106', []],
])('compares the firmware %s with the device part by part', async (version, old) => {
  await select(SEVERAL)
  offerFirmware(version)
  await stores.upgradeStore.checkFwVersion(true)
  expect(stores.upgradeStore.oldFirmware).toEqual(old)
  expect(stores.toastStore.errMsg).toBe('')
})

it('offers no firmware that needs a newer application', async () => {
  await select(KEYBOARD)
  offerFirmware('v999', '261.0.0')
  await stores.upgradeStore.checkFwVersion(true)
  expect(stores.upgradeStore).toMatchObject({ oldFirmware: [], fwVersion: undefined })
  expect(stores.toastStore.errMsg).toBe('当前驱动版本过低已无法适配最新固件请更新驱动')
})

it('calls nothing the latest version that it could not ask for', async () => {
  const { toastStore, upgradeStore } = stores
  await select(KEYBOARD)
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
  for (const path of ['/get_app_version', '/get_vex_version', '/get_fw_version']) {
    server.answers[path] = { body: { code: 1, err_message: 'Record not found' } }
  }
  expect(await check()).toEqual(['', '驱动已经是最新版本无需更新', '固件已经是最新版本无需更新'])
  for (const path of Object.keys(server.answers)) server.answers[path] = { status: 503, body: { busy: true } }
  expect(await check()).toEqual(Array(3).fill('网络连接失败'))
})

it('installs the newer parts of a firmware set', async () => {
  const { deviceStore, toastStore, upgradeStore } = stores
  const device = await select(UPGRADED)
  const connected = deviceStore.deviceArr.length
  offerFirmware('v201_oledv202_mledv105')
  const files = { 'firmwareFile.bin': image(0x201), 'a/firmwareOledFile.bin': image(0x202) }
  server.answers['/files/firmware'] = { body: zipSync(files) }
  await upgradeDevice(device)
  expect([await versionOf(UPGRADED, 'keyboard'), await versionOf(UPGRADED, 'screen')]).toEqual([0x201, 0x202])
  expect(upgradeStore).toMatchObject({ upgradeProgressDev: 1, oldFirmware: [] })

  // The keyboard is met anew when the user has read that its switches want to be calibrated.
  toastStore.popFunState.prop.closeClickHandle?.()
  await stores.meetDevices(connected)
  await select(UPGRADED)
  expect(deviceStore).toMatchObject({ currentDevVersion: '513', currentOledVersion: '514' })
})

it('says that a firmware file could not be had', async () => {
  const { toastStore, upgradeStore } = stores
  await select(KEYBOARD)
  offerFirmware('v301')
  server.answers['/files/firmware'] = { status: 404, body: {} }
  await upgradeStore.upgradeDevTotal()
  expect(upgradeStore.upgradeProgressDev).toBe(0)
  expect(toastStore.isError).toBe(true)
})

it('brings a keyboard back whose upgrade broke off', async () => {
  const { control, deviceStore, helpStore, toastStore, upgradeStore } = stores
  const device = await select(BROKEN)
  offerFirmware('v301')
  server.answers['/files/firmware'] = { body: deflateSync(image(0x301)) }
  const firstPacket = 1
  await control.fault(BROKEN, 'refuse', { command: firstPacket })
  await upgradeDevice(device)
  expect(upgradeStore).toMatchObject({ upgradeProgressDev: 0, devNeedUpgrade: true })
  expect(toastStore.isError).toBe(true)

  const find = (name: string) =>
    vi.waitFor(() => {
      const index = deviceStore.deviceArr.findIndex(({ deviceType }) => deviceType.name === name)
      expect(index).toBeGreaterThanOrEqual(0)
      return index
    }, 15_000)
  deviceStore.setCurrentSelectIndex(await find('helpQuor'))
  await helpStore.getCurrentComanyDevList()
  const [group] = helpStore.finalList
  expect(helpStore.finalList).toMatchObject([{ displayName: 'K84 0538', dev: [{ name: BROKEN }] }])
  if (group?.dev[0]) helpStore.chooseModel(group.dev[0])
  const lost = deviceStore.currentDev?.deviceType
  if (lost) await upgradeDevice(lost)
  expect(upgradeStore.upgradeProgressDev).toBe(1)
  expect(await versionOf(BROKEN, 'keyboard')).toBe(0x301)
  await find(BROKEN)
})

it('starts anew after a new application, and stays when it could not be had', async () => {
  const { toastStore, upgradeStore } = stores
  const relaunch = vi.spyOn(desktop().window, 'relaunch')
  offer('/get_app_version', { version_str: '260.3.0', lowest_version_str: '1.0.0', file_path: 'app' })
  offer('/get_vex_version', { vex_driver_version_str: 'v187', file_path: 'vex' })
  await upgradeStore.upgradeApp()
  expect(relaunch).not.toHaveBeenCalled()
  expect(toastStore.isError).toBe(true)

  server.answers['/files/app'] = { body: zipSync({ 'icon.png': Uint8Array.of(1) }) }
  await upgradeStore.upgradeApp()
  expect(relaunch).toHaveBeenCalledOnce()
  expect(upgradeStore.upgradeProgressApp).toBe(1)
})
