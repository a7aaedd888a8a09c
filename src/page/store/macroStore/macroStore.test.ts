import { when } from 'mobx'
import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { openStores, type Stores } from '../../../../test/support/stores.ts'
import type { MacroEvent } from '../../../contract/profile.ts'
import { captureInput } from './captureInput.ts'
import { newDefaultName } from './macroStore.ts'

vi.mock('../../utils/timeFunc.ts', () => import('../../../../test/support/quickTime.ts'))

let stores: Stores
let now = 0

beforeAll(async () => {
  vi.stubGlobal('document', new EventTarget())
  stores = await openStores(['qv200_k104_0534'])
})
afterAll(() => stores.close())

beforeEach(async () => {
  const { macroStore, toastStore } = stores
  macroStore.stopHook()
  await macroStore.deleteFolder(macroStore.macroList)
  macroStore.setCurrentSelectMacro()
  macroStore.setCurrentRecMacroArr([])
  macroStore.setIsSetRecordTime(false)
  toastStore.closeErr()
})

/** An event of the window, so many milliseconds after the last one. */
function after(delay: number, type: string, fields: object): Event {
  now += delay
  const event = Object.assign(new Event(type, { cancelable: true }), fields)
  Object.defineProperty(event, 'timeStamp', { value: now })
  document.dispatchEvent(event)
  return event
}
const KEY_A = { code: 'KeyA', keyCode: 65 }
const down = (usage: number): MacroEvent => ({ type: 'keyboard', action: 'down', value: usage })
const up = (usage: number): MacroEvent => ({ type: 'keyboard', action: 'up', value: usage })
const delay = (value: number): MacroEvent => ({ type: 'delay', value })

it('records keys and buttons with the time between them', () => {
  const { macroStore } = stores
  let isOnStop = false
  macroStore.startHook(() => isOnStop)
  expect(after(500, 'keydown', KEY_A).defaultPrevented).toBe(true)
  after(50, 'keyup', KEY_A)
  after(70_000, 'mousedown', { button: 2 })
  expect(after(0, 'contextmenu', { button: 2 }).defaultPrevented).toBe(true)
  isOnStop = true
  after(10, 'mouseup', { button: 2 })
  after(10, 'mousedown', { button: 0 })
  after(10, 'mouseup', { button: 0 })
  macroStore.stopHook()
  after(10, 'keydown', KEY_A)
  expect(macroStore.currentRecMacroArr).toEqual([
    down(4),
    delay(50),
    up(4),
    delay(65_535),
    { type: 'mouse_button', action: 'down', value: -999 },
    delay(10),
    { type: 'mouse_button', action: 'up', value: -999 },
  ])
})

it.each([
  ['its whole time', false, 2000],
  ['the time that was set', true, 30],
])('records a held key once, with %s', (_, isSet, expected) => {
  const { macroStore } = stores
  macroStore.setIsSetRecordTime(isSet)
  macroStore.setRecordTimes(30)
  macroStore.startHook()
  after(0, 'keydown', KEY_A)
  for (let repeat = 0; repeat < 19; repeat++) after(100, 'keydown', KEY_A)
  after(100, 'keyup', KEY_A)
  expect(macroStore.currentRecMacroArr).toEqual([down(4), delay(expected), up(4)])
})

it('leaves out a key that no device knows, but not its time', () => {
  const { macroStore, toastStore } = stores
  const unknown = { code: 'Unknown', keyCode: 255 }
  macroStore.startHook()
  after(10, 'keydown', unknown)
  expect(toastStore.errMsg).toBe('该键无法录制宏')
  after(10, 'keydown', KEY_A)
  after(10, 'keydown', unknown)
  after(10, 'keyup', KEY_A)
  expect(macroStore.currentRecMacroArr).toEqual([down(4), delay(20), up(4)])
})

