import { describe, expect, test } from 'vitest'
import { entryValue } from '../keyValue.ts'
import { supportDev } from '../supportDev.ts'
import { BOARDS, type BoardName } from './boards.ts'
import { defaultMatrix, 键鼠坐标 } from './deviceBoard.ts'
import type { DeviceLayout, KeyLayoutEntry } from './drawing.ts'

const FN = 0x0a010000

const values = (matrix: readonly number[]) =>
  Array.from({ length: matrix.length / 4 }, (_, position) => entryValue(matrix.slice(4 * position, 4 * position + 4)))

/** Each position's value with the number of earlier positions that hold it. */
const pairs = (all: readonly number[]) =>
  new Set(all.map((value, position) => `${value} ${all.slice(0, position).filter((v) => v === value).length}`))

const box = ({ delt }: DeviceLayout, { x, y, w, h }: KeyLayoutEntry) => {
  const left = delt.deltX + x
  const top = delt.deltY - y
  return { left, top, right: left + w, bottom: top + h }
}

/** Keys that the drawing lacks on purpose: | # \ beside Enter and Shift, and the backlight's two knob turns. */
const SPARE = [49, 50, 100, 0x0d020100, 0x0d020200]
/** The middle part of a space bar in three parts, and the long bar that can take their place, are one key. */
const MIDDLE_SPACE = '44 1'
/** Boards whose matrix holds functions without a key, or whose drawing has keys without a position. */
const EXCEPTIONS: Partial<Record<BoardName, { undrawn?: number; unwired?: number }>> = {
  orvane: { unwired: 17 },
  marl: { undrawn: 18 },
  quormarl: { undrawn: 1 },
  quor3098: { undrawn: 1 },
  macro6: { undrawn: 2 },
  macro4r: { undrawn: 7 },
  du108: { unwired: 4 },
  quorcommon: { unwired: 4 },
  k68v: { undrawn: 15 },
  k98d: { unwired: 1 },
}

describe.each((Object.keys(BOARDS) as BoardName[]).filter((name) => name !== 'mouse'))('board %s', (name) => {
  const { matrix, layout } = BOARDS[name]
  const keys = layout.layout

  test('has the same keys in matrix and drawing', () => {
    const wired = pairs(values(matrix))
    const drawn = keys.map((key) => `${key.value} ${key.index ?? 0}`)
    expect(drawn.filter((pair, i) => pair !== MIDDLE_SPACE && drawn.indexOf(pair) !== i)).toEqual([])
    const unwired = keys.filter((_, i) => !wired.has(drawn[i] ?? '')).map((key) => key.keyName)
    expect(unwired.length, `keys without a position: ${unwired}`).toBe(EXCEPTIONS[name]?.unwired ?? 0)
    const shown = new Set([0, ...SPARE, ...keys.map((key) => key.value)])
    const undrawn = [...new Set(values(matrix).filter((value) => !shown.has(value)))]
    expect(undrawn.length, `values without a key, beside EXCEPTIONS: ${undrawn}`).toBe(EXCEPTIONS[name]?.undrawn ?? 0)
  })

  test('lies on the picture, no key over another', () => {
    const boxes = keys.map((key) => ({ name: key.keyName, ...box(layout, key) }))
    expect(boxes.filter((b) => b.left < 0 || b.top < 0 || b.right > 871 || b.bottom > 288)).toEqual([])
    const over = boxes.flatMap((a, i) =>
      boxes
        .slice(i + 1)
        .filter((b) => a.left < b.right && b.left < a.right && a.top < b.bottom && b.top < a.bottom)
        .map((b) => `${a.name} and ${b.name}`),
    )
    expect(over).toEqual([])
  })
})

test.each<[BoardName, Record<number, number>]>([
  ['orvane', { 0: 41, 10: 0, 65: 230, 77: 101, 83: FN, 100: 82, 107: 79 }],
  ['marl', { 0: 53, 1: 41, 59: FN, 85: 72, 89: 79, 91: 74, 95: 0 }],
  ['du108', { 0: 41, 10: 100, 59: 101, 65: FN, 93: 95, 113: 98 }],
  ['quormarl', { 1: 41, 59: FN, 65: 101, 75: 50, 85: 72 }],
  ['quor3098', { 59: FN, 65: 101, 84: 76, 105: 88, 106: 0, 108: 0 }],
  ['k82', { 6: 58, 17: 227, 65: FN, 78: 76, 85: 74, 89: 79 }],
  ['k84v', { 29: 44, 41: FN, 65: 79 }],
  ['k108', { 53: FN, 59: 101, 75: 0, 102: 0x0300e900, 103: 0x03009201, 108: 0x0300ea00, 109: 0x0300e200 }],
  ['k69s', { 35: 44, 47: 44, 59: 44 }],
  ['k67a', { 1: 41, 10: 100, 59: 230, 65: FN, 71: 0, 76: 229, 82: 82, 85: 53, 88: 78 }],
  ['k82w', { 41: 44, 47: 229, 53: 44, 76: 229, 95: 0x04010000, 101: 0x04020000 }],
  ['k98r', { 84: 76, 85: 83, 103: 86, 105: 87, 107: 88, 108: 0x0300e200 }],
  ['k110uk', { 17: FN, 59: 231, 65: FN, 80: 49, 125: 0 }],
  ['pad22', { 32: 302015074, 33: 98 }],
  ['macro6', { 0: 57350, 12: 57369, 17: 57369, 18: 218169344 }],
  ['wide', { 6: 58, 94: 58, 111: 72 }],
  ['mouse', { 0: 240, 4: 244, 5: 0x13000000, 15: 255 }],
])('matrix of %s', (name, expected) => {
  const all = values(BOARDS[name].matrix)
  expect(Object.fromEntries(Object.keys(expected).map((position) => [position, all[Number(position)]]))).toEqual(
    expected,
  )
})

