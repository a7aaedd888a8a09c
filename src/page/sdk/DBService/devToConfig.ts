import type { DeviceObject, Layer } from '../DriverIO/DeviceAPI/DeviceInterface.ts'
import { readKeys } from './layerKeys.ts'
import { answered, type DeviceProfile } from './profile.ts'

/** Reads what a device holds of a profile, with the keys of one layer. Fails where the keys are not answered. */
export async function devToConfig(device: DeviceObject, layer: Layer, force = false): Promise<DeviceProfile> {
  const rate = await device.getReportRate()
  // One lost reply is not worth the whole profile.
  const value = await readKeys(device, layer, force).catch(() => readKeys(device, layer, true))
  const light = await device.getLightSetting()
  const common = { value, ...answered({ reportRate: rate === 'err' ? undefined : rate, light }) }
  if (device.type === 'mouse') return { ...common, ...answered({ dpi: await device.getDpi() }) }

  const logoLight = device.deviceType.logoLayout && (await device.getSLEDParam())
  return { ...common, ...answered({ logoLight, lightPic: await device.getLightPic() }) }
}
