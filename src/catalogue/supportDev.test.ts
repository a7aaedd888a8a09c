import { describe, expect, test } from 'vitest'
import type { OtherSetting } from '../contract/device.ts'
import { BOARDS } from './boards/boards.ts'
import { defaultMatrix, 键鼠坐标 } from './boards/deviceBoard.ts'
import { type CatalogueList, deviceTypeOf, deviceTypesFor, driverOf, isIn, supportDev, twinId } from './supportDev.ts'

const half = (id: number) => id - 2 ** 31
const unsignedHalf = (id: number) => -(2 ** 31 + id)

/** Rows, device names, companies and driven names with which each list begins; the maker's further models follow. */
const ESTABLISHED: [CatalogueList, rows: number, names: number, companies: number, driven: number][] = [
  ['supportSONIXDev', 35, 34, 1, 33],
  ['supportQUORDev', 177, 168, 75, 0],
  ['supportQV200Dev', 293, 157, 56, 5],
  ['supportRO100Dev', 5, 5, 2, 5],
  ['supportQV400Dev', 42, 18, 8, 16],
  ['supportQV500Dev', 92, 49, 20, 49],
  ['supportMouseDev', 2, 1, 1, 1],
  ['supportZU3016VDev', 20, 9, 6, 9],
]
const beginning = (list: CatalogueList, count: number) => supportDev.filter(({ id }) => isIn(list, id)).slice(0, count)

test.each(ESTABLISHED)('%s begins with its %i established rows', (list, count, names, companies, driven) => {
  const rows = beginning(list, count)
  const differentNames = new Set(rows.map(({ name }) => name))
  expect(rows).toHaveLength(count)
  expect(differentNames.size).toBe(names)
  expect(new Set(rows.map(({ company }) => company)).size).toBe(companies)
  expect([...differentNames].filter(driverOf)).toHaveLength(driven)
})

test('the established rows have their options', () => {
  const options = ESTABLISHED.flatMap(([list, count]) => beginning(list, count)).map((row) => row.otherSetting ?? {})
  const count = (field: keyof OtherSetting) => options.filter((set) => set[field]).length
  expect({
    deBounce: count('deBounce'),
    sleep_24: count('sleep_24'),
    sleep_bt: count('sleep_bt'),
    auto: count('auto'),
    LED: count('LED'),
    screenLight: count('screenLight'),
    magnetism: count('magnetism'),
  }).toEqual({ deBounce: 416, sleep_24: 395, sleep_bt: 386, auto: 91, LED: 32, screenLight: 2, magnetism: 2 })
})

test('every row is one device on one connection, and has keys', () => {
  expect(new Set(deviceTypesFor('win32', 'lintaver').map(({ id }) => id)).size).toBe(supportDev.length + 4)
  for (const { name } of supportDev) expect(defaultMatrix(name).some(Boolean)).toBe(true)
})

test("the maker's devices share their USB ids with others, so that they are told apart by id", () => {
  const rows = supportDev.filter(({ company, name }) => company === 'lintaver' && driverOf(name))
  const count = (row: (typeof rows)[number]) =>
    supportDev.filter(({ vid, pid }) => vid === row.vid && pid === row.pid).length
  expect(rows.filter((row) => count(row) < 2)).toEqual([])
  expect(new Set(rows.map(({ name }) => driverOf(name)?.class)).size).toBe(11)
})

test("every board has a model of the maker's that is driven, but for the reference boards of whole lines", () => {
  const driven = supportDev.filter(({ company, name }) => company === 'lintaver' && driverOf(name))
  const drawn = new Set(driven.map(({ name }) => 键鼠坐标.get(name)))
  const without = Object.entries(BOARDS).filter(([, { layout }]) => !drawn.has(layout))
  expect(without.map(([board]) => board)).toEqual(['quormarl', 'du108', 'quorcommon', 'quor3098', 'ro100'])
})

test.each([
  [1400, { name: 'qv200_k104_0534', vid: 0x3151, pid: 0x4003, company: 'lintaver', layer: 4, fnLayer: 1 }],
  [half(1400), { name: 'qv200_k104_0534', vid: 0x25a7, pid: 0x2420, company: 'lintaver', layer: 4, fnLayer: 1 }],
  [half(2486), { vid: 0x25a7, pid: 0x2422, layer: 3 }],
  [unsignedHalf(2487), { vid: 0x3151, pid: 0x4011, layer: 8, otherSetting: { magnetism: true } }],
  [1259, { name: 'qv500_k82r_1259', displayName: 'K82R 1259', vid: 0x3151, pid: 0x4015, company: 'b03' }],
  [1, { name: 'orvane', displayName: 'orvane', group: 'lintaver_k', layer: 0, fnLayer: 0 }],
  [-4, { name: 'QuorCommon', vid: 0x3151, pid: 0x4002, layer: 8, fnLayer: 1 }],
  [923, { name: 'common_mouse', displayName: 'commonMouse', type: 'mouse', otherSetting: { deBounce: 10 } }],
])('row %i', (id, row) => {
  expect(deviceTypeOf(id)).toMatchObject(row)
})

test.each([
  ["a receiver's keyboard in the row behind", half(1310), 1310],
  ['one whose id lies below 32 bits', unsignedHalf(1201), 1201],
  ['one in the row in front', half(574), 574],
  ['the last of a list, whose neighbour is another device', -11, 923],
  ['the last of all', -17, -14],
  ['a keyboard itself', 1310, 1310],
  ['an unknown device', -5000, -5000],
])('both connections share one id: %s', (_, id, shared) => {
  expect(twinId(id)).toBe(shared)
})

describe('the rows of a build', () => {
  test('keep effects that need Windows for Windows', () => {
    const effects = (platform: 'win32' | 'darwin' | 'linux', id: number) => {
      const row = deviceTypesFor(platform, 'lintaver').find((candidate) => candidate.id === id)
      return [row?.layout, row?.logoLayout, row?.otherSetting?.screenLight].map((menu) => menu?.light.types.length)
    }
    // The screen's own effects stay everywhere.
    expect(effects('win32', 2061)).toEqual([22, 9, 12])
    expect(effects('darwin', 2061)).toEqual([19, 6, 12])
    expect(effects('linux', 524)).toEqual([19, undefined, undefined])
  })

  test("end with the boot loaders, as the company's own", () => {
    expect(deviceTypesFor('win32', 'a02').slice(-4)).toMatchObject(
      [999, 998, 997, 996].map((id) => ({ id, displayName: 'help', company: 'a02', type: 'keyboard' })),
    )
  })
})
