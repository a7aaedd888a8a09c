/*
 * Builds the lighting menus that the keyboard lists share. One menu is spelled out in full, and
 * the variants restate just what differs, often in chains: the menus without colours branch off
 * first and then get their picture slots. The constants are evaluated from top to bottom on load,
 * so a base has to stand above whatever derives from it.
 */
import { FIRST_EFFECTS, menu, variant } from './menu.ts'

const scale = { value: 4, speed: 4 }

/** Without picture slots; the other menus of the line follow from it. */
export const qv200CommonLayoutOne = menu(
  scale,
  [
    ...FIRST_EFFECTS,
    'LightRainDown',
    'LightMeteor',
    'LightPressActionOff',
    'LightUserPicture',
    'LightMusicFollow3',
    'LightMusicFollow2',
    'LightScreenColor',
  ],
  { isFormal: true },
)
export const qv200CommonLayoutThree = variant(qv200CommonLayoutOne, { pictures: 3 })
export const qv200CommonLayoutFour = variant(qv200CommonLayoutOne, { pictures: 4 })
export const qv200CommonLayout = variant(qv200CommonLayoutOne, { pictures: 5 })
/**
 * The key is passed with `undefined` because leaving it out would name no change, and the base's
 * `true` would stand.
 */
export const qv200FalseOne = variant(qv200CommonLayoutOne, { isFormal: undefined })

export const qv200CloseCommonLayoutThree = variant(qv200CommonLayoutThree, { first: ['LightOff'] })
export const qv200AllCommonLayout = variant(qv200CommonLayout, { last: ['LightTrain', 'LightFireWorks'] })
/** With the editor for animations of single keys. */
export const qv200CommonLayoutUserThree = variant(qv200CommonLayoutThree, { last: ['LightUserColor'] })

/**
 * The two effects go here, before the picture variants branch off, so those need not repeat the
 * removal.
 */
export const qv200NoRGBCommonLayoutOne = variant(qv200CommonLayoutOne, {
  isRgb: false,
  without: ['LightNeon', 'LightScreenColor'],
})
export const qv200NoRGBCommonLayoutThree = variant(qv200NoRGBCommonLayoutOne, { pictures: 3 })
export const qv200NoRGBCommonLayoutFours = variant(qv200NoRGBCommonLayoutOne, { pictures: 4 })
export const qv200NoRGBCommonLayout = variant(qv200NoRGBCommonLayoutOne, { pictures: 5 })
/**
 * Eleven names, of which eight stand ahead of `LightUserPicture`.
 */
export const qv200NoRGBEightLayoutThree = variant(qv200NoRGBCommonLayoutThree, {
  order: [
    'LightBreath',
    'LightWave',
    'LightPressAction',
    'LightKaleidoscope',
    'LightPressActionOff',
    'LightLineWave',
    'LightCircleWave',
    'LightDazzing',
    'LightUserPicture',
    'LightMusicFollow3',
    'LightMusicFollow2',
  ],
})

const twoMusicStyles = { options: ['upright', 'separate'] }
export const qv200SmallCommonLayout = variant(qv200FalseOne, {
  without: ['LightConverage', 'LightSineWave', 'LightRainDown'],
  fields: { LightMusicFollow3: twoMusicStyles, LightMusicFollow2: twoMusicStyles },
})
