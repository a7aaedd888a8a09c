/*
 * Builds two ready menus as the module loads: a general one, and one for mice that puts a `dpi`
 * block beside what `menu` returns.
 */
import { FIRST_EFFECTS, menu } from './menu.ts'

export const commonLayout = menu({ value: 6, speed: 5 }, ['LightOff', ...FIRST_EFFECTS, 'LightUserPicture'], {
  pictures: 3,
  fields: { LightLineWave: { options: undefined }, LightUserPicture: { maxValue: 4 } },
})

export const commonMouseLayout = {
  ...menu({ value: 4, speed: 4 }, [
    'LightAlwaysOn',
    'LightBreath',
    'LightWave',
    'LightNeon',
    'LightDazzing',
    'LightLaser',
    'LightMusicFollow',
    'LightMusicFollow2',
    'LightScreenColor',
  ]),
  dpi: { count: 8, max: 12400, min: 200, delt: 1 },
}
