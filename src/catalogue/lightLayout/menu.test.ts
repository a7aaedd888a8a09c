/*
 * Checks menus in two ways. Chosen ones are turned into short text lines by `lines` and compared
 * with written lists, which covers the order of effects, their ranges and their options. The last
 * test then walks through the menus that the device list refers to and checks rules that hold
 * whatever a menu offers. `lines` leaves out lower bounds and the menu's own flags, so these need
 * checks of their own.
 */
import { expect, test } from 'vitest'
import type { Layout } from '../../contract/device.ts'
import { supportDev } from '../supportDev.ts'
import { lintaverMusicLayout, lintaverNoRGBLayout2 } from './lintaverLayout.ts'
import { lintaverCyclingLayout } from './lintaverModelLayout.ts'
import { quorNoDirectionLayout2, quorTrainLayoutThree } from './quorModelLayout.ts'
import { qv200CommonLayoutOne, qv200NoRGBEightLayoutThree } from './qv200CommonLayout.ts'
import { qv200TenLayoutThree } from './qv200ModelLayout.ts'

/** "LightWave B4 S4 right,left rgb dazzle": brightness, speed, options, colour, colour cycling. */
const lines = (menu: Layout): string[] =>
  menu.light.types.map((effect) =>
    [
      effect.type,
      effect.maxValue !== undefined && `B${effect.maxValue}`,
      effect.maxSpeed !== undefined && `S${effect.maxSpeed}`,
      effect.options?.join(),
      effect.rgb !== undefined && (effect.rgb ? 'rgb' : 'no rgb'),
      effect.dazzle && 'dazzle',
    ]
      .filter(Boolean)
      .join(' '),
  )

// Each row holds the title for `%s`, the menu and its expected lines. A field that was taken away
// leaves no word: a picture effect with brightness 0 to 6 and no slots reads "LightUserPicture
// B6".
test.each<[string, Layout, string[]]>([
  [
    'short menu of the QV200 line',
    qv200TenLayoutThree,
    [
      'LightAlwaysOn B4 rgb dazzle',
      'LightNeon B4 S4',
      'LightWave B4 S4 right,left,down,up rgb dazzle',
      'LightRipple B4 S4 rgb dazzle',
      'LightPressAction B4 S4 rgb dazzle',
      'LightDazzing B4 S4 rgb dazzle',
      'LightUserPicture B4 1,2,3',
      'LightMusicFollow3 B4 upright rgb dazzle',
      'LightMusicFollow2 B4 upright rgb dazzle',
      'LightScreenColor',
    ],
  ],
  [
    'one colour, Sonix line',
    lintaverNoRGBLayout2,
    [
      'LightOff',
      'LightAlwaysOn B6 rgb',
      'LightBreath B6 S5',
      'LightWave B6 S5 right,left',
      'LightRipple B6 S5 full,single',
      'LightRaindrop B6 S5',
      'LightSnake B6 S5 z,return',
      'LightPressAction B6 S5 onToOff,offToOn',
      'LightConverage B6 S5',
      'LightUserPicture B6',
      'LightSingleRipple B6 S5',
      'LightRoundRipple B6 S5',
    ],
  ],
  [
    'colour cycling, Sonix line',
    lintaverCyclingLayout,
    [
      'LightOff',
      'LightAlwaysOn B6 rgb dazzle',
      'LightBreath B6 S5 rgb dazzle',
      'LightNeon B6 S5',
      'LightWave B6 S5 right,left',
      'LightRipple B6 S5 rgb dazzle',
      'LightRaindrop B6 S5 rgb dazzle',
      'LightSnake B6 S5 rgb dazzle',
      'LightPressAction B6 S5 rgb dazzle',
      'LightConverage B6 S5 rgb dazzle',
      'LightSineWave B6 S5 rgb dazzle',
      'LightDazzing B6 S5',
      'LightKaleidoscope B6 S5 rgb dazzle',
      'LightLineWave B6 S5',
    ],
  ],
])('%s', (_, menu, effects) => {
  expect(lines(menu)).toEqual(effects)
})

test('a change touches the named effects only', () => {
  // `rgb: false` stays in the menu and reads "no rgb", whereas an `undefined` one is dropped and
  // leaves nothing.
  expect(lines(quorNoDirectionLayout2).slice(-3)).toEqual([
    'LightUserPicture B4',
    'LightMusicFollow upright,separate,intersect no rgb',
    'LightMusicFollow2 no rgb',
  ])
  // Place 0 is LightOff and 1 to 15 are the FIRST_EFFECTS, so the slice begins at the last of
  // these, LightDazzing. The new top speed shows as S5, also on the added effects, and the music
  // effects stay without a speed.
  expect(lines(quorTrainLayoutThree).slice(15)).toEqual([
    'LightDazzing B4 S5 rgb dazzle',
    'LightObliqueWave B4 S5 rgb dazzle',
    'LightTrain B4 S5 rgb dazzle',
    'LightRainDown B4 S5 rgb dazzle',
    'LightMusicFollow B4 upright,separate,intersect rgb dazzle',
    'LightMusicFollow2 B4 rgb dazzle',
    'LightUserPicture B4 1,2,3',
  ])
  expect(lines(lintaverMusicLayout).at(-1)).toBe('LightMusicFollow upright,separate,intersect no rgb')
  // `toMatchObject` compares just the two flags and ignores the list of effects.
  expect(qv200NoRGBEightLayoutThree.light).toMatchObject({ isRgb: false, isFormal: true })
  expect(qv200CommonLayoutOne.light.types).toHaveLength(22)
})

test('every menu of the catalogue is sound', () => {
  // Many models share a menu, so the set checks it once. Models without a logo or screen menu add
  // `undefined`, which is filtered out below.
  const menus = new Set(
    supportDev.flatMap(({ layout, logoLayout, otherSetting }) => [layout, logoLayout, otherSetting?.screenLight]),
  )
  for (const { light } of [...menus].filter((menu) => menu !== undefined)) {
    // An effect named in `last` or `after` but not in `without` would stand in the menu twice.
    expect(new Set(light.types.map(({ type }) => type)).size).toBe(light.types.length)
    for (const effect of light.types) {
      // `in` asks for the key itself, so a key left behind with the value `undefined` would count
      // as present.
      expect('minValue' in effect).toBe('maxValue' in effect)
      expect('minSpeed' in effect).toBe('maxSpeed' in effect)
      // Without cycling the expression can be `undefined` as well as false, hence
      // `not.toBe(true)`.
      expect(effect.dazzle && !effect.rgb).not.toBe(true)
    }
  }
})
