import { afterEach, describe, expect, test } from 'vitest'
import { arrTo16, numToByte4 } from '../../catalogue/keyValue.ts'
import type { StartInfo } from '../../contract/desktop.ts'
import { connectDesktop } from '../desktop.ts'
import { setCurrentLanguage } from './string/language.ts'
import {
  getKeyboardList,
  HidMapping,
  jisKeyCodeTable,
  keyCodeTable,
  macChange,
  specialFunctionMap,
  specialFunctionName,
} from './映射.ts'

afterEach(() => setCurrentLanguage('中文简体'))

describe('key values', () => {
  test.each([
    [[10, 1, 0, 0], 167837696],
    [[3, 0, 226, 0], 50389504],
    [[128, 0, 0, 0], 2 ** 31],
    [[255, 255, 255, 255], 2 ** 32 - 1],
  ])('%j is %i', (bytes, value) => {
    expect(arrTo16(bytes)).toBe(value)
    expect(numToByte4(value)).toEqual(bytes)
  })

  test('anything but four bytes is none', () => {
    expect([[], [1, 2, 3], [1, 2, 3, 4, 5]].map(arrTo16)).toEqual([0, 0, 0])
    expect(numToByte4(2 ** 32)).toEqual([0, 0, 0, 0])
    expect(numToByte4(-1)).toEqual([255, 255, 255, 255])
  })
})

test('the tables are complete', () => {
  expect([keyCodeTable.length, jisKeyCodeTable.length, Object.keys(specialFunctionMap).length]).toEqual([130, 16, 39])
})

test('a function is read back under the first name of its bytes', () => {
  expect(specialFunctionName(arrTo16([10, 13, 0, 0]))).toBe('fn锁屏')
  expect(specialFunctionName(0)).toBeUndefined()
})

test.each([
  ['英语', { shift: 225, right: 79, backslash: 49, name53: '`', offered: 112 }],
  ['日语', { shift: 225, right: 79, backslash: 137, name53: '半角/全角', offered: 118 }],
] as const)('keys in %s', (language, expected) => {
  setCurrentLanguage(language)
  const { keyCodeMapHIDCode, hidCodeMapKeyName } = HidMapping
  expect({
    shift: keyCodeMapHIDCode(16),
    right: keyCodeMapHIDCode(39),
    backslash: keyCodeMapHIDCode(220),
    name53: hidCodeMapKeyName(53),
    offered: getKeyboardList().length,
  }).toEqual(expected)
  expect([hidCodeMapKeyName(0x0a010000), hidCodeMapKeyName(9999)]).toEqual(['fn', undefined])
  expect([keyCodeMapHIDCode(undefined), keyCodeMapHIDCode(0), keyCodeMapHIDCode(9999)]).toEqual([
    undefined,
    undefined,
    undefined,
  ])
})

test.each([
  ['darwin', 'Control + Option + Command'],
  ['win32', 'Ctrl + Alt + Win'],
] as const)('labels on %s', (platform, label) => {
  connectDesktop({ start: { platform } as StartInfo, desktop: {} as never, on: () => () => {} })
  expect(macChange('Ctrl + Alt + Win')).toBe(label)
})
