import { cyclingColour, type Effect, type LightTable, lowNibble } from '../codec/lightCodec.ts'
import { either } from '../codec/lightVariants.ts'
import { asSent, basic, coloured, later, music, neon, off } from './optionByte.ts'

export const qv200Effects = {
  ...basic,
  ...later,
  LightLineWave: coloured(12, either('right', 'left')),
  LightMusicFollow3: music(20, asSent),
  LightMusicFollow2: music(22, asSent),
} satisfies LightTable['effects']

export const userColour: Effect = { mode: 66, write: () => 7 }
export const qv200Lights: LightTable = { effects: { ...qv200Effects, LightUserColor: userColour } }

/** Lights of one colour can't show the user's. */
export const singleColourLights: LightTable = { effects: qv200Effects }

/** Side lights are read as they were sent. */
export const side = (effect: Effect): Effect => ({ ...effect, colour: cyclingColour(lowNibble, asSent) })

export const sideEffects = {
  LightOff: off,
  LightAlwaysOn: side(basic.LightAlwaysOn),
  LightBreath: side(basic.LightBreath),
  LightNeon: { ...neon, option: undefined },
} satisfies LightTable['effects']

export const qv200SideLights: LightTable = { effects: sideEffects }
