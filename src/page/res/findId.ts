import { twinId } from '../../catalogue/supportDev.ts'
import type { DeviceTypeRecord } from '../../contract/device.ts'

/** The catalogue id under which a device's settings are kept, the same for its wired and its receiver connection. */
export const findId = (deviceType?: Partial<Pick<DeviceTypeRecord, 'id' | 'name'>>): number =>
  deviceType?.name && deviceType.id ? twinId(deviceType.id) : 0
