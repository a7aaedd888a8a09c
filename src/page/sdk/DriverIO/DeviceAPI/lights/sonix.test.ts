import { describe, expect, test } from 'vitest'
import type { SonixLight } from '../../../../../catalogue/models/driver.ts'
import type { LightSetting } from '../../../../../contract/profile.ts'
import { decodeLight, encodeLight, type LightCodes } from '../codec/lightCodec.ts'
import { sonixLights } from './sonix.ts'

const PRESETS = [0xff0000, 0x00ff00, 0x0000ff, 0x00ffff, 0xff00ff, 0xffff00, 0xffffff]

const codes = (light: SonixLight): LightCodes => ({
  DAZZLE: light === 'O' || light === 'P' ? 6 : 7,
  NORMAL: 7,
  MAXSPEED: 5,
  COMMONCOLOR: light === 'P' ? PRESETS.with(3, 0xff5000) : PRESETS,
})

const hex = (report: Uint8Array) => Array.from(report.subarray(1, 8), (byte) => byte.toString(16).padStart(2, '0'))
const reply = (text: string) => Uint8Array.from(`84 ${text}`.split(' '), (byte) => Number.parseInt(byte, 16))

const rgb = 0x102030

describe('a light report', () => {
  test.each<[SonixLight, LightSetting, string]>([
    ['B', { type: 'LightOff', rgb: 0xffffff }, '00 05 00 70 fa ff fa'],
    ['B', { type: 'LightLaser', value: 3 }, '00 05 00 07 00 00 00'],
    ['B', { type: 'LightMusicFollow', value: 2, option: 'separate', dazzle: false, rgb }, '0b 05 02 14 10 20 30'],
    ['B', { type: 'LightMusicFollow', value: 2, option: 'separate', dazzle: true, rgb }, '0b 05 02 10 10 20 30'],
    ['B', { type: 'LightUserPicture', value: 1, option: '5' }, '0c 05 04 50 00 c8 c8'],
    ['C', { type: 'LightUserPicture', value: 1, option: '5' }, '0c 05 04 00 00 c8 c8'],
    ['D', { type: 'LightLineWave', value: 1, speed: 2, rgb }, '0e 03 01 07 10 20 30'],
    ['E', { type: 'LightMusicFollow', value: 1 }, '00 05 00 07 00 00 00'],
    ['E', { type: 'LightWave', value: 1, speed: 5 }, '04 00 01 70 00 00 00'],
    ['F', { type: 'LightWave', value: 4, speed: 0 }, '04 05 00 10 00 00 00'],
    ['G', { type: 'LightSnake', value: 4, speed: 0 }, '07 05 04 17 00 00 00'],
    ['H', { type: 'LightUserPicture', value: 4 }, '0a 05 00 00 00 c8 c8'],
    ['I', { type: 'LightPressAction', value: 4, speed: 0, option: 'offToOn' }, '08 05 04 07 00 00 00'],
    ['J', { type: 'LightMusicFollow', value: 4 }, '00 05 00 07 00 00 00'],
    ['K', { type: 'LightAlwaysOn', value: 4, speed: 3 }, '01 05 04 80 00 00 00'],
    ['L', { type: 'LightUserPicture', value: 4 }, '00 05 00 07 00 c8 c8'],
    ['M', { type: 'LightRingWaterFall', value: 4, speed: 1 }, '13 04 04 07 00 00 00'],
    ['N', { type: 'LightStarry', value: 4, speed: 1 }, '0d 04 04 07 00 00 00'],
    ['O', { type: 'LightRaindrop', value: 4, speed: 1, dazzle: true }, '06 04 04 06 00 00 00'],
    ['P', { type: 'LightWave', value: 4, speed: 1, option: 'up', dazzle: true }, '04 04 04 03 00 00 00'],
    ['P', { type: 'LightSnake', value: 4, speed: 1, option: 'return', dazzle: true }, '07 04 04 16 00 00 00'],
    ['P', { type: 'LightSnake', value: 4, speed: 1 }, '07 04 04 07 00 00 00'],
    ['Q', { type: 'LightWave', value: 4, speed: 1, rgb }, '03 04 04 01 00 00 00'],
    ['Q', { type: 'LightNeon', value: 4, speed: 1 }, '00 05 00 00 00 00 00'],
  ])('%s: %o is %s', (light, setting, report) => {
    expect(hex(encodeLight(sonixLights(light), codes(light), 4, setting)).join(' ')).toBe(report)
  })
})

describe('a reply', () => {
  test.each<[SonixLight, string, LightSetting | undefined]>([
    ['B', '09 05 02 20 10 20 30', { type: 'LightConverage', value: 2, speed: 0, rgb: 0x0000ff }],
    ['B', '0b 05 02 14 10 20 30', { type: 'LightMusicFollow', value: 2, option: 'upright', rgb, dazzle: false }],
    ['B', '0c 05 04 50 00 c8 c8', { type: 'LightUserPicture', value: 0, option: '5' }],
    ['E', '0c 05 04 01 10 20 30', { type: 'LightMusicFollow', value: 0, option: 'separate' }],
    ['F', '04 00 03 10 00 00 00', { type: 'LightWave', value: 0, speed: 5, option: 'left' }],
    ['G', '05 05 02 07 10 20 30', { type: 'LightRipple', value: 2, speed: 0, option: 'single', rgb: 0xff0000 }],
    ['H', '0a 05 02 00 00 c8 c8', { type: 'LightUserPicture', value: 2 }],
    ['H', '0f 05 02 07 00 00 00', { type: 'LightScreenColor', value: 2 }],
    ['I', '01 05 02 02 10 20 30', { type: 'LightAlwaysOn', value: 2, rgb: 0x0000ff }],
    ['L', '0a 05 02 02 10 20 30', { type: 'LightSingleRipple', value: 2, speed: 0, rgb }],
    ['M', '0d 04 02 07 10 20 30', { type: 'LightKaleidoscope', value: 0, speed: 1 }],
    ['N', '0a 04 02 07 10 20 30', undefined],
    ['O', '0a 05 02 00 00 00 00', undefined],
    ['O', '03 05 02 06 10 20 30', { type: 'LightNeon', value: 2, speed: 0, dazzle: true }],
    ['O', '05 05 02 06 10 20 30', { type: 'LightRipple', value: 2, speed: 0, option: 'single', rgb, dazzle: true }],
    ['P', '01 05 02 03 10 20 30', { type: 'LightAlwaysOn', value: 2, rgb: 0xff5000, dazzle: false }],
    ['P', '04 05 02 01 10 20 30', { type: 'LightWave', value: 2, speed: 0, option: 'right' }],
    ['P', '0a 05 02 00 00 c8 c8', { type: 'LightUserPicture', value: 2, option: '1' }],
    ['Q', '02 05 02 00 10 20 30', { type: 'LightBreath', value: 2, speed: 0, rgb: 0 }],
  ])('%s: %s is %o', (light, bytes, setting) => {
    expect(decodeLight(sonixLights(light), codes(light), reply(bytes))).toEqual(setting)
  })
})
