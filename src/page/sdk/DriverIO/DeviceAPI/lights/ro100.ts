import type { LightTable } from '../codec/lightCodec.ts'
import { coloured, singleColourLights } from './quor.ts'

/** As the QV200 line, without the user's colours and without a direction of the fireworks. */
export const ro100Lights: LightTable = {
  effects: { ...singleColourLights.effects, LightFireWorks: coloured(24) },
}
