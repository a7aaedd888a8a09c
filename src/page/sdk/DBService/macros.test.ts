import { expect, it } from 'vitest'
import type { MacroEvent, MacroRecord } from '../../../contract/profile.ts'
import { macrosToFolder, mergeDelays } from './macros.ts'

const delay = (value: number): MacroEvent => ({ type: 'delay', value })
const press: MacroEvent = { type: 'keyboard', action: 'down', value: 4 }

it.each([
  ['joins delays', [press, delay(100), delay(200), delay(0), press], [press, delay(300), press]],
  ['drops what is no delay', [press, delay(0), delay(0), press], [press, press]],
  [
    'keeps the longest that a device knows',
    [press, delay(60_000), delay(60_000), press],
    [press, delay(65_535), press],
  ],
  ['keeps a delay at the end', [press, delay(0)], [press, delay(0)]],
])('%s', (_, events, expected) => {
  expect(mergeDelays(events)).toEqual(expected)
})

it('builds folders from the paths of the macros', () => {
  const macroIn = (category?: string) => ({ name: category, category }) as MacroRecord
  const [nested, parent, top, old] = [macroIn('/a/b/'), macroIn('/a/'), macroIn('/'), macroIn()]
  expect(macrosToFolder([nested, parent, top, old] as MacroRecord[])).toEqual({
    id: '/',
    name: 'root',
    macros: [top, old],
    folders: [
      {
        id: '/a/',
        name: 'a',
        macros: [parent],
        folders: [{ id: '/a/b/', name: 'b', macros: [nested], folders: [] }],
      },
    ],
  })
})
