import { describe, expect, test } from 'vitest'
import type { LightSetting } from '../../../../../contract/profile.ts'
import { commonLights, marlLights } from '../lights/marl.ts'
import { mouseLights } from '../lights/mouse.ts'
import { firstSideCodes, firstSideLights, orvaneLights } from '../lights/orvane.ts'
import { du108Lights, quor3098Lights, quorMarlLights } from '../lights/quor.ts'
import { qv200Lights, qv200SideLights, singleColourLights } from '../lights/qv200.ts'
import { ro100Lights } from '../lights/ro100.ts'
import { optionlessLights, singleSocLights } from '../lights/zu3016v.ts'
import { decodeLight, encodeLight, type LightCodes, type LightTable } from './lightCodec.ts'

const codes = (DAZZLE: number, NORMAL: number, MAXSPEED: number, COMMONCOLOR: number[]): LightCodes => ({
  DAZZLE,
  NORMAL,
  MAXSPEED,
  COMMONCOLOR,
})
const firstColours = [0xff0000, 0x00ff00, 0x0000ff, 0x00ffff, 0xff00ff, 0xffff00, 0xffffff]
const qv200Colours = [0xff0000, 0xff8000, 0xffff00, 0x00ff00, 0x00ffff, 0x0000ff, 0xff00ff]

const lines = {
  Orvane: [orvaneLights, codes(7, 7, 5, [])],
  'first side light': [firstSideLights, firstSideCodes],
  Marl: [marlLights, codes(7, 7, 5, firstColours)],
  Common: [commonLights, codes(7, 7, 5, firstColours)],
  DU108: [du108Lights, codes(6, 7, 5, firstColours.slice(0, 6))],
  QUOR_MARL: [quorMarlLights, codes(6, 7, 5, [0xff0000, 0x00ff00, 0x0000ff, 0xff5000, 0xff00ff, 0xffff00, 0xffffff])],
  QUOR_3098: [quor3098Lights, codes(7, 8, 4, [0xff0000, 0x00ff00, 0x0000ff, 0xff5500, 0x7700ff, 0xffff00, 0xffffff])],
  QV200: [qv200Lights, codes(8, 7, 4, qv200Colours)],
  'QV200 side light': [qv200SideLights, codes(8, 7, 4, qv200Colours)],
  'one colour': [singleColourLights, { ...codes(0, 0, 4, qv200Colours), MUSIC: 0 }],
  'one colour, number 3': [singleColourLights, { ...codes(8, 7, 4, qv200Colours), COLOUR: 3 }],
  RO100: [ro100Lights, codes(8, 7, 4, qv200Colours)],
  'ZU3016V, one colour': [singleSocLights, codes(0, 0, 4, qv200Colours)],
  'ZU3016V without options': [optionlessLights, codes(8, 7, 4, qv200Colours)],
  mouse: [mouseLights, codes(8, 7, 4, qv200Colours.with(1, 0xff80ff))],
} satisfies Record<string, [LightTable, LightCodes]>
type Line = keyof typeof lines

const hex = (bytes: Uint8Array) => Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join(' ')
const bytes = (text: string) => Uint8Array.from(text.split(' '), (byte) => Number.parseInt(byte, 16))

const white = 0xffffff

