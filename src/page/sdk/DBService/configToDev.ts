import { res } from '../../res/index.ts'
import { storeRegistry } from '../../store/registry.ts'
import { macSleep } from '../../unitys/timeFunc.ts'
import { DeviceRefusal } from '../DriverIO/DeviceAPI/refusal.ts'
import { getCurrentDev } from './deviceRegistry.ts'
import type { Profile } from './profile.ts'

const REPORT_RATES = [1000, 500, 250, 125]
/** On macOS a device loses a write that follows another at once. */
const MAC_PAUSE = 1000

/**
 * Writes a profile to the selected device: its keys into the profile layer in use, or the Fn layer. True when the device
 * took the keys.
 */
export async function configToDev(config: Profile, isFn = false): Promise<boolean> {
  const device = getCurrentDev()
  if (!device) throw new DeviceRefusal(res.text.当前未检测到设备())
  const { type, group } = device.deviceType
  if (config.deviceType?.type !== type || config.deviceType.group !== group) {
    throw new DeviceRefusal(res.text.该方案不匹配当前设备())
  }

  if (device.type === 'keyboard') {
    if (config.logoLight) await device.setSLEDParam(config.logoLight)
    else storeRegistry.deviceStore.getSLEDParam()
  }
  if (config.reportRate) {
    await macSleep(MAC_PAUSE)
    const rate = REPORT_RATES.includes(config.reportRate) ? config.reportRate : 1000
    if (!(await device.setReportRate(rate))) throw new DeviceRefusal(res.text.设置报包率失败())
  }
  const isTaken =
    device.type === 'keyboard' && isFn
      ? await device.setFnKeyConfig(config.value, device.fnIndex)
      : await device.setKeyConfig(config.value)
  if (!isTaken) return false

  if (device.type === 'mouse') {
    if (config.dpi) await device.setDPI(config.dpi)
    return true
  }
  if (config.light) {
    await macSleep(MAC_PAUSE)
    await device.setLightSetting(config.light)
  }
  if (config.lightPic) {
    await macSleep(MAC_PAUSE)
    await device.setLightPic(config.lightPic)
  }
  return true
}