test.each<[BoardName, [deltX: number, deltY: number, keys: number, right: number, bottom: number]]>([
  ['marl', [10, 13, 68, 861, 270]],
  ['orvane', [10, 50, 104, 860, 276]],
  ['du108', [24, 31, 110, 850, 256]],
  ['quorcommon', [24, 31, 110, 850, 256]],
  ['k84', [80, 8, 84, 791, 267]],
  ['ro100', [18, 25, 108, 850, 258]],
  ['ro108', [18, 25, 108, 852, 259]],
  ['ro87', [88, 21, 87, 788, 259]],
  ['ro83', [123, 23, 83, 748, 262]],
])('measures of %s', (name, expected) => {
  const { layout } = BOARDS[name]
  const boxes = layout.layout.map((key) => box(layout, key))
  const right = Math.max(...boxes.map((b) => b.right))
  const bottom = Math.max(...boxes.map((b) => b.bottom))
  expect([layout.delt.deltX, layout.delt.deltY, layout.layout.length, right, bottom]).toEqual(expected)
})

test.each<[BoardName, Record<string, Partial<KeyLayoutEntry>>]>([
  ['k84r', { 'U-': { knob: true }, Mute: { knob: true }, 'U+': { knob: true } }],
  ['k82dr', { 'U-': { knob: true }, Mute: {}, 'U+': { knob: true } }],
  ['k82fr', { 'U-': { knob: true, ban: true }, Mute: { knob: true, ban: true }, 'U+': { knob: true, ban: true } }],
  ['k98b', { 'U+': { knob: true, btn: true }, Microphone: { knob: true, btn: true, ban: true } }],
  ['k108', { 'U-': {}, Mute: {}, 'U+': {} }],
])('controls of %s', (name, expected) => {
  const flags = Object.keys(expected).map((keyName) => {
    const { knob, btn, ban } = BOARDS[name].layout.layout.find((key) => key.keyName === keyName) ?? {}
    return [keyName, { ...(knob && { knob }), ...(btn && { btn }), ...(ban && { ban }) }]
  })
  expect(Object.fromEntries(flags)).toEqual(expected)
})

test('the halves of a split board lean towards each other', () => {
  const { layout } = BOARDS.k69a.layout
  const heights = [...'2345678901'].map((name) => layout.find((key) => key.keyName === name)?.y ?? 0)
  const steps = heights.slice(1).map((y, i) => Math.sign(y - (heights[i] ?? 0)))
  expect(steps.slice(0, 4)).toEqual([-1, -1, -1, -1])
  expect(steps.slice(5, 8)).toEqual([1, 1, 1])
})

test('a device name leads to its board, every other name to the default layout', () => {
  expect(键鼠坐标.get('qv500_k84r_1259')).toBe(BOARDS.k84r.layout)
  expect(键鼠坐标.get('qv300_k104_0425_dm')).toBe(BOARDS.k104.layout)
  for (const name of [undefined, '', 'default', 'commonMouse', 'QV500_K84R_1259', 'qv500_constructor_1', 'toString'])
    expect(键鼠坐标.get(name)).toBe(BOARDS.marl.layout)
  expect(defaultMatrix('marl_k61_0003')).toHaveLength(448)
  expect(defaultMatrix('marl_k108f_0004')).toHaveLength(512)
  expect(() => defaultMatrix('marl_k100a_0005')).toThrow('Page Down')
  expect(() => defaultMatrix('help')).toThrow('help')
})

test('every device of the catalogue has a matrix and a layout of its own', () => {
  const names = new Set(supportDev.map((device) => device.name))
  for (const name of names) expect(defaultMatrix(name).length % 64, name).toBe(0)
  const undrawn = [...names].filter((name) => 键鼠坐标.get(name) === BOARDS.marl.layout && !/^(quor_)?marl/.test(name))
  expect(undrawn).toEqual([])
})