describe('a light report', () => {
  test.each<[Line, LightSetting, string, Partial<LightSetting>?]>([
    ['Orvane', { type: 'LightWave', speed: 3, option: 'left' }, '03 02 00 01 00 00 00'],
    ['Orvane', { type: 'LightAlwaysOn', value: 6, rgb: white }, '01 05 06 00 00 00 00', { rgb: 0 }],
    ['first side light', { type: 'LightAlwaysOn', value: 4, rgb: white }, '01 04 04 08 fa ff fa', { rgb: 0 }],
    ['first side light', { type: 'LightBreath', speed: 1 }, '02 03 00 08 00 00 00'],
    [
      'Marl',
      { type: 'LightRipple', speed: 2, value: 3, option: 'single', rgb: 0x112233 },
      '05 03 03 71 11 22 33',
      { value: 0 },
    ],
    ['first side light', { type: 'LightOff' }, '00 04 00 07 00 00 00'],
    ['Marl', { type: 'LightMusicFollow', option: 'separate' }, '0b 05 00 10 00 00 00'],
    ['Common', { type: 'LightWave', speed: 5, value: 1, option: 'left' }, '04 00 01 01 00 00 00'],
    ['Common', { type: 'LightKaleidoscope', speed: 0, option: 'in' }, '0b 05 00 71 00 00 00'],
    ['Common', { type: 'LightOff' }, '00 05 00 07 00 00 00'],
    ['Common', { type: 'LightUserPicture', option: '4' }, '0d 05 00 30 00 c8 c8'],
    ['DU108', { type: 'LightWave', speed: 0, value: 0, option: 'up', dazzle: true }, '04 05 00 36 00 00 00'],
    ['DU108', { type: 'LightWave', speed: 0, value: 0 }, '04 05 00 00 00 00 00', { option: 'right', dazzle: false }],
    ['DU108', { type: 'LightSnake', speed: 0, option: 'return', dazzle: false }, '07 05 00 17 00 00 00'],
    ['DU108', { type: 'LightCircleWave', speed: 0, option: 'anti-clockwise', dazzle: true }, '0f 05 00 06 00 00 00'],
    ['DU108', { type: 'LightMusicFollow', option: 'intersect' }, '11 05 00 20 00 00 00'],
    ['QUOR_MARL', { type: 'LightWave', speed: 5, option: 'left', dazzle: false }, '04 00 00 17 00 00 00'],
    ['QUOR_MARL', { type: 'LightMusicFollow', option: 'separate', dazzle: true }, '11 05 00 10 00 00 00'],
    ['QUOR_MARL', { type: 'LightMusicFollow', option: 'separate', dazzle: false }, '11 05 00 14 00 00 00'],
    ['QUOR_MARL', { type: 'LightScreenColor' }, '12 05 06 00 00 00 00'],
    ['QUOR_MARL', { type: 'LightLineWave', speed: 0, dazzle: false }, '0c 05 00 06 00 00 00', { dazzle: true }],
    ['QUOR_3098', { type: 'LightWave', speed: 4 }, '04 00 00 28 00 00 00', { option: 'down' }],
    ['QUOR_3098', { type: 'LightMusicFollow2', option: 'intersect', dazzle: true }, '16 04 00 20 00 00 00'],
    ['QUOR_3098', { type: 'LightScreenColor' }, '15 04 04 07 00 00 00'],
    ['QUOR_3098', { type: 'LightFireWorks', speed: 0, option: 'left' }, '18 04 00 18 00 00 00'],
    ['QV200', { type: 'LightAlwaysOn', value: 4, rgb: white, dazzle: false }, '01 04 04 07 fa ff fa'],
    ['QV200', { type: 'LightWave', speed: 3, option: 'up', dazzle: true }, '04 01 00 38 00 00 00'],
    ['QV200', { type: 'LightWave', speed: 3, dazzle: true }, '04 01 00 08 00 00 00', { option: 'right' }],
    ['QV200', { type: 'LightMusicFollow3', option: 'separate', dazzle: false }, '14 04 00 14 00 00 00'],
    ['QV200', { type: 'LightUserPicture', option: '3', value: 2 }, '0d 04 02 20 00 c8 c8'],
    ['QV200', { type: 'LightLineWave', speed: 0, option: 'left' }, '0c 04 00 17 00 00 00'],
    ['QV200', { type: 'LightUserColor' }, '42 04 00 07 00 00 00'],
    ['QV200 side light', { type: 'LightAlwaysOn', value: 4, rgb: white }, '01 04 04 07 fa ff fa', { rgb: 0xfafffa }],
    ['QV200', { type: 'LightBreath' }, '02 00 00 07 00 00 00', { speed: 4 }],
    ['one colour', { type: 'LightBreath', speed: 1, dazzle: false }, '02 03 00 00 00 00 00', { dazzle: true }],
    ['ZU3016V, one colour', { type: 'LightFireWorks', speed: 4, option: 'left' }, '18 00 00 10 00 00 00'],
    [
      'ZU3016V without options',
      { type: 'LightWave', speed: 4, option: 'up', dazzle: true, rgb: white },
      '04 00 00 00 fa ff fa',
      { option: 'right', dazzle: false, rgb: 0xff0000 },
    ],
    [
      'mouse',
      { type: 'LightMusicFollow2', value: 1, option: 'separate', rgb: white },
      '09 04 01 14 fa ff fa',
      { rgb: 0xfafffa },
    ],
    ['mouse', { type: 'LightScreenColor', value: 1 }, '08 04 04 07 00 00 00', { value: 4 }],
    [
      'one colour, number 3',
      { type: 'LightWave', speed: 1, option: 'left' },
      '04 03 00 13 00 00 00',
      { rgb: 0x00ff00 },
    ],
    [
      'one colour, number 3',
      { type: 'LightMusicFollow3', dazzle: false },
      '14 04 00 04 00 00 00',
      { option: 'upright' },
    ],
  ])('%s: %o is %s', (line, setting, report, readAs) => {
    const [table, lineCodes] = lines[line]
    const sent = encodeLight(table, lineCodes, 7, setting)
    expect(hex(sent.subarray(0, 8))).toBe(`07 ${report}`)
    expect(decodeLight(table, lineCodes, sent)).toMatchObject({ ...setting, ...readAs })
  })

  test.each<[Line, LightSetting, string]>([
    ['Orvane', { type: 'LightNeon', speed: 1, value: 1 }, '00 05 00 00'],
    ['QV200', { type: 'LightMusicFollow', value: 4 }, '00 04 00 07'],
    ['one colour', { type: 'LightUserColor' }, '00 04 00 07'],
    ['RO100', { type: 'LightUserColor' }, '00 04 00 07'],
    ['ZU3016V, one colour', { type: 'LightUserColor' }, '00 04 00 07'],
    ['ZU3016V without options', { type: 'LightUserColor' }, '00 04 00 00'],
    ['mouse', { type: 'LightRipple', value: 4, speed: 1 }, '00 04 00 07'],
    ['QV200 side light', { type: 'LightUserPicture' }, '00 04 00 07 00 c8 c8'],
  ])('%s has no %o and goes dark', (line, setting, report) => {
    const [table, lineCodes] = lines[line]
    expect(hex(encodeLight(table, lineCodes, 7, setting).subarray(1))).toMatch(new RegExp(`^${report}`))
  })
})

