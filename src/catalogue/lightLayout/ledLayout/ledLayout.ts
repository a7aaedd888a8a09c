import { menu } from '../menu.ts'

const scale = { value: 4, speed: 4 }

/** The light strip beside the keys. */
export const ledCommonLayout = menu(scale, ['LightOff', 'LightAlwaysOn', 'LightBreath', 'LightNeon'])
export const ledVELKAMORCommonLayout = menu(
  scale,
  [
    'LightOff',
    'LightAlwaysOn',
    'LightBreath',
    'LightNeon',
    'LightSnake',
    'LightWave',
    'LightMusicFollow3',
    'LightMusicFollow2',
    'LightScreenColor',
  ],
  { fields: { LightWave: { options: ['down', 'up'] } } },
)

/** Effects of a dot screen; the last four are modes of the screen itself. */
export const ScreenVELKAMORLayout = menu(
  scale,
  [
    'LightWave',
    'LightSnake',
    'LightKaleidoscope',
    'LightRainDown',
    'LightMeteor',
    'LightMusicFollow3',
    'LightMusicFollow2',
    'LightScreenColor',
    'LedClock',
    'LedCpu',
    'WRITEWORD',
    'USER',
  ],
  { isFormal: true, fields: { LightWave: { options: undefined } } },
)
