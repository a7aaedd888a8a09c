import {
  type Effect,
  highNibble,
  type LightTable,
  lowNibble,
  presetColour,
  shownColour,
  wholeByte,
} from '../codec/lightCodec.ts'
import { MP, numbered } from '../codec/lightVariants.ts'
import { picture } from './optionByte.ts'

/** The effects that every generation of the line's lighting firmware has, by mode. */
const FIRST = [
  'LightOff',
  'LightAlwaysOn',
  'LightBreath',
  'LightNeon',
  'LightWave',
  'LightRipple',
  'LightRaindrop',
  'LightSnake',
  'LightPressAction',
  'LightConverage',
] as const
type First = (typeof FIRST)[number]

const SHAPES: Partial<Record<First, readonly [first: string, second: string]>> = {
  LightWave: ['right', 'left'],
  LightRipple: ['full', 'single'],
  LightSnake: ['z', 'return'],
  LightPressAction: ['onToOff', 'offToOn'],
}
const COLOURLESS: readonly First[] = ['LightOff', 'LightNeon', 'LightWave']

/** The option byte of an effect, or that of each of its two shapes; an absent word counts as the second one. */
type OptionByte = number | readonly [first: number, second: number]

/** What a generation does in its own way. */
export interface Generation {
  /** The option bytes that aren't 7. */
  options?: Partial<Record<First, OptionByte>>
  /** That of all effects but the steady light. */
  brightness?: Effect['brightness']
  /** The part of a reported option byte that tells two shapes apart. */
  shape?: (optionByte: number) => number
  /** The effects that report their preset colour in the high nibble. */
  presetAbove?: readonly First[]
}

export const PRESET_ABOVE: readonly First[] = ['LightRipple', 'LightPressAction']

export function firstEffects(generation: Generation): Record<First, Effect> {
  const { options = {}, brightness = 'set', shape = lowNibble, presetAbove = PRESET_ABOVE } = generation
  const effect = (type: First, mode: number): Effect => {
    const option = options[type] ?? 7
    const words = SHAPES[type]
    return {
      mode,
      speed: type !== 'LightAlwaysOn',
      brightness: type === 'LightAlwaysOn' ? 'set' : brightness,
      write: (setting) => (typeof option === 'number' ? option : option[setting.option === words?.[0] ? 0 : 1]),
      ...(words && { option: (byte: number) => words[shape(byte) ? 1 : 0] }),
      ...(!COLOURLESS.includes(type) && { colour: presetColour(presetAbove.includes(type) ? highNibble : wholeByte) }),
    }
  }
  const effects = Object.fromEntries(FIRST.map((type, mode) => [type, effect(type, mode)])) as Record<First, Effect>
  return { ...effects, LightOff: { mode: 0, write: () => 7 } }
}

export const colourless = (mode: number, brightness: Effect['brightness'] = 'set'): Effect => ({
  mode,
  speed: true,
  brightness,
  write: () => 7,
})

export const withPresets = (mode: number, brightness?: Effect['brightness']): Effect => ({
  ...colourless(mode, brightness),
  colour: presetColour(wholeByte),
})

const styles = numbered(MP)
export const firstMusic = (mode: number, brightness: Effect['brightness'] = 'unread'): Effect => ({
  mode,
  brightness,
  write: ({ option }) => styles.write(option) << 4,
  option: (byte) => styles.read(highNibble(byte)),
  colour: (_, sent) => ({ rgb: shownColour(sent) }),
})

const SHAPED = [0x70, 0x71] as const
export const SHAPED_OPTIONS = {
  LightWave: [0, 1],
  LightRipple: SHAPED,
  LightSnake: SHAPED,
  LightPressAction: SHAPED,
} as const

export const commonLights: LightTable = {
  effects: {
    ...firstEffects({ options: SHAPED_OPTIONS }),
    LightSineWave: withPresets(10),
    LightKaleidoscope: {
      ...withPresets(11),
      write: ({ option }) => (option === 'out' ? 0x70 : 0x71),
      option: (byte) => (lowNibble(byte) ? 'in' : 'out'),
    },
    LightLineWave: withPresets(12),
    LightUserPicture: { ...picture(13), brightness: 'unread' },
    LightLaser: withPresets(14),
    LightCircleWave: withPresets(15),
    LightDazzing: withPresets(16),
    LightMusicFollow: firstMusic(17),
  },
}

/** This line reports the brightness of its steady light alone. */
export const marlLights: LightTable = {
  effects: {
    ...firstEffects({ options: SHAPED_OPTIONS, brightness: 'unread' }),
    LightUserPicture: { mode: 10, brightness: 'unread', write: () => 0 },
    LightMusicFollow: firstMusic(11),
  },
}
