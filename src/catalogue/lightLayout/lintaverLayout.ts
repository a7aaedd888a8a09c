/*
 * Derives a family of menus from one root, a music menu with brightness 0 to 6 and speed 0 to 5.
 * Each `variant` takes over its base and applies a few changes, so an edit to the root also
 * reaches the menus built on it. The constants are evaluated in order as the module loads, so a
 * base has to stand above its variants.
 */
import type { LightTypeItem } from '../../contract/device.ts'
import { each, menu, variant } from './menu.ts'

/** No effect of this line cycles its colours. */
const noCycling = { dazzle: undefined }
const noColour = { rgb: undefined, dazzle: undefined }
/**
 * Both ends go together, so that no effect is left with half a range.
 */
const noBrightness = { minValue: undefined, maxValue: undefined }
const pressOptions = { options: ['onToOff', 'offToOn'] }

const moving = [
  'LightBreath',
  'LightWave',
  'LightRipple',
  'LightRaindrop',
  'LightSnake',
  'LightPressAction',
  'LightConverage',
  'LightNeon',
] as const

/**
 * A later key in `fields` replaces the earlier entry whole, so the wave and the ripple must name
 * again what `each` took away.
 */
export const lintaverMusicValueLayout = menu(
  { value: 6, speed: 5 },
  ['LightOff', 'LightAlwaysOn', ...moving, 'LightUserPicture', 'LightMusicFollow'],
  {
    fields: {
      ...each(['LightAlwaysOn', ...moving], noCycling),
      LightWave: { options: ['right', 'left'], ...noColour },
      LightRipple: { options: ['full', 'single'], ...noCycling },
      LightUserPicture: noBrightness,
      LightMusicFollow: { ...noBrightness, ...noCycling },
    },
  },
)
export const lintaverMusicNoPicValueLayout = variant(lintaverMusicValueLayout, { without: ['LightUserPicture'] })

/** Only the steady light can be dimmed. */
export const lintaverMusicLayout = variant(lintaverMusicValueLayout, {
  fields: { ...each(moving, noBrightness), LightMusicFollow: { rgb: false } },
})
export const lintaverRGBLayout = variant(lintaverMusicLayout, { without: ['LightMusicFollow'] })
/**
 * Fields for an effect that is not in the menu, here LightConverage, are simply not used.
 */
export const lintaverRGBLayoutKB = variant(lintaverRGBLayout, {
  without: ['LightConverage', 'LightUserPicture'],
  fields: each(['LightAlwaysOn', ...moving], { rgb: undefined }),
})
export const lintaverNoRGBLayout = variant(lintaverRGBLayout, {
  isRgb: false,
  without: ['LightNeon'],
  fields: { ...each(moving, { rgb: undefined }), LightPressAction: { rgb: undefined, ...pressOptions } },
})
/**
 * Added effects start with tops of 4, hence the 6 and 5 here. The picture effect lost its range in
 * the root and needs both ends back.
 */
export const lintaverNoRGBLayout2 = variant(lintaverMusicValueLayout, {
  isRgb: false,
  without: ['LightNeon', 'LightMusicFollow'],
  last: ['LightSingleRipple', 'LightRoundRipple'],
  fields: {
    ...each(moving, { rgb: undefined }),
    ...each(['LightSingleRipple', 'LightRoundRipple'], { maxValue: 6, maxSpeed: 5, ...noColour }),
    LightPressAction: { rgb: undefined, ...pressOptions },
    LightUserPicture: { minValue: 0, maxValue: 6 },
  },
})

/**
 * Left out and named under `after`, LightNeon moves behind LightBreath and keeps its tops of 6 and
 * 5.
 */
export const lintaverRGBLayout4 = variant(lintaverMusicNoPicValueLayout, {
  without: ['LightNeon', 'LightMusicFollow'],
  after: { LightBreath: ['LightNeon'] },
  fields: each(['LightRipple', 'LightSnake'], { options: undefined }),
})
/**
 * The second `each` replaces the first for three effects, so it repeats the 4; without it they
 * would stay at 6.
 */
export const lintaverRGBLayout2 = variant(lintaverMusicNoPicValueLayout, {
  without: ['LightMusicFollow'],
  last: ['LightSingleRipple', 'LightSineWave'],
  fields: {
    ...each(['LightAlwaysOn', ...moving], { maxValue: 4 }),
    ...each(['LightWave', 'LightRipple', 'LightSnake'], { maxValue: 4, options: undefined }),
    ...each(['LightSingleRipple', 'LightSineWave'], { maxSpeed: 5, ...noColour }),
  },
})

/** What the firmware of one company offers from version 1000 on. */
export const MusicLightConfig: LightTypeItem = {
  type: 'LightMusicFollow',
  minValue: 0,
  maxValue: 6,
  options: ['upright', 'separate', 'intersect'],
  rgb: false,
}
