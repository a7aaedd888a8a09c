import type { DeviceTypeRecord } from '../../../contract/device.ts'
import type { LightSetting } from '../../../contract/profile.ts'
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

export function removeLightLocal(model: DeviceTypeRecord): void {
  for (const { type } of model.layout?.light.types ?? []) localStorage.removeItem(keyOf(model, type))
}
