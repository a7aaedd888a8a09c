import {
  cyclingColour,
  type Effect,
  highNibble,
  type LightCodes,
  type LightTable,
  lowNibble,
  shownColour,
  wholeByte,
} from '../codec/lightCodec.ts'
import { either, MP, numbered, reported, USEROP, type Variants, WAVEOP } from '../codec/lightVariants.ts'

/*
 * The option byte of these lines: the variant of the effect in the high nibble, the colour code in the low one. The
 * music effects have two colour codes of their own.
 */

const colourCode = (dazzle: boolean | undefined, { COLOUR, DAZZLE, NORMAL }: LightCodes): number =>
  COLOUR ?? (dazzle ? DAZZLE : NORMAL)

/** An effect with a speed and a colour. */
export const coloured = (mode: number, variants?: Variants): Effect => ({
  mode,
  speed: true,
  brightness: 'set',
  write: ({ option, dazzle }, codes) => ((variants?.write(option) ?? 0) << 4) | colourCode(dazzle, codes),
  ...(variants && { option: (byte: number) => variants.read(highNibble(byte)) }),
  colour: cyclingColour(lowNibble),
})

const neonVariants = reported('Default', 'Random')
export const neon: Effect = {
  mode: 3,
  speed: true,
  brightness: 'set',
  write: () => 7,
  option: (byte) => neonVariants.read(highNibble(byte)),
}

export const off: Effect = { mode: 0, write: () => 7 }

const slots = numbered(USEROP)
const picture = (mode: number): Effect => ({
  mode,
  brightness: 'set',
  write: ({ option }) => slots.write(option),
  option: (byte) => slots.read(byte),
})

const styles = numbered(MP)
export const music = (mode: number, shown = shownColour): Effect => ({
  mode,
  brightness: 'set',
  write: ({ option, dazzle }, { MUSIC }) => (styles.write(option) << 4) | (MUSIC ?? (dazzle ? 0 : 4)),
  option: (byte) => styles.read(highNibble(byte)),
  colour: (byte, sent) => ({ rgb: shown(sent), dazzle: lowNibble(byte) === 0 }),
})

export const screenColour = (mode: number, brightness: number, optionByte: number): Effect => ({
  mode,
  brightness,
  write: () => optionByte,
})

export const basic = {
  LightOff: off,
  LightAlwaysOn: { ...coloured(1), speed: false },
  LightBreath: coloured(2),
  LightNeon: neon,
  LightWave: coloured(4, numbered(WAVEOP)),
  LightRipple: coloured(5, reported('full', 'single')),
  LightRaindrop: coloured(6),
  LightSnake: coloured(7, either('z', 'return')),
  LightPressAction: coloured(8, reported('onToOff', 'offToOn')),
  LightConverage: coloured(9),
  LightSineWave: coloured(10),
  LightKaleidoscope: coloured(11, either('out', 'in')),
  /** Written as colour cycling, whatever is set. */
  LightLineWave: { ...coloured(12), write: (_, codes) => codes.DAZZLE },
  LightUserPicture: picture(13),
  LightLaser: coloured(14),
  LightCircleWave: coloured(15, either('anti-clockwise', 'clockwise')),
  LightDazzing: coloured(16),
} satisfies LightTable['effects']

export const quorMarlLights: LightTable = {
  effects: {
    ...basic,
    LightMusicFollow: music(17),
    LightScreenColor: screenColour(18, 6, 0),
    LightMusicFollow2: music(19),
  },
}

const later = {
  LightRainDown: coloured(17),
  LightMeteor: coloured(18),
  LightPressActionOff: coloured(19),
  LightScreenColor: screenColour(21, 4, 7),
  LightTrain: coloured(23),
  LightFireWorks: coloured(24, either('right', 'left')),
} satisfies Record<string, Effect>

export const quor3098Lights: LightTable = {
  effects: {
    ...basic,
    ...later,
    LightWave: coloured(4, numbered(WAVEOP, WAVEOP.down)),
    LightMusicFollow: music(20),
    LightMusicFollow2: music(22),
  },
}

export const asSent = (sent: number) => sent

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

/** Side lights are read as they were sent: white stays a little short of white. */
export const side = (effect: Effect): Effect => ({ ...effect, colour: cyclingColour(lowNibble, asSent) })

export const sideEffects = {
  LightOff: off,
  LightAlwaysOn: side(basic.LightAlwaysOn),
  LightBreath: side(basic.LightBreath),
  LightNeon: { ...neon, option: undefined },
} satisfies LightTable['effects']

export const qv200SideLights: LightTable = { effects: sideEffects }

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
    LightNeon: { ...neon, option: (byte) => neonVariants.read(lowNibble(byte)) },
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
    LightMusicFollow: {
      ...music(17),
      brightness: 'unread',
      write: ({ option }) => styles.write(option) << 4,
      colour: (_, sent) => ({ rgb: shownColour(sent) }),
    },
  },
}