it.each([
  [{ code: 'ShiftRight', keyCode: 16 }, 229],
  [{ code: 'ControlRight', keyCode: 17 }, 228],
  [{ code: 'NumpadEnter', keyCode: 13 }, 88],
  [{ code: 'Numpad8', keyCode: 38 }, 82],
  [{ code: 'Numpad8', keyCode: 104 }, 96],
  // German, French, British and Japanese layouts.
  [{ code: 'KeyY', keyCode: 90 }, 28],
  [{ code: 'NumpadDecimal', keyCode: 108 }, 99],
  [{ code: 'Semicolon', keyCode: 77 }, 51],
  [{ code: 'Backslash', keyCode: 222 }, 49],
  [{ code: 'IntlBackslash', keyCode: 220 }, 100],
  [{ code: 'IntlYen', keyCode: 220 }, 137],
  [{ code: 'KanaMode', keyCode: 0 }, 136],
  // A remote desktop may name no place.
  [{ code: '', keyCode: 65 }, 4],
  [{ code: 'Unknown', keyCode: 255 }, 0],
])('captures %o as %i', (key, usage) => {
  const taken: number[] = []
  const capture = new AbortController()
  captureInput({ taken: ({ value }) => taken.push(value) }, capture.signal)
  const events = [after(10, 'keydown', key), after(10, 'keyup', key)]
  capture.abort()
  expect(taken).toEqual(usage ? [usage] : [])
  expect(events.map((event) => event.defaultPrevented)).toEqual([true, true])
  expect(after(10, 'keydown', key).defaultPrevented).toBe(false)
})

it('takes no release without its press, but for Print Screen, whose press the desktop keeps', () => {
  const { macroStore } = stores
  const taken: number[] = []
  const capture = new AbortController()
  captureInput({ taken: ({ value }) => taken.push(value) }, capture.signal)
  macroStore.startHook()
  // Enter began it all, and is still held.
  after(10, 'keydown', { code: 'Enter', keyCode: 13, repeat: true })
  after(10, 'keyup', { code: 'Enter', keyCode: 13 })
  after(10, 'keyup', { code: 'PrintScreen', keyCode: 44 })
  capture.abort()
  expect(taken).toEqual([70])
  expect(macroStore.currentRecMacroArr).toEqual([down(70), delay(1), up(70)])
})

it('records the releases that are kept from the page while an accent waits for its letter', () => {
  const { macroStore } = stores
  const send = (type: string, code: string, key: string, isShifted: boolean) =>
    after(10, type, { code, key, getModifierState: (name: string) => isShifted && name === 'Shift' })
  macroStore.startHook()
  // Shift is held for the first letter, and let go unheard before the second.
  send('keydown', 'ShiftLeft', 'Shift', true)
  for (const isShifted of [true, false]) {
    send('keydown', 'Equal', 'Dead', true)
    send('keydown', 'KeyA', 'a', isShifted)
    send('keyup', 'KeyA', 'a', isShifted)
  }
  const [accent, letter] = [46, 4].map((usage) => [down(usage), up(usage)])
  expect(macroStore.currentRecMacroArr.filter(({ type }) => type !== 'delay')).toEqual(
    [down(225), accent, letter, accent, up(225), letter].flat(),
  )
})

it('records the release of a key that ends an accent, which is kept from the page unless the key is held', () => {
  const { macroStore } = stores
  const send = (type: string, code: string, key: string, repeat = false) =>
    after(10, type, { code, key, repeat, getModifierState: (name: string) => name === 'CapsLock' })
  macroStore.startHook()
  for (const [code, key] of [
    ['Backspace', 'Backspace'],
    ['Enter', 'Process'],
    ['NumpadEnter', 'Process'],
    ['CapsLock', 'CapsLock'],
  ] as const) {
    send('keydown', 'Equal', 'Dead')
    send('keydown', code, key)
  }
  send('keydown', 'Equal', 'Dead')
  send('keydown', 'Backspace', 'Backspace')
  for (let time = 0; time < 3; time++) send('keydown', 'Backspace', 'Backspace', true)
  send('keyup', 'Backspace', 'Backspace')
  send('keydown', 'KeyS', 's')
  send('keyup', 'KeyS', 's')
  const keys = [42, 40, 88, 57, 42].flatMap((usage) => [46, usage])
  const { currentRecMacroArr: events } = macroStore
  expect(events.filter(({ type }) => type !== 'delay')).toEqual(
    [...keys, 22].flatMap((usage) => [down(usage), up(usage)]),
  )
  expect(events.slice(-5)).toEqual([delay(40), up(42), delay(10), down(22), delay(10), up(22)].slice(-5))
})

