import type { Effect, LightCodes, LightTable } from '../codec/lightCodec.ts'

/** An effect that the first line runs at a speed, always at the same brightness. */
const moving = (mode: number): Effect => ({ mode, speed: true, brightness: 0, write: () => 0 })

const shaped = (mode: number, first: string, second: string): Effect => ({
  ...moving(mode),
  write: ({ option }) => (option === first ? 0 : 1),
  option: (byte) => (byte ? second : first),
})

const black = () => ({ rgb: 0 })

export const orvaneLights: LightTable = {
  colourless: true,
  effects: {
    LightOff: { mode: 0, write: () => 0 },
    LightAlwaysOn: { mode: 1, brightness: 'set', write: () => 0, colour: black },
    LightBreath: { ...moving(2), colour: black },
    LightWave: shaped(3, 'right', 'left'),
    LightRipple: shaped(4, 'full', 'single'),
    LightRaindrop: moving(5),
    LightSnake: shaped(6, 'z', 'return'),
    LightPressAction: shaped(7, 'onToOff', 'offToOn'),
    LightConverage: moving(8),
    LightUserPicture: { mode: 9, brightness: 0, write: () => 0 },
  },
}

const sideColour: Effect['write'] = ({ dazzle }, { DAZZLE, NORMAL }) => (dazzle ? DAZZLE : NORMAL)

/** The side light of every line before QV200. It is read without its colour. */
export const firstSideLights: LightTable = {
  effects: {
    LightOff: { mode: 0, write: () => 7 },
    LightAlwaysOn: { mode: 1, brightness: 'set', write: sideColour, colour: black },
    LightBreath: { mode: 2, speed: true, brightness: 'unread', write: sideColour, colour: black },
  },
}

export const firstSideCodes: LightCodes = { DAZZLE: 7, NORMAL: 8, COMMONCOLOR: [], MAXSPEED: 4 }
