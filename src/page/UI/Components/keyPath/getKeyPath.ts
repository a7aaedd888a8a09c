import type { KeyLayoutEntry } from '../../../../catalogue/boards/drawing.ts'
import type { DeviceTypeRecord } from '../../../../contract/device.ts'
import { startInfo } from '../../../desktop.ts'

/** The address of a device's picture in the company folder; nothing when it has none. */
export function getKeyPath(device: DeviceTypeRecord | undefined, ending: 'png' | 'gif' = 'png'): string | undefined {
  const { pictures, devicePictures } = startInfo()
  const file = `${device?.name}.${ending}`
  return devicePictures.includes(file) ? `${pictures.dev}/${encodeURIComponent(file)}` : undefined
}

/** The size of the area that a layout covers, from its origin to the far edges of the outermost keys. */
export function layoutToPicSize(keys: readonly Pick<KeyLayoutEntry, 'x' | 'y' | 'w' | 'h'>[]): {
  w: number
  h: number
} {
  const right = Math.max(...keys.map(({ x }) => x))
  const bottom = Math.min(...keys.map(({ y }) => y))
  return {
    w: right + Math.max(...keys.filter(({ x }) => x === right).map(({ w }) => w)),
    h: -bottom + Math.max(...keys.filter(({ y }) => y === bottom).map(({ h }) => h)),
  }
}
