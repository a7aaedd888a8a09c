import { res } from '../../res/index.ts'
import { macSleep } from '../../utils/timeFunc.ts'
import type { DeviceObject, Layer } from '../DriverIO/DeviceAPI/DeviceInterface.ts'
import { DeviceRefusal } from '../DriverIO/DeviceAPI/refusal.ts'
import { writeKeys } from './layerKeys.ts'
import type { Profile } from './profile.ts'

/** On macOS a device loses a write that follows another at once. */
const MAC_PAUSE = 1000

const afterPause = (write: () => Promise<boolean>): Promise<boolean> => macSleep(MAC_PAUSE).then(write)

/** Writes a profile to a device, its keys into one layer. False, or a `DeviceRefusal`, at the first part it refuses. */
export async function configToDev(device: DeviceObject, layer: Layer, config: Profile): Promise<boolean> {
  const { type, group } = device.deviceType
  if (config.deviceType?.type !== type || config.deviceType.group !== group) {
    throw new DeviceRefusal(res.text.该方案不匹配当前设备())
  }
  const { logoLight, reportRate, dpi, light, lightPic } = config

  if (device.type === 'keyboard' && logoLight && !(await device.setSLEDParam(logoLight))) return false
  if (reportRate && !(await afterPause(() => device.setReportRate(reportRate)))) {
    throw new DeviceRefusal(res.text.设置报包率失败())
  }
  if (!(await writeKeys(device, layer, config.value))) return false
  if (device.type === 'mouse') return !dpi || device.setDPI(dpi)
  if (light && !(await afterPause(() => device.setLightSetting(light)))) return false
  return !lightPic || afterPause(() => device.setLightPic(lightPic))
}
