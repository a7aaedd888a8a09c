/*
 * Derives further menus by passing ready ones from the neighbouring modules through `variant`.
 * Some lose effects or fields, others gain effects at the end of the list. The last three share
 * the private `singleRipple` as their base, one of them by way of another. As the constants are
 * evaluated from top to bottom, a base must stay above the menus that use it.
 */
import { commonLayout } from './commonLayout.ts'
import {
  lintaverMusicNoPicValueLayout,
  lintaverMusicValueLayout,
  lintaverRGBLayout,
  lintaverRGBLayout2,
  lintaverRGBLayout4,
} from './lintaverLayout.ts'
import { each, FIRST_EFFECTS, variant } from './menu.ts'
import { quorSlowScreenLayout } from './quorModelLayout.ts'

/**
 * Takes the options away as well, unlike the constant of the same name in lintaverLayout.ts.
 */
const noCycling = { dazzle: undefined, options: undefined }
const noColour = { rgb: undefined, ...noCycling }

const noShapes = each(['LightRipple', 'LightSnake'], { options: undefined })
/**
 * The options come after the spread, or its `undefined` would remove them.
 */
const twoWayWave = { ...noColour, options: ['right', 'left'] }

export const lintaverNoPicLayout = variant(lintaverRGBLayout, { without: ['LightUserPicture'], fields: noShapes })
export const lintaverMusicNoShapeLayout = variant(lintaverMusicNoPicValueLayout, { fields: noShapes })
export const lintaverOneWaveLayout = variant(lintaverMusicValueLayout, {
  without: ['LightMusicFollow'],
  fields: { LightWave: { options: undefined } },
})

/** Menus of the next line, without the effects for which these keyboards would turn their light off, and what they ignore. */
export const lintaverCommonLayout = variant(commonLayout, {
  without: ['LightSineWave', 'LightKaleidoscope', 'LightLineWave', 'LightLaser', 'LightCircleWave', 'LightDazzing'],
  fields: {
    ...each(FIRST_EFFECTS, { dazzle: undefined }),
    LightWave: twoWayWave,
    LightUserPicture: { options: undefined },
  },
})
/**
 * The wave entry comes last because LightWave is also one of the FIRST_EFFECTS. Effects not named
 * here keep the base's brightness 0 to 6 and speed 0 to 4.
 */
export const lintaverScreenLayout = variant(quorSlowScreenLayout, {
  without: ['LightLineWave', 'LightLaser', 'LightDazzing', 'LightMusicFollow2'],
  fields: {
    ...each(FIRST_EFFECTS, { dazzle: undefined }),
    ...each(['LightUserPicture', 'LightMusicFollow'], { minValue: undefined, maxValue: undefined, dazzle: undefined }),
    LightWave: twoWayWave,
  },
})

/**
 * The four effects are new to the base and would get tops of 4, so they are raised to the 6 and 5
 * of their neighbours.
 */
export const lintaverStarryLayout = variant(lintaverRGBLayout4, {
  last: ['LightRingWaterFall', 'LightSineWave', 'LightStarry', 'LightKaleidoscope'],
  fields: {
    ...each(['LightRingWaterFall', 'LightSineWave', 'LightKaleidoscope'], { maxValue: 6, maxSpeed: 5, ...noCycling }),
    LightStarry: { maxValue: 6, maxSpeed: 5, ...noColour },
  },
})
/**
 * Gives colour cycling back to effects that still have `rgb`. LightNeon and LightWave are not in
 * the list because they have no colour here, and cycling without colour would fail the menu test.
 */
export const lintaverCyclingLayout = variant(lintaverRGBLayout4, {
  last: ['LightSineWave', 'LightDazzing', 'LightKaleidoscope', 'LightLineWave'],
  fields: {
    ...each(
      [
        'LightAlwaysOn',
        'LightBreath',
        'LightRipple',
        'LightRaindrop',
        'LightSnake',
        'LightPressAction',
        'LightConverage',
      ],
      { dazzle: true },
    ),
    ...each(['LightSineWave', 'LightKaleidoscope'], { maxValue: 6, maxSpeed: 5, options: undefined }),
    ...each(['LightDazzing', 'LightLineWave'], { maxValue: 6, maxSpeed: 5, ...noColour }),
  },
})

/**
 * LightNeon moves up behind LightBreath. The single ripple gets its colour back but not the
 * cycling, which the base had removed too.
 */
const singleRipple = variant(lintaverRGBLayout2, {
  without: ['LightNeon', 'LightSineWave'],
  after: { LightBreath: ['LightNeon'] },
  fields: { LightSingleRipple: { rgb: true } },
})
/**
 * The base has no picture effect, so a new one is made: `pictures` gives it the slots 1, 2 and 3,
 * then the fields take its brightness range away.
 */
export const lintaverRippleLayoutThree = variant(singleRipple, {
  last: ['LightUserPicture', 'LightMusicFollow3'],
  pictures: 3,
  fields: {
    LightUserPicture: { minValue: undefined, maxValue: undefined, rgb: false },
    LightMusicFollow3: noColour,
  },
})
/**
 * The line wave lands in front of the picture effect, whose three slots come along from the base.
 */
export const lintaverRippleWaveLayoutThree = variant(lintaverRippleLayoutThree, {
  after: { LightSingleRipple: ['LightLineWave'] },
  fields: { LightLineWave: { maxSpeed: 5, ...noColour } },
})
/**
 * `speed` also reaches the added effects: LightStarry starts with a top speed of 4 and ends with
 * 5, while its brightness stays at 4.
 */
export const lintaverWaterLayoutThree = variant(singleRipple, {
  last: [
    'LightSineWave',
    'LightKaleidoscope',
    'LightLineWave',
    'LightObliqueWave',
    'LightGreedySnake',
    'LightStarry',
    'LightWaterFall',
    'LightRingWaterFall',
    'LightUserPicture',
  ],
  speed: 5,
  pictures: 3,
  fields: {
    LightWave: { rgb: true, dazzle: true },
    ...each(
      ['LightSineWave', 'LightObliqueWave', 'LightGreedySnake', 'LightWaterFall', 'LightRingWaterFall'],
      noCycling,
    ),
    ...each(['LightKaleidoscope', 'LightLineWave', 'LightStarry'], noColour),
  },
})
