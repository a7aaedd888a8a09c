/*
 * Checks the assembled catalogue rather than single lists. Models already established are picked
 * by id and compared with fixed totals, so a new model with a new id leaves those totals alone.
 * Other tests hold for the whole catalogue: unique ids, a key matrix for each name, a driven model
 * for each board. The rest follow single rows through deviceTypeOf and twinId, and look at what
 * deviceTypesFor makes of the catalogue for a platform and company.
 */
import { describe, expect, test } from 'vitest'
import type { OtherSetting } from '../contract/device.ts'
import { BOARDS } from './boards/boards.ts'
import { defaultMatrix, 键鼠坐标 } from './boards/deviceBoard.ts'
import { type CatalogueList, deviceTypeOf, deviceTypesFor, driverOf, isIn, supportDev, twinId } from './supportDev.ts'

/**
 * The id of a keyboard's receiver row in one of two numberings: 1400 becomes -2147482248.
 */
const half = (id: number) => id - 2 ** 31
/**
 * The other numbering: 1201 becomes -2147484849, which is below the 32-bit range. Bitwise
 * operators would wrap it to 2147482447, so ids need plain arithmetic.
 */
const unsignedHalf = (id: number) => -(2 ** 31 + id)

/** The ids of each list's established models, and their rows, device names, companies and driven names. */
const ESTABLISHED: [CatalogueList, ids: string, rows: number, names: number, companies: number, driven: number][] = [
  ['supportSONIXDev', '-1 1..32 45 1127', 35, 34, 1, 33],
  ['supportQUORDev', '-4 -2 66..239 1267', 177, 168, 75, 0],
  ['supportQV200Dev', '386..547 1300 1310 1358..1360 1364 1374', 293, 157, 56, 5],
  ['supportRO100Dev', '548..551 1122', 5, 5, 2, 5],
  ['supportQV400Dev', '554..574 2486', 42, 18, 8, 16],
  ['supportQV500Dev', '1215..1262 2487', 93, 49, 20, 49],
  ['supportMouseDev', '-11 923', 2, 1, 1, 1],
  ['supportZU3016VDev', '-17 -14 -13 990 1195..1201 9999', 20, 9, 6, 9],
]

/** Found by id, so that a new model may stand anywhere among them. */
function established(list: CatalogueList, ids: string) {
  // '1..32' becomes the ids 1 to 32, both ends included; a lone '45' has no second part, so to
  // falls back to from and gives one id.
  const wanted = ids.split(' ').flatMap((range) => {
    const [from = 0, to = from] = range.split('..').map(Number)
    return Array.from({ length: to - from + 1 }, (_, step) => from + step)
  })
  // Wired and receiver rows are both wanted, whichever numbering the receiver uses. Ids that have
  // no row simply match nothing.
  const onAnyConnection = new Set(wanted.flatMap((id) => [id, half(id), unsignedHalf(id)]))
  return supportDev.filter(({ id }) => isIn(list, id) && onAnyConnection.has(id))
}
/**
 * Holds the very objects of supportDev, so that includes() can later tell established rows from
 * new ones.
 */
const establishedRows = ESTABLISHED.flatMap(([list, ids]) => established(list, ids))

// Rows, names and driven names differ on purpose. supportSONIXDev has 35 rows but 34 names, since
// ids 10 and 11 share one, and 33 driven names, since 'marl_k84_0000' has no driver.
test.each(ESTABLISHED)('%s has its established models', (list, ids, count, names, companies, driven) => {
  const rows = established(list, ids)
  const differentNames = new Set(rows.map(({ name }) => name))
  expect(rows).toHaveLength(count)
  expect(differentNames.size).toBe(names)
  expect(new Set(rows.map(({ company }) => company)).size).toBe(companies)
  expect([...differentNames].filter(driverOf)).toHaveLength(driven)
})

