import type { DeviceTypeRecord } from '../../../../contract/device.ts'

/** The place of the drawing board's tab: behind the keys, their magnetic switches, the lighting and the macros. */
export const drawingBoardPage = ({ otherSetting }: DeviceTypeRecord): number => (otherSetting?.magnetism ? 4 : 3)
