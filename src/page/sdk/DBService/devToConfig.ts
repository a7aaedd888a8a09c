import type { DeviceObject, Layer } from '../DriverIO/DeviceAPI/DeviceInterface.ts'
import { readKeys } from './layerKeys.ts'
import { answered, type DeviceProfile } from './profile.ts'

/** The side light follows the main light in these effects, whose colours are streamed to the device. */
const SHARED_EFFECTS = ['LightMusicFollow2', 'LightMusicFollow3', 'LightScreenColor']

/** Reads what a device holds of a profile, with the keys of one layer. Fails where the keys are not answered. */
export async function devToConfig(device: DeviceObject, layer: Layer, force = false): Promise<DeviceProfile> {
  const rate = await device.getReportRate()
  const value = await readKeys(device, layer, force)
  const light = await device.getLightSetting()
  const common = { value, ...answered({ reportRate: rate === 'err' ? undefined : rate, light }) }
  if (device.type === 'mouse') return { ...common, ...answered({ dpi: await device.getDpi() }) }

  const side = device.deviceType.logoLayout && (await device.getSLEDParam())
  const logoLight = side && light && SHARED_EFFECTS.includes(light.type) ? light : side
  return { ...common, ...answered({ logoLight, lightPic: await device.getLightPic() }) }
}
