import type { ConfigValue } from '../../../contract/profile.ts'
import type { DeviceObject, Layer } from '../DriverIO/DeviceAPI/DeviceInterface.ts'

/** With `force` the device is asked even where its keys are known. */
export const readKeys = (device: DeviceObject, { isFn, profile }: Layer, force: boolean): Promise<ConfigValue[]> =>
  isFn ? device.getFnKeyConfig(profile, force) : device.getKeyConfig(profile, force)

/** The device notes in each macro which slot it got, so it gets copies. */
export function writeKeys(device: DeviceObject, { isFn, profile }: Layer, list: ConfigValue[]): Promise<boolean> {
  const copies = list.map((entry) => ({ ...entry }))
  return isFn ? device.setFnKeyConfig(copies, profile) : device.setKeyConfig(copies, profile)
}
