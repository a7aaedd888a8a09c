import { deviceTypeOf, twinId } from '../../catalogue/supportDev.ts'

/** A receiver's row that counts no layers has those of the same device by cable. */
function count(id: number, kind: 'layer' | 'fnLayer'): number {
  const [own, twin] = [deviceTypeOf(id), deviceTypeOf(twinId(id))]
  return own?.[kind] || (twin?.name === own?.name && twin?.[kind]) || 0
}

/** The number of on-board profiles of a catalogue id; 0 when unknown. */
export const getDevLayer = (id: number): number => count(id, 'layer')

export const getDevFnLayer = (id: number): number => count(id, 'fnLayer')
