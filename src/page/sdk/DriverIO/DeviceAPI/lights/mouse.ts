import type { LightTable } from '../codec/lightCodec.ts'
import { asSent, basic, coloured, music, screenColour } from './optionByte.ts'

const { LightOff, LightAlwaysOn, LightBreath, LightNeon, LightWave } = basic

export const mouseLights: LightTable = {
  effects: {
    LightOff,
    LightAlwaysOn,
    LightBreath,
    LightNeon,
    LightWave,
    LightDazzing: coloured(5),
    LightLaser: coloured(6),
    LightMusicFollow: music(7, asSent),
    LightScreenColor: screenColour(8, 4, 7),
    LightMusicFollow2: music(9, asSent),
  },
}
