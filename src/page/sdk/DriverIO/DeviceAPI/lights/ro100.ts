import type { LightTable } from '../codec/lightCodec.ts'
import { coloured } from './optionByte.ts'
import { qv200Effects } from './qv200.ts'

/** As the QV200 line, without the user's colours and without a direction of the fireworks. */
export const ro100Lights: LightTable = {
  effects: { ...qv200Effects, LightFireWorks: coloured(24) },
}
