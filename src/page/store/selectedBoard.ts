import type { KeyLayoutEntry } from '../../catalogue/boards/drawing.ts'
import type { HidCode } from '../../catalogue/keyValue.ts'
import { res } from '../res/index.ts'
import { storeRegistry } from './registry.ts'

/** The key of the selected device that has this value from the factory, if it has one. */
export function keyOnBoard(hid: HidCode): KeyLayoutEntry | undefined {
  const device = storeRegistry.deviceStore.currentDev?.deviceType
  return device && res.键鼠坐标.get(device.name).layout.find(({ value }) => value === hid)
}
