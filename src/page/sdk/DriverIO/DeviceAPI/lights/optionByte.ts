import {
  cyclingColour,
  type Effect,
  highNibble,
  type LightCodes,
  type LightTable,
  lowNibble,
  shownColour,
} from '../codec/lightCodec.ts'
import { either, MP, numbered, reported, USEROP, type Variants, WAVEOP } from '../codec/lightVariants.ts'

/*
 * The option byte of the Quor line and of all later ones: the variant of the effect in the high nibble, the colour code
 * in the low one. The music effects have two colour codes of their own.
 */

export const colourCode = (dazzle: boolean | undefined, { COLOUR, DAZZLE, NORMAL }: LightCodes): number =>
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
export const picture = (mode: number): Effect => ({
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

/** The effects that these lines begin with. */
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

/** Those that came later. */
export const later = {
  LightRainDown: coloured(17),
  LightMeteor: coloured(18),
  LightPressActionOff: coloured(19),
  LightScreenColor: screenColour(21, 4, 7),
  LightTrain: coloured(23),
  LightFireWorks: coloured(24, either('right', 'left')),
} satisfies Record<string, Effect>

/** White stays a little short of white, as the report carries it. */
export const asSent = (sent: number) => sent
