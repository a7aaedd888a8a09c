import { deviceTypeOf } from '../../catalogue/supportDev.ts'

/** The number of on-board profiles of a catalogue id; 0 when unknown. */
export const getDevLayer = (id: number): number => deviceTypeOf(id)?.layer ?? 0

export const getDevFnLayer = (id: number): number => deviceTypeOf(id)?.fnLayer ?? 0
