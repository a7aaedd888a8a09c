import type { SonixLight } from '../../../../../catalogue/models/driver.ts'
import {
  changeEffects,
  cyclingColour,
  type Effect,
  highNibble,
  type LightTable,
  shownColour,
  wholeByte,
} from '../codec/lightCodec.ts'
import { either, MP, numbered, type Variants, WAVEOP } from '../codec/lightVariants.ts'
import {
  colourless,
  firstEffects,
  firstMusic,
  type Generation,
  PRESET_ABOVE,
  SHAPED_OPTIONS,
  withPresets,
} from './marl.ts'
import { coloured, basic as quor } from './optionByte.ts'
import { orvaneLights } from './orvane.ts'

/*
 * The generations of the chip's lighting firmware. All but Q share the first ten effects; each numbers the others in
 * its own way and has its own idea of the option byte.
 */

const WAVE = [0, 1] as const
const LOW_SHAPES = [0x07, 0x17] as const

const userPicture = (mode: number, brightness: Effect['brightness'], slots?: Variants): Effect => ({
  mode,
  brightness,
  write: ({ option }) => slots?.write(option) ?? 0,
  ...(slots && { option: slots.read }),
})
const fourSlots = { 1: 0x00, 2: 0x10, 3: 0x20, 4: 0x30 }
const four = numbered(fourSlots)
const five = numbered({ ...fourSlots, 5: 0x50 })

/** An effect that has no preset colours. */
const freely = (mode: number, option = 7): Effect => ({
  ...colourless(mode),
  write: () => option,
  colour: (_, sent) => ({ rgb: shownColour(sent) }),
})

/** These generations read the style from the whole option byte, so that only "upright" comes back as it was set. */
const styles = numbered(MP)
const styledMusic: Effect = {
  mode: 11,
  brightness: 'set',
  write: ({ option, dazzle }) => (styles.write(option) << 4) | (dazzle ? 0 : 4),
  option: styles.read,
  colour: (_, sent) => ({ rgb: shownColour(sent), dazzle: false }),
}
const laterMusic: Effect = { ...styledMusic, mode: 13, write: () => 0 }

const rippling: Generation = {
  options: {
    LightAlwaysOn: 0x70,
    LightBreath: 0x70,
    LightNeon: 0x70,
    LightRipple: 0x70,
    LightSnake: 0x70,
    LightPressAction: 0x70,
  },
  shape: wholeByte,
  presetAbove: [...PRESET_ABOVE, 'LightConverage'],
}
const ripples = {
  LightOff: { mode: 0, write: ({ type }) => (type === 'LightOff' ? 0x70 : 7) },
  LightSingleRipple: freely(10, 0x70),
  LightMusicFollow3: laterMusic,
} satisfies Record<string, Effect>
const PICTURE_BRIGHTNESS = { sent: 4, read: 0 }

const B = {
  ...firstEffects(rippling),
  ...ripples,
  LightMusicFollow: styledMusic,
  LightUserPicture: userPicture(12, PICTURE_BRIGHTNESS, five),
}

const J = {
  ...firstEffects({
    options: { LightWave: WAVE, LightRipple: LOW_SHAPES, LightSnake: LOW_SHAPES },
    brightness: 'unread',
  }),
  LightUserPicture: userPicture(10, 'unread'),
}

const dim = firstEffects({ options: { LightWave: WAVE }, brightness: 'unread' })

/** The whole option byte says whether the colours cycle. */
const cycles: Effect['colour'] = (byte, _, { DAZZLE }) => ({ dazzle: byte === DAZZLE })
const cycling = (effect: Effect): Effect => ({
  ...effect,
  write: ({ dazzle }, codes) => (dazzle ? codes.DAZZLE : codes.NORMAL),
  colour: cyclingColour(wholeByte),
})
const { LightOff, LightNeon, LightWave, ...colourEffects } = firstEffects({ options: { LightWave: WAVE } })

const directions = numbered(WAVEOP)

