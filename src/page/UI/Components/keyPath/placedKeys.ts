import type { DeviceLayout, KeyLayoutEntry } from '../../../../catalogue/boards/drawing.ts'

/** The keys of a layout at their places on the device picture, y growing downward. */
export const placedKeys = ({ layout, delt }: DeviceLayout): KeyLayoutEntry[] =>
  layout.map((entry) => ({ ...entry, x: delt.deltX + entry.x, y: delt.deltY - entry.y }))
