/*
 * Builds one list of effects at two scales, with the same exceptions from `quor`, and derives
 * three smaller changes from the results.
 */
import { type Changes, each, FIRST_EFFECTS, menu, variant } from './menu.ts'

/** The line wave has neither a direction nor a colour, the second music effect no styles. */
const quor: Changes = {
  fields: {
    LightLineWave: { options: undefined, rgb: undefined, dazzle: undefined },
    LightUserPicture: { maxValue: 4 },
    LightMusicFollow2: { options: undefined },
  },
}
/**
 * The order is that of the finished menu; variants that insert behind an effect rely on it being
 * here.
 */
const effects = ['LightOff', ...FIRST_EFFECTS, 'LightUserPicture', 'LightMusicFollow', 'LightMusicFollow2'] as const

export const quorcommonLayout = menu({ value: 6, speed: 5 }, effects, quor)
export const quorcommonLayout3 = menu({ value: 4, speed: 4 }, effects, quor)

export const quorcommonLayoutNoScreen = variant(quorcommonLayout3, { without: ['LightUserPicture'] })
export const quorcommonLayout2 = variant(quorcommonLayoutNoScreen, { last: ['LightScreenColor'] })

/**
 * LightScreenColor is not among `effects`, but it has no colour fields to remove.
 */
export const quorcommonnorgbLayout = variant(quorcommonLayout, {
  without: ['LightNeon', 'LightMusicFollow2'],
  last: ['LightScreenColor'],
  fields: each(effects, { rgb: undefined, dazzle: undefined }),
})
