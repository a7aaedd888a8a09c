import { changeEffects, type LightTable } from '../codec/lightCodec.ts'
import { qv200Effects, userColour } from './qv200.ts'

/** Lights of one colour don't take the user's, but can report it. */
const reported = { LightUserColor: userColour }

export const singleSocLights: LightTable = { effects: qv200Effects, reported }

/** For a firmware that takes neither directions nor styles. */
export const optionlessLights: LightTable = {
  effects: changeEffects(qv200Effects, (effect) => ({ ...effect, write: () => 0 })),
  reported,
}