const effects: Record<SonixLight, LightTable['effects']> = {
  B,
  C: { ...B, LightUserPicture: userPicture(12, PICTURE_BRIGHTNESS, four) },
  D: { ...B, LightLineWave: freely(14) },
  E: {
    ...firstEffects({ ...rippling, options: { ...rippling.options, LightWave: 0x70 } }),
    ...ripples,
    LightUserPicture: userPicture(11, PICTURE_BRIGHTNESS, four),
  },
  F: {
    ...firstEffects({
      options: {
        ...SHAPED_OPTIONS,
        LightWave: [0, 0x10],
        LightAlwaysOn: 0x70,
        LightBreath: 0x70,
        LightNeon: 0x70,
        LightRaindrop: 0x70,
        LightConverage: 0x70,
      },
      brightness: 0,
      shape: wholeByte,
    }),
    LightUserPicture: userPicture(10, 0),
  },
  G: {
    ...firstEffects({
      options: {
        LightWave: LOW_SHAPES,
        LightRipple: LOW_SHAPES,
        LightSnake: LOW_SHAPES,
        LightPressAction: LOW_SHAPES,
      },
    }),
    LightUserPicture: userPicture(10, 'set'),
    LightMusicFollow: firstMusic(11, 'set'),
  },
  H: {
    ...firstEffects({ options: SHAPED_OPTIONS }),
    LightUserPicture: userPicture(10, { sent: 0 }),
    LightMusicFollow: firstMusic(11, { sent: 0 }),
    LightSineWave: withPresets(12),
    LightKaleidoscope: withPresets(13),
    LightCircleWave: withPresets(14),
    LightScreenColor: { ...colourless(15), speed: false },
  },
  I: { ...J, LightMusicFollow: firstMusic(11) },
  J,
  K: {
    ...firstEffects({ options: { ...SHAPED_OPTIONS, LightAlwaysOn: 0x80 }, brightness: 'unread' }),
    LightUserPicture: userPicture(10, 'unread'),
  },
  L: { ...firstEffects({ shape: wholeByte }), LightSingleRipple: freely(10), LightSineWave: freely(11) },
  M: {
    ...dim,
    LightWave: { ...dim.LightWave, brightness: 'set' },
    LightConverage: { ...dim.LightConverage, write: () => 0x70 },
    LightSingleRipple: { ...withPresets(10, 'unread'), write: () => 0x70 },
    LightUserPicture: userPicture(11, 'unread', four),
    LightSineWave: withPresets(12, 'unread'),
    LightKaleidoscope: colourless(13, 'unread'),
    LightLineWave: withPresets(14, 'unread'),
    LightObliqueWave: withPresets(15, 'unread'),
    LightGreedySnake: withPresets(16, 'unread'),
    LightStarry: colourless(17, 'unread'),
    LightWaterFall: withPresets(18, 'unread'),
    LightRingWaterFall: withPresets(19, 'unread'),
  },
  N: {
    ...dim,
    LightRingWaterFall: withPresets(11, 'unread'),
    LightSineWave: withPresets(12, 'unread'),
    LightStarry: colourless(13, 'unread'),
    LightKaleidoscope: withPresets(14, 'unread'),
  },
  O: {
    ...changeEffects(colourEffects, cycling),
    LightOff,
    LightNeon: { ...LightNeon, colour: cycles },
    LightWave: { ...LightWave, colour: cycles },
    LightSingleRipple: cycling(colourless(11)),
    LightKaleidoscope: cycling(colourless(12)),
    LightRingWaterFall: cycling(colourless(13)),
    LightMusicFollow: {
      ...styledMusic,
      mode: 14,
      write: firstMusic(14).write,
      colour: (byte, sent, codes) => ({ rgb: shownColour(sent), ...cycles(byte, sent, codes) }),
    },
  },
  P: {
    LightOff: quor.LightOff,
    LightAlwaysOn: quor.LightAlwaysOn,
    LightBreath: quor.LightBreath,
    LightNeon: quor.LightNeon,
    // The firmware takes the direction where it reports a colour, so that each one comes back as "right".
    LightWave: {
      ...colourless(4),
      write: ({ option }) => directions.write(option),
      option: (byte) => directions.read(highNibble(byte)),
    },
    LightRipple: quor.LightRipple,
    LightRaindrop: quor.LightRaindrop,
    LightSnake: quor.LightSnake,
    LightPressAction: quor.LightPressAction,
    LightConverage: quor.LightConverage,
    LightUserPicture: userPicture(10, 'set', four),
    LightSineWave: coloured(11),
    LightDazzing: coloured(12),
    LightKaleidoscope: coloured(13, either('out', 'in')),
    LightLineWave: coloured(14),
  },
  Q: {
    ...changeEffects(orvaneLights.effects, (effect) => ({ ...effect, brightness: 'set' })),
    LightOff: orvaneLights.effects.LightOff,
    LightSingleRipple: { ...colourless(10), write: () => 0 },
    LightRoundRipple: { ...colourless(11), write: () => 0 },
  },
}

const reported: Partial<Record<SonixLight, LightTable['reported']>> = {
  E: { LightMusicFollow: { mode: 12, brightness: 'unread', write: () => 7, option: styles.read } },
}

export const sonixLights = (light: SonixLight): LightTable => ({
  effects: effects[light],
  reported: reported[light],
  ...(light === 'Q' && { colourless: true }),
})
