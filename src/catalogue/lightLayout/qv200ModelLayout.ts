/*
 * Derives the menus that single models or small groups need from the common ones. Each constant
 * states its differences from a base: effects added, removed or reordered, options replaced,
 * picture slots or the kind of label changed. Some bases are themselves variants from this module,
 * so an edit to the vertical or the second nineteen-effect menu also reaches the menu built on it.
 */
import { type Changes, each, FIRST_EFFECTS, variant } from './menu.ts'
import {
  qv200AllCommonLayout,
  qv200CommonLayout,
  qv200CommonLayoutOne,
  qv200CommonLayoutThree,
  qv200FalseOne,
  qv200NoRGBCommonLayout,
  qv200NoRGBCommonLayoutThree,
  qv200NoRGBEightLayoutThree,
} from './qv200CommonLayout.ts'

/**
 * Held once because four menus limit both music effects to the upright style. The annotation
 * checks the effect names and options here, not just where the constant is used.
 */
const oneMusicStyle: Changes['fields'] = {
  LightMusicFollow3: { options: ['upright'] },
  LightMusicFollow2: { options: ['upright'] },
}

/* With the editor for animations of single keys. */
export const qv200UserLayoutOne = variant(qv200CommonLayoutOne, { last: ['LightUserColor'] })
export const qv200UserLayout = variant(qv200CommonLayout, { last: ['LightUserColor'] })

/* With the usual labels in place of the formal ones. */
export const qv200PlainLayoutOne = variant(qv200FalseOne, { fields: oneMusicStyle })
export const qv200PlainLayoutThree = variant(qv200FalseOne, { pictures: 3 })
export const qv200PlainLayout = variant(qv200FalseOne, { pictures: 5 })
/**
 * `pictures: 2` takes the place of the 5 that the base was given.
 */
export const qv200PlainNoRGBLayoutTwo = variant(qv200NoRGBCommonLayout, { isFormal: undefined, pictures: 2 })
export const qv200PlainNoRGBLayoutThree = variant(qv200NoRGBCommonLayoutThree, { isFormal: undefined })
export const qv200PlainNoRGBLayout = variant(qv200NoRGBCommonLayout, { isFormal: undefined })
/**
 * Taking the picture effect out of the base's eleven names leaves ten.
 */
export const qv200PlainNoRGBEightLayout = variant(qv200NoRGBEightLayoutThree, {
  isFormal: undefined,
  without: ['LightUserPicture'],
})
export const qv200NoPressOffLayoutThree = variant(qv200CommonLayoutThree, {
  isFormal: false,
  without: ['LightPressActionOff'],
})

/** The wave runs down or up only. */
export const qv200VerticalLayout = variant(qv200AllCommonLayout, {
  isFormal: undefined,
  order: [
    'LightAlwaysOn',
    'LightBreath',
    'LightMeteor',
    'LightRipple',
    'LightTrain',
    'LightRainDown',
    'LightConverage',
    'LightSnake',
    'LightNeon',
    'LightWave',
    'LightRaindrop',
    'LightPressAction',
    'LightSineWave',
    'LightKaleidoscope',
    'LightLineWave',
    'LightLaser',
    'LightCircleWave',
    'LightDazzing',
    'LightPressActionOff',
    'LightFireWorks',
    'LightUserPicture',
    'LightMusicFollow3',
    'LightMusicFollow2',
    'LightScreenColor',
  ],
  fields: {
    LightWave: { options: ['down', 'up'] },
    LightLineWave: { options: undefined },
    LightFireWorks: { options: ['right', 'left'] },
    LightUserPicture: { options: undefined },
  },
})
/**
 * Starts from the vertical menu, not from a colourless one, and so keeps its order and its down
 * and up options. The 24 names there become 22.
 */
export const qv200VerticalNoRGBLayout = variant(qv200VerticalLayout, {
  isRgb: false,
  without: ['LightNeon', 'LightScreenColor'],
})

/** All effects of the coloured boards, on lights of one colour. */
export const qv200WhiteLayoutOne = variant(qv200CommonLayoutOne, {
  isRgb: false,
  // Its firmware takes neither directions nor styles.
  fields: each([...FIRST_EFFECTS, 'LightMusicFollow2', 'LightMusicFollow3'], { options: undefined }),
})

/* Shorter menus, named after their number of effects. */
export const qv200TenLayoutThree = variant(qv200CommonLayoutThree, {
  order: [
    'LightAlwaysOn',
    'LightNeon',
    'LightWave',
    'LightRipple',
    'LightPressAction',
    'LightDazzing',
    'LightUserPicture',
    'LightMusicFollow3',
    'LightMusicFollow2',
    'LightScreenColor',
  ],
  fields: oneMusicStyle,
})
/**
 * The full menu has 22 effects, and the six removals leave 16. Whoever adds an effect to the base
 * shifts this count and those of the nineteen and twenty menus.
 */
export const qv200SixteenLayoutThree = variant(qv200CommonLayoutThree, {
  without: ['LightConverage', 'LightKaleidoscope', 'LightCircleWave', 'LightDazzing', 'LightRainDown', 'LightMeteor'],
})
export const qv200NineteenLayout = variant(qv200CommonLayoutOne, {
  without: ['LightSineWave', 'LightRainDown', 'LightMeteor'],
  fields: oneMusicStyle,
})
/**
 * `LightDazzing` is removed and put back behind `LightMeteor`, which moves it. The count is
 * therefore 22 - 4 + 1 = 19.
 */
export const qv200NineteenLayout2 = variant(qv200CommonLayoutOne, {
  without: ['LightConverage', 'LightSineWave', 'LightKaleidoscope', 'LightDazzing'],
  after: { LightMeteor: ['LightDazzing'] },
  fields: oneMusicStyle,
})
/**
 * One effect more than its base: 19 + 1 = 20.
 */
export const qv200TwentyLayout = variant(qv200NineteenLayout2, { last: ['LightUserColor'] })