test('the established rows have their options', () => {
  const options = establishedRows.map((row) => row.otherSetting ?? {})
  // Counts rows, not sets, and by truthiness: a field of 0 or false would count as absent.
  const count = (field: keyof OtherSetting) => options.filter((set) => set[field]).length
  expect({
    deBounce: count('deBounce'),
    sleep_24: count('sleep_24'),
    sleep_bt: count('sleep_bt'),
    auto: count('auto'),
    LED: count('LED'),
    screenLight: count('screenLight'),
    magnetism: count('magnetism'),
  }).toEqual({ deBounce: 417, sleep_24: 396, sleep_bt: 387, auto: 92, LED: 32, screenLight: 2, magnetism: 2 })
})

test('every row is one device on one connection, and has keys', () => {
  const rows = deviceTypesFor('win32', 'lintaver')
  // With a repeated id, the position map in supportDev.ts would keep the later row and
  // deviceTypeOf could never return the earlier. The boot loaders are among these rows, so 996 to
  // 999 are taken too.
  const twice = rows.filter((row) => rows.some((other) => other !== row && other.id === row.id))
  expect(twice.map(({ id, name }) => `${name} has the id ${id}`)).toEqual([])
  for (const { name } of supportDev) expect(defaultMatrix(name).some(Boolean)).toBe(true)
})

test("every board but those of whole lines has a driven model, the maker's or a new company's", () => {
  // Established rows of other companies don't count as proof that a board is covered.
  const own = supportDev.filter((row) => row.company === 'lintaver' || !establishedRows.includes(row))
  const driven = own.filter(({ name }) => driverOf(name))
  const drawn = new Set(driven.map(({ name }) => 键鼠坐标.get(name)))
  const references = ['quormarl', 'du108', 'quorcommon', 'quor3098', 'ro100']
  const without = Object.entries(BOARDS).filter(
    ([board, { layout }]) => !drawn.has(layout) && !references.includes(board),
  )
  expect(without.map(([board]) => board)).toEqual([])
  expect(new Set(driven.map(({ name }) => driverOf(name)?.class)).size).toBeGreaterThanOrEqual(11)
})

// toMatchObject compares just the fields given. The first two cases are one keyboard on two
// connections: same name and layers, other vid and pid.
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

/**
 * Looked up instead of written as a number, so that a model added in front of the row doesn't
 * break the test.
 */
const inFrontOf = (id: number) => supportDev[supportDev.findIndex((row) => row.id === id) - 1]?.id

// A negative id takes the row behind if that has the same name, else the row in front. For -17
// there is no row behind, which also leads to the front. Ids from 0 up and unknown ids come back
// unchanged.
test.each([
  ["a receiver's keyboard in the row behind", half(1310), 1310],
  ['one whose id lies below 32 bits', unsignedHalf(1201), 1201],
  ['one in the row in front', half(574), 574],
  ['the last of a list, whose neighbour is another device', -1, inFrontOf(-1)],
  ['the last of all', -17, inFrontOf(-17)],
  ['a keyboard itself', 1310, 1310],
  ['an unknown device', -5000, -5000],
])('both connections share one id: %s', (_, id, shared) => {
  expect(twinId(id)).toBe(shared)
})

describe('the rows of a build', () => {
  test('keep effects that need Windows for Windows', () => {
    // Gives the number of effects in the main, logo and screen menus, with undefined for a menu
    // that the row lacks.
    const effects = (platform: 'win32' | 'darwin' | 'linux', id: number) => {
      const row = deviceTypesFor(platform, 'lintaver').find((candidate) => candidate.id === id)
      return [row?.layout, row?.logoLayout, row?.otherSetting?.screenLight].map((menu) => menu?.light.types.length)
    }
    // The screen's own effects stay everywhere.
    expect(effects('win32', 2061)).toEqual([22, 9, 12])
    // Away from Windows both key menus lose three effects, 22 to 19 and 9 to 6, while the screen
    // keeps its 12.
    expect(effects('darwin', 2061)).toEqual([19, 6, 12])
    expect(effects('linux', 524)).toEqual([19, undefined, undefined])
  })

  // Relies on deviceTypesFor adding the boot loaders after the catalogue. Their type comes from
  // DEFAULTS and their company from the argument.
  test("end with the boot loaders, as the company's own", () => {
    expect(deviceTypesFor('win32', 'a02').slice(-4)).toMatchObject(
      [999, 998, 997, 996].map((id) => ({ id, displayName: 'help', company: 'a02', type: 'keyboard' })),
    )
  })
})
