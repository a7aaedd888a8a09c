/*
 * Derives menus from the common ones, mostly by moving or adding effects behind a named one and by
 * taking choices away. Nearly all go through `variant`, which keeps an effect's settings if the
 * base has it and otherwise makes it with brightness and speed 0 to 4. Several menus here are
 * bases for later ones, so their order matters when the module loads. `bare` and `noDirections`
 * are field changes that these menus share.
 */
import { each, FIRST_EFFECTS, menu, variant } from './menu.ts'
import { quorcommonLayout, quorcommonLayout2, quorcommonLayout3, quorcommonLayoutNoScreen } from './quorcommonLayout.ts'
import { qv200VerticalLayout } from './qv200ModelLayout.ts'

const noColour = { rgb: undefined, dazzle: undefined }
const noDirections = each(['LightSnake', 'LightKaleidoscope', 'LightCircleWave'], { options: undefined })
/** Brightness and colour of a music effect can't be chosen. */
const bare = { minValue: undefined, maxValue: undefined, rgb: false, dazzle: undefined }

/* Picture slots. */
export const quorLayoutFour = variant(quorcommonLayout3, { pictures: 4 })
/**
 * Leaving the picture effect out and naming it in `last` moves it to the end. Its brightness top
 * of 4 is kept.
 */
export const quorPictureLastLayoutTwo = variant(quorcommonLayout3, {
  without: ['LightUserPicture'],
  last: ['LightUserPicture'],
  pictures: 2,
})
/**
 * The base has no picture effect, so this adds one and nothing has to be left out.
 */
export const quorScreenLayoutThree = variant(quorcommonLayout2, {
  after: { LightDazzing: ['LightUserPicture'] },
  pictures: 3,
})

/* Fewer choices. */
export const quorNoDirectionLayout = variant(quorcommonLayout3, { fields: noDirections })
export const quorNoDirectionLayout2 = variant(quorNoDirectionLayout, {
  fields: each(['LightMusicFollow', 'LightMusicFollow2'], bare),
})
export const quorOwnWaveLayout = variant(quorcommonLayoutNoScreen, { fields: { LightWave: noColour } })
export const quorOneMusicLayout = variant(quorcommonLayout3, { without: ['LightMusicFollow2'] })
/**
 * LightMusicFollow2 has no styles in the base, so with `bare` it keeps nothing but its type and
 * `rgb: false`.
 */
export const quorSecondMusicLayoutThree = variant(quorcommonLayout3, {
  without: ['LightMusicFollow'],
  pictures: 3,
  fields: { LightMusicFollow2: bare },
})

/* Effects of later firmware. */
export const quorPressOffLayout = variant(quorcommonLayout3, { after: { LightDazzing: ['LightPressActionOff'] } })
export const quorMeteorLayoutThree = variant(quorcommonLayout3, {
  after: { LightUserPicture: ['LightMeteor', 'LightRainDown', 'LightPressActionOff'] },
  pictures: 3,
})
export const quorRainLayoutThree = variant(quorcommonLayout3, {
  after: { LightDazzing: ['LightRainDown', 'LightPressActionOff', 'LightMeteor'] },
  pictures: 3,
})
/**
 * Here `rgb` is `undefined` instead of false, so the music effects have no such field at all.
 */
export const quorRainLayoutThree2 = variant(quorcommonLayout3, {
  after: { LightDazzing: ['LightRainDown', 'LightMeteor', 'LightPressActionOff'] },
  pictures: 3,
  fields: {
    LightWave: noColour,
    LightMusicFollow: { ...bare, rgb: undefined },
    LightMusicFollow2: { ...bare, rgb: undefined },
  },
})
/**
 * Effects under `after` go directly behind the named one, so these three push in between
 * LightDazzing and the picture effect.
 */
export const quorRainScreenLayoutThree = variant(quorScreenLayoutThree, {
  after: { LightDazzing: ['LightRainDown', 'LightPressActionOff', 'LightMeteor'] },
})
/**
 * `speed` is applied once the list is complete, so LightTrain, made with a top speed of 4, also
 * gets 5.
 */
export const quorTrainLayoutThree = variant(quorcommonLayout3, {
  speed: 5,
  without: ['LightUserPicture'],
  after: { LightDazzing: ['LightObliqueWave', 'LightTrain', 'LightRainDown'] },
  last: ['LightUserPicture'],
  pictures: 3,
})
/**
 * `first` and `after` insert without looking for duplicates, so LightOff and LightMusicFollow must
 * not be in the base already.
 */
export const quorVerticalLayout = variant(qv200VerticalLayout, {
  first: ['LightOff'],
  without: ['LightMusicFollow3'],
  after: { LightUserPicture: ['LightMusicFollow'] },
  fields: { LightLineWave: noColour, LightMusicFollow2: { options: ['upright'] } },
})
/**
 * LightMusicFollow3 takes the place of LightMusicFollow. Its default brightness top of 4 matches
 * the base.
 */
export const quorFormalNewMusicLayout = variant(quorcommonLayout3, {
  isFormal: true,
  without: ['LightMusicFollow'],
  after: { LightUserPicture: ['LightMusicFollow3'] },
})

/* Brightness 0 to 6 with speed 0 to 4. */
export const quorSlowLayout = variant(quorcommonLayout, { speed: 4, fields: { LightUserPicture: { maxValue: 6 } } })
/**
 * The moved picture effect keeps the brightness top of 6 that `quorSlowLayout` gave it.
 */
export const quorSlowPictureLastLayout = variant(quorSlowLayout, {
  without: ['LightUserPicture'],
  last: ['LightUserPicture'],
})
export const quorSlowFormalLayout = variant(quorSlowLayout, { isFormal: true })
/**
 * Built on `quorcommonLayout` and not on `quorSlowLayout`, so the picture effect keeps its top of
 * 4.
 */
export const quorSlowOneMusicLayout = variant(quorcommonLayout, { speed: 4, without: ['LightMusicFollow2'] })
/**
 * LightScreenColor goes between the two music effects. These get a brightness top of 4, while the
 * effects of the keys keep 6.
 */
export const quorSlowScreenLayout = variant(quorcommonLayout, {
  speed: 4,
  after: { LightMusicFollow: ['LightScreenColor'] },
  fields: { ...noDirections, LightWave: noColour, ...each(['LightMusicFollow', 'LightMusicFollow2'], { maxValue: 4 }) },
})

/** The first effects of every menu, with a music effect that offers its styles alone. */
export const quorFirstMusicLayout = menu(
  { value: 4, speed: 4 },
  ['LightOff', ...FIRST_EFFECTS, 'LightMusicFollow', 'LightMusicFollow2', 'LightUserPicture'],
  {
    fields: {
      LightLineWave: { options: undefined },
      LightMusicFollow: bare,
      LightMusicFollow2: { ...bare, options: undefined },
    },
  },
)