/** What keyboards report after their own keys changed the light. */
describe('a reply', () => {
  test.each<[Line, string, LightSetting | undefined]>([
    ['Marl', '01 00 00 02 10 20 30', { type: 'LightAlwaysOn', value: 0, rgb: 0x0000ff }],
    ['Common', '01 00 03 03 00 00 00', { type: 'LightAlwaysOn', value: 3, rgb: 0x00ffff }],
    ['Common', '0d 00 03 35 00 00 00', { type: 'LightUserPicture', value: 0, option: '1' }],
    ['DU108', '01 00 02 06 01 02 03', { type: 'LightAlwaysOn', value: 2, rgb: 0x010203, dazzle: true }],
    ['QUOR_MARL', '01 00 02 03 00 00 00', { type: 'LightAlwaysOn', value: 2, rgb: 0xff5000, dazzle: false }],
    ['QUOR_3098', '01 00 02 06 00 00 00', { type: 'LightAlwaysOn', value: 2, rgb: white, dazzle: false }],
    ['QV200', '01 00 02 03 fa ff fa', { type: 'LightAlwaysOn', value: 2, rgb: 0x00ff00, dazzle: false }],
    [
      'QV200',
      '04 00 02 57 00 00 00',
      { type: 'LightWave', value: 2, speed: 4, rgb: 0, dazzle: false, option: 'right' },
    ],
    ['QV200', '03 04 02 17 00 00 00', { type: 'LightNeon', value: 2, speed: 0, option: 'Random' }],
    ['QV200 side light', '03 04 02 07 00 00 00', { type: 'LightNeon', value: 2, speed: 0 }],
    ['QV200', '19 00 00 00 00 00 00', undefined],
    ['one colour', '42 00 00 00 00 00 00', undefined],
    ['RO100', '42 00 00 00 00 00 00', undefined],
    ['RO100', '18 04 02 17 01 02 03', { type: 'LightFireWorks', value: 2, speed: 0, rgb: 0x010203, dazzle: false }],
    ['ZU3016V, one colour', '42 00 00 00 00 00 00', { type: 'LightUserColor' }],
    ['mouse', '01 04 02 01 01 02 03', { type: 'LightAlwaysOn', value: 2, rgb: 0xff80ff, dazzle: false }],
  ])('%s: %s is %o', (line, reply, setting) => {
    const [table, lineCodes] = lines[line]
    expect(decodeLight(table, lineCodes, bytes(`87 ${reply}`))).toEqual(setting)
  })
})