it('stores what was recorded as a macro, in folders that can be renamed and deleted', async () => {
  const { macroStore, toastStore } = stores
  macroStore.setCurrentRecMacroArr([down(4)])
  await macroStore.uiSaveMacro()
  expect(toastStore.errMsg).toBe('宏按键未抬起')
  macroStore.addEvents([up(4)])
  await macroStore.uiSaveMacro()
  expect(macroStore.macroList.macros).toMatchObject([
    { name: '新的宏_1', value: { macro: [down(4), up(4), delay(10)] } },
  ])
  macroStore.addEvents([delay(5)])
  await macroStore.uiSaveMacro()
  expect(macroStore.currentRecMacroArr).toEqual([down(4), up(4), delay(15)])

  await macroStore.newFolder(macroStore.macroList)
  const [folder] = macroStore.macroList.folders
  if (folder) await macroStore.newFolder(folder)
  expect(macroStore.macroList.folders).toMatchObject([{ folders: [{ id: '/新建文件夹_1/新建文件夹_1/' }] }])
  const [nested] = macroStore.macroList.folders
  if (nested) await macroStore.renameFolder(nested, 'Games')
  expect(macroStore.macroList.folders).toMatchObject([{ id: '/Games/', folders: [{ id: '/Games/新建文件夹_1/' }] }])

  const [renamed] = macroStore.macroList.folders
  if (renamed) await macroStore.deleteFolder(renamed)
  expect(macroStore.macroList).toMatchObject({ macros: [{ name: '新的宏_1' }], folders: [] })
})

it('refuses a list that the device could not hold, and shows the one before', () => {
  const { macroStore, toastStore } = stores
  const short = [down(4), delay(500), up(4)]
  macroStore.setCurrentRecMacroArr(short)
  macroStore.setCurrentRecMacroArr(Array(50).fill(short).flat())
  expect(toastStore.errMsg).toBe('宏已录满')
  expect(macroStore).toMatchObject({ isFull: true, currentRecMacroArr: short })
  macroStore.startHook()
  expect(macroStore.recordingState).toBe('stop')
})

it('loses nothing of a stored macro that is too long for the device', async () => {
  const { macroStore } = stores
  await macroStore.newMacro(macroStore.macroList)
  const selected = macroStore.currentSelectMacro
  if (!selected) throw new Error('nothing selected')
  const long = Array(100)
    .fill([down(4), delay(500), up(4)])
    .flat()
  macroStore.setCurrentSelectMacro({ ...selected, value: { ...selected.value, macro: long } })
  await macroStore.uiSaveMacro()
  expect(macroStore.currentSelectMacro?.value.macro).toEqual([...long, delay(10)])
  await macroStore.deleteFolder(macroStore.macroList)
  expect(macroStore).toMatchObject({ isFull: false, currentRecMacroArr: [] })
})

it('finds the lowest free name', () => {
  expect(newDefaultName(['Macro_01', 'Macro_3', 'Macro_2a'], 'Macro_')).toBe('Macro_2')
})

it.each(['', 'a'.repeat(21), '   ', 'a/b', 'x*'])('refuses the name "%s"', (name) => {
  expect(stores.macroStore.checkName(name)).toBe(false)
})

it('a macro that is left or deleted while it is saved does not come back into the editor', async () => {
  const { macroStore } = stores
  await macroStore.newMacro(macroStore.macroList)
  const first = macroStore.currentSelectMacro
  await macroStore.newMacro(macroStore.macroList)
  macroStore.setCurrentRecMacroArr([down(4), up(4)])

  const saving = macroStore.uiSaveMacro()
  macroStore.setCurrentSelectMacro(first)
  // The user may come back to it at once.
  expect(macroStore.macroList.macros[1]?.value.macro).toHaveLength(3)
  await saving
  expect([macroStore.currentSelectMacro?.name, macroStore.currentRecMacroArr]).toEqual([first?.name, []])
  expect(macroStore.macroList.macros[1]?.value.macro).toEqual([down(4), up(4), delay(10)])

  await Promise.all([macroStore.uiSaveMacro(), macroStore.deleteFolder(macroStore.macroList)])
  expect([macroStore.currentSelectMacro, macroStore.macroList.macros]).toEqual([undefined, []])
})

it('a recording without a selected macro gets one of its own, whichever is selected while it is stored', async () => {
  const { macroStore } = stores
  await macroStore.newMacro(macroStore.macroList)
  const first = macroStore.currentSelectMacro
  macroStore.setCurrentSelectMacro()
  macroStore.setCurrentRecMacroArr([down(4), up(4)])
  const saving = macroStore.uiSaveMacro()
  await when(() => macroStore.currentSelectMacro !== undefined)
  macroStore.setCurrentSelectMacro(first)
  await saving
  expect(macroStore.macroList.macros.map(({ value }) => value.macro)).toEqual([[], [down(4), up(4), delay(10)]])
})
