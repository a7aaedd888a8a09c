import type { DeviceTypeRecord } from '../../../contract/device.ts'
import type { LightSetting } from '../../../contract/profile.ts'
import type { DeviceObject } from '../../sdk/DriverIO/DeviceAPI/DeviceInterface.ts'
import { storedValue } from '../../utils/storedValue.ts'

const keyOf = ({ id }: DeviceTypeRecord, effect: string): string => `${id}&${effect}`

/** The setting last used with an effect on a model. */
export function getLightLocal(model: DeviceTypeRecord, effect: string): LightSetting | undefined {
  const stored = storedValue(keyOf(model, effect)) as LightSetting | null | undefined
  return stored?.type === effect ? stored : undefined
}

export function setLightLocal(model: DeviceTypeRecord, light: LightSetting | undefined): void {
  if (light) localStorage.setItem(keyOf(model, light.type), JSON.stringify(light))
}

/** A light as it was read. A brightness that the device doesn't report is the one that it was sent last, else the full one. */
export function withBrightness({ deviceType, hidesBrightness }: DeviceObject, light: LightSetting): LightSetting {
  const full = deviceType.layout?.light.types.find(({ type }) => type === light.type)?.maxValue
  if (full === undefined || !hidesBrightness(light.type)) return light
  return { ...light, value: getLightLocal(deviceType, light.type)?.value ?? full }
}

export function removeLightLocal(model: DeviceTypeRecord): void {
  for (const { type } of model.layout?.light.types ?? []) localStorage.removeItem(keyOf(model, type))
}
