import { changeEffects, type LightTable } from '../codec/lightCodec.ts'
import { singleColourLights, userColour } from './quor.ts'

/** Lights of one colour don't take the user's, but can report it. */
const reported = { LightUserColor: userColour }

export const singleSocLights: LightTable = { ...singleColourLights, reported }

/** For a firmware that takes neither directions nor styles. */
export const optionlessLights: LightTable = {
  effects: changeEffects(singleColourLights.effects, (effect) => ({ ...effect, write: () => 0 })),
  reported,
}
