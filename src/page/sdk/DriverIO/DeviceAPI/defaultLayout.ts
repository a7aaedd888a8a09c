import type { Layout } from '../../../../contract/device.ts'

const speed = { minSpeed: 0, maxSpeed: 5 }

/** The side-light menu of a device without a lighting menu of its own. */
export const defaultLayout: Layout = {
  light: {
    isRgb: true,
    types: [
      { type: 'LightOff' },
      { type: 'LightAlwaysOn', minValue: 0, maxValue: 6, rgb: true },
      { type: 'LightBreath', ...speed },
      { type: 'LightWave', ...speed, options: ['right', 'left'] },
      { type: 'LightRipple', ...speed, options: ['full', 'single'] },
      { type: 'LightRaindrop', ...speed },
      { type: 'LightSnake', ...speed, options: ['z', 'return'] },
      { type: 'LightPressAction', ...speed, options: ['onToOff', 'offToOn'] },
      { type: 'LightConverage', ...speed },
      { type: 'LightUserPicture' },
    ],
  },
  reportRate: [125, 250, 500, 1000],
}
