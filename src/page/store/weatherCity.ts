import type { DeviceTypeRecord } from '../../contract/device.ts'
import { findId } from '../res/findId.ts'
import { storedValue } from '../utils/storedValue.ts'

const keyOf = (deviceType?: DeviceTypeRecord): string => `weatherId${findId(deviceType)}`

/** The city whose weather a keyboard's screen shows. */
export function weatherCity(deviceType?: DeviceTypeRecord): string | undefined {
  const stored = storedValue(keyOf(deviceType))
  return typeof stored === 'string' ? stored : undefined
}

export const setWeatherCity = (deviceType: DeviceTypeRecord, city: string): void =>
  localStorage.setItem(keyOf(deviceType), JSON.stringify(city))
