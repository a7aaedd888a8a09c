import { beforeEach, expect, it, vi } from 'vitest'
import type { FwVersionReply, ServiceResult, UpgradeOperations } from '../../../contract/cloud.ts'
import type { DesktopConnection } from '../../../contract/desktop.ts'
import { connectDesktop } from '../../desktop.ts'
import type { DeviceObject, Progress } from '../../sdk/DriverIO/DeviceAPI/DeviceInterface.ts'
import { storeRegistry } from '../store.ts'

vi.mock('../../unitys/timeFunc.ts', () => import('../../../../test/quickTime.ts'))

const { deviceStore, toastStore, upgradeStore } = storeRegistry
const image = Uint8Array.of(1)
const upgrade = {
  getAppVersion: vi.fn<UpgradeOperations['getAppVersion']>(),
  getVexVersion: vi.fn<UpgradeOperations['getVexVersion']>(),
  getFwVersion: vi.fn<UpgradeOperations['getFwVersion']>(),
  downloadAppUpgradeFile: vi.fn<UpgradeOperations['downloadAppUpgradeFile']>(),
  downloadVexFile: vi.fn<UpgradeOperations['downloadVexFile']>(),
  downloadOledUpgradeFile: vi.fn<UpgradeOperations['downloadOledUpgradeFile']>(),
}
const relaunch = vi.fn()
connectDesktop({
  start: { kAppVersion: '260.2.92', kSDKVersion: 'v187', platform: 'linux' },
  desktop: { upgrade, window: { relaunch } },
  on: () => () => {},
} as unknown as DesktopConnection)

const device = {
  type: 'keyboard',
  deviceType: { id: 1, displayName: 'K104' },
  upgrade: vi.fn<(file: Uint8Array, progress: Progress) => Promise<boolean>>(),
  oledUpgrade: vi.fn<(file: Uint8Array, progress: Progress) => Promise<boolean>>(),
}
vi.spyOn(deviceStore, 'currentDev', 'get').mockReturnValue(device as unknown as DeviceObject)

const offer = <Data>(data: Data): ServiceResult<Data> => ({ errCode: 0, data })
const firmware = (version_str: string, lowest_app_version_str = '260.0.0'): ServiceResult<FwVersionReply> =>
  offer({ version_str, lowest_app_version_str, file_path: 'x' })

beforeEach(() => {
  toastStore.closeErr()
  vi.clearAllMocks()
  Object.assign(deviceStore, { currentDevVersion: '256', currentOledVersion: '1', currentMledVersion: '3' })
  upgrade.downloadOledUpgradeFile.mockResolvedValue({ fw: image, fwOled: image })
  device.upgrade.mockImplementation(async (_, progress) => {
    progress(1)
    return true
  })
  device.oledUpgrade.mockResolvedValue(true)
})

it.each([
  ['v100_oledv1_mledv3', [false, false, false]],
  ['v101_oledv2_mledv2', [true, true, true]],
  ['oledv2', [false, true, false]],
])('compares the firmware %s with the device part by part', async (version, needed) => {
  upgrade.getFwVersion.mockResolvedValue(firmware(version))
  await upgradeStore.checkFwVersion(true)
  const { devNeedUpgrade, oledNeedUpgrade, mledNeedUpgrade } = upgradeStore
  expect([devNeedUpgrade, oledNeedUpgrade, mledNeedUpgrade]).toEqual(needed)
})

it('offers no firmware that needs a newer application', async () => {
  upgrade.getFwVersion.mockResolvedValue(firmware('v999', '261.0.0'))
  await upgradeStore.checkFwVersion(true)
  expect(upgradeStore).toMatchObject({ devNeedUpgrade: false, fwVersion: undefined })
  expect(toastStore.errMsg).toBe('当前驱动版本过低已无法适配最新固件请更新驱动')
})

it('installs the newer parts in their order', async () => {
  upgrade.getFwVersion.mockResolvedValue(firmware('v101_oledv2_mledv3'))
  await upgradeStore.upgradeDevTotal()
  expect(device.upgrade).toHaveBeenCalledBefore(device.oledUpgrade)
  expect(upgradeStore).toMatchObject({ upgradeProgressDev: 1, devNeedUpgrade: false, oledNeedUpgrade: false })
  expect(toastStore.errMsg).toBe('')
})

it('does not call a broken upgrade a success', async () => {
  upgrade.getFwVersion.mockResolvedValue(firmware('v101_oledv2'))
  device.upgrade.mockImplementation(async (_, progress) => {
    progress(1)
    return false
  })
  await upgradeStore.upgradeDevTotal()
  expect(device.oledUpgrade).not.toHaveBeenCalled()
  expect(upgradeStore.upgradeProgressDev).toBeLessThan(1)
  expect(upgradeStore.devNeedUpgrade).toBe(true)
  expect(toastStore.isError).toBe(true)
})

it('starts anew after a new application, and stays when it could not be had', async () => {
  upgrade.getAppVersion.mockResolvedValue(
    offer({ version_str: '260.3.0', lowest_version_str: '1.0.0', file_path: 'app' }),
  )
  upgrade.getVexVersion.mockResolvedValue(offer({ vex_driver_version_str: 'v187', file_path: 'vex' }))
  upgrade.downloadAppUpgradeFile.mockResolvedValue({ errCode: -1, errMsg: '网络连接失败' })
  await upgradeStore.upgradeApp()
  expect(relaunch).not.toHaveBeenCalled()
  expect(toastStore.errMsg).toBe('网络连接失败')

  upgrade.downloadAppUpgradeFile.mockResolvedValue({ errCode: 0 })
  await upgradeStore.upgradeApp()
  expect(relaunch).toHaveBeenCalledOnce()
  expect(upgrade.downloadVexFile).not.toHaveBeenCalled()
})
