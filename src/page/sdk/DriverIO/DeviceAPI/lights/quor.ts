import { cyclingColour, type Effect, type LightTable, lowNibble, wholeByte } from '../codec/lightCodec.ts'
import { either, numbered, type Variants, WAVEOP } from '../codec/lightVariants.ts'
import { firstMusic } from './marl.ts'
import { basic, colourCode, coloured, later, music, neon, off, picture, screenColour } from './optionByte.ts'

export const quorMarlLights: LightTable = {
  effects: {
    ...basic,
    LightMusicFollow: music(17),
    LightScreenColor: screenColour(18, 6, 0),
    LightMusicFollow2: music(19),
  },
}

export const quor3098Lights: LightTable = {
  effects: {
    ...basic,
    ...later,
    LightWave: coloured(4, numbered(WAVEOP, WAVEOP.down)),
    LightMusicFollow: music(20),
    LightMusicFollow2: music(22),
  },
}

/** An earlier form of the same option byte: most effects are read by the whole byte. */
const early = (mode: number, variants?: Variants): Effect => ({
  ...coloured(mode, variants),
  colour: cyclingColour(variants ? lowNibble : wholeByte),
})

/** Here an absent word counts as the second variant. */
const eitherOf = (first: string, second: string): Variants => ({
  ...either(first, second),
  write: (option) => (option === first ? 0 : 1),
})

/** Two shapes that are never written, and read from the colour code's nibble. */
const misread = (mode: number, first: string, second: string): Effect => ({
  ...early(mode),
  option: (byte) => (lowNibble(byte) ? second : first),
})

const directions = numbered(WAVEOP)

export const du108Lights: LightTable = {
  effects: {
    LightOff: off,
    LightAlwaysOn: { ...early(1), speed: false },
    LightBreath: early(2),
    LightNeon: { ...neon, option: (byte) => (lowNibble(byte) ? 'Random' : 'Default') },
    LightWave: {
      ...early(4, directions),
      write: ({ option, dazzle }, codes) =>
        option === undefined ? 0 : (directions.write(option) << 4) | colourCode(dazzle, codes),
      colour: (byte, _, codes) => ({ dazzle: lowNibble(byte) === codes.DAZZLE }),
    },
    LightRipple: misread(5, 'full', 'single'),
    LightRaindrop: early(6),
    LightSnake: early(7, eitherOf('z', 'return')),
    LightPressAction: misread(8, 'onToOff', 'offToOn'),
    LightConverage: early(9),
    LightSineWave: early(10),
    LightKaleidoscope: early(11, eitherOf('out', 'in')),
    LightLineWave: early(12),
    LightUserPicture: { ...picture(13), brightness: 'unread' },
    LightLaser: early(14),
    LightCircleWave: early(15, eitherOf('anti-clockwise', 'clockwise')),
    LightDazzing: early(16),
    LightMusicFollow: firstMusic(17),
  },
}
