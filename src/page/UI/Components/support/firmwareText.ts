import { findId } from '../../../res/findId.ts'
import type { StoreRegistry } from '../../../store/registry.ts'

const hex = (version: string): string => Number(version).toString(16)

/** What the support needs to know of a device's firmware, screen and switch controller. */
export function firmwareText({
  currentDev,
  currentDevVersion,
  currentOledVersion,
  currentMledVersion,
}: Pick<
  StoreRegistry['deviceStore'],
  'currentDev' | 'currentDevVersion' | 'currentOledVersion' | 'currentMledVersion'
>): string {
  if (Number.isNaN(Number(currentDevVersion))) return 'reading'
  const version = `ID${findId(currentDev?.deviceType)}_V${hex(currentDevVersion)}`
  const hasScreen = currentDev?.type === 'keyboard' && currentDev.deviceType.otherSetting?.LED
  if (!hasScreen || !Number(currentOledVersion)) return version
  const switches = Number(currentMledVersion) ? `MLEDV${hex(currentMledVersion)}` : ''
  return `${version}_OLEDV${hex(currentOledVersion)}${switches}`
}
