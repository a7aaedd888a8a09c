import type { LedScreenSpec } from '../../../../contract/device.ts'
import { storeRegistry } from '../../../store/registry.ts'

/** From one screen pixel to the next on the drawing board; the pixels of small screens stand in a grid. */
export const pitchOf = ({ kbW, kbH, size }: LedScreenSpec): number => (kbW + kbH > 450 || kbH > 230 ? size : size + 1)

/** The picture slot that the user chose, from 0; the first one where the screen does not have it. */
export function currentSlot(): number {
  const { picLayer, screen } = storeRegistry.drawStore
  const slots = screen.layer?.map((label) => Number(label) - 1)
  return slots?.includes(picLayer) ? picLayer : 0
}

/** A device that is connected without a cable takes no pictures; the tips say so. */
export function refusesPictures(): boolean {
  const { deviceStore, drawStore } = storeRegistry
  const device = deviceStore.currentDev?.deviceType
  const wireless = !!(device?.is24 || device?.isblue)
  if (wireless) drawStore.setTipsOpen(true)
  return wireless
}
