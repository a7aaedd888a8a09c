import { beforeAll, describe, expect, test } from 'vitest'
import type { StartInfo } from '../../../../contract/desktop.ts'
import { type ConfigValue, type MacroRecord, MouseKey } from '../../../../contract/profile.ts'
import { connectDesktop } from '../../../desktop.ts'
import '../../../store/store.ts'
import { type Combination, combinationOf, combine, configToName, defaultValue, getPageIndex } from './assignment.ts'

const onPlatform = (platform: StartInfo['platform']) =>
  connectDesktop({ desktop: {}, on: () => () => {}, start: { platform } } as never)
beforeAll(() => onPlatform('linux'))

const A = 4
const B = 5
const CTRL = 224
const SHIFT = 225
const FN = 0x0a010000
const HOME_ON_KEYPAD = { original: 95, index: 1 }

const chosen = (hid: number, specialKey1 = 'none', specialKey2 = 'none') =>
  ({ hid, specialKey1, specialKey2 }) as Combination
const combo = (skey: string, key: number, key2 = 0) => ({ type: 'combo', skey, key, key2 })

describe('a chosen combination', () => {
  test.each([
    ['a plain key', A, chosen(B), combo('none', B)],
    ['a modifier alone', A, chosen(0, 'ctrl'), combo('ctrl', 0)],
    ['two modifiers', A, chosen(0, 'ctrl', 'alt'), combo('ctrl', 226)],
    ['two modifiers and a key', A, chosen(B, 'ctrl', 'alt'), combo('ctrl', 226, B)],
    ['the second modifier box alone', A, chosen(B, 'none', 'shift'), combo('shift', B)],
    ['Fn drops its modifier', A, chosen(FN, 'ctrl'), combo('none', FN)],
    ['the key itself', A, chosen(A), combo('none', A)],
    ['the modifier that the key is', CTRL, chosen(0, 'ctrl'), combo('none', CTRL)],
    ['a mouse button has no label to compare', -1000, chosen(B, 'ctrl'), combo('ctrl', B)],
  ])('%s', (_, original, choice, item) => {
    expect(combine(choice, { original })).toEqual({ original, ...item })
  })

  test('whose key repeats its only modifier is refused', () => {
    expect(combine(chosen(SHIFT, 'shift'), { original: A })).toBeUndefined()
    expect(combine(chosen(CTRL, 'none', 'ctrl'), { original: A })).toBeUndefined()
  })

  test('of a modifier and a key in the place of two keys keeps both', () => {
    expect(combinationOf({ original: A, ...combo('none', CTRL, B) } as ConfigValue)).toEqual(chosen(B, 'none', 'ctrl'))
  })

  test.each([chosen(B, 'ctrl', 'alt'), chosen(0, 'ctrl', 'alt'), chosen(0, 'ctrl'), chosen(B, 'win'), chosen(CTRL)])(
    '%o keeps the occurrence of its key, and is read back as it was chosen',
    (choice) => {
      const item = combine(choice, HOME_ON_KEYPAD)
      expect(item).toMatchObject(HOME_ON_KEYPAD)
      expect(combinationOf(item)).toEqual(choice)
    },
  )
})

test('an assignment is named by what it does', () => {
  const on = (item: object) => ({ original: A, ...item }) as ConfigValue
  expect(configToName(on(combo('ctrl', A)), false)).toBe('Ctrl + A')
  expect(configToName(on(combo('none', CTRL)), false)).toBe('Ctrl')
  expect(configToName(on(combo('ctrl', 226, A)), false)).toBe('Ctrl + Alt + A')
  expect(configToName(on(combo('none', 42)), false)).toBe('Backspace')
  expect(configToName(on({ type: 'forbidden' }), false)).toBe('禁用按键')
  expect(configToName(on({ type: 'forbidden' }), true)).toBe('未设置功能')
  expect(configToName(on({ type: 'ConfigChangeToMouseBtn', key: 0 }), false)).toBe('')
  const buttons = [MouseKey.Back, MouseKey.Forward, MouseKey.Dpi, MouseKey.Key_2]
  const names = buttons.map((key) => configToName(on({ type: 'ConfigChangeToMouseBtn', key }), false))
  expect(names).toEqual(['鼠标后退', '鼠标前进', 'DPI', 'Key_2'])
})

test('the dialog opens on the tab of the assignment, where the platform has it', () => {
  const macro = { original: A, type: 'ConfigMacro' } as MacroRecord['value']
  const shot: ConfigValue = { original: -996, type: 'ConfigFunction', key: 'adjust_shot' }
  const volume: ConfigValue = { original: A, type: 'ConfigFunction', key: '音量大' }
  expect([undefined, defaultValue({ original: A }), macro, volume, shot].map(getPageIndex)).toEqual([0, 0, 1, 2, 4])
  onPlatform('darwin')
  expect([macro, volume].map(getPageIndex)).toEqual([1, 0])
  onPlatform('linux')
})
