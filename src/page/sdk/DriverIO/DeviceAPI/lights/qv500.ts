import { changeEffects, type Effect, type LightTable } from '../codec/lightCodec.ts'
import { secondNumbering } from '../codec/numbering.ts'
import { screenColour } from './optionByte.ts'
import { qv200Effects, side, sideEffects } from './qv200.ts'

const { LightMusicFollow3, LightScreenColor, LightMusicFollow2 } = qv200Effects

/** Effects that all lights of a keyboard show together: the report of the main light sets them. */
const together = changeEffects({ LightMusicFollow3, LightScreenColor, LightMusicFollow2 }, (effect) => ({
  ...effect,
  command: secondNumbering.LEDPARAM,
}))

const screenMode = (mode: number): Effect => screenColour(mode, 4, 7)

/** What a screen shows by itself. */
export const screenLights: LightTable = {
  effects: {
    LightOff: qv200Effects.LightOff,
    LightAlwaysOn: qv200Effects.LightAlwaysOn,
    LightBreath: qv200Effects.LightBreath,
    LightNeon: qv200Effects.LightNeon,
    LightWave: qv200Effects.LightWave,
    LightSnake: qv200Effects.LightSnake,
    LightKaleidoscope: qv200Effects.LightKaleidoscope,
    LightRainDown: qv200Effects.LightRainDown,
    LightMeteor: qv200Effects.LightMeteor,
    ...together,
    LedClock: screenMode(64),
    LedCpu: screenMode(65),
    USER: screenMode(66),
    WRITEWORD: screenMode(67),
  },
}

/** The side light of keyboards with a dot display. */
export const dotScreenSideLights: LightTable = {
  plainSpeed: true,
  effects: {
    ...sideEffects,
    LightWave: side(qv200Effects.LightWave),
    LightSnake: { ...side(qv200Effects.LightSnake), mode: 5 },
    ...together,
  },
}
