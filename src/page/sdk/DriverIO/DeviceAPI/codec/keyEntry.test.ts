import { expect, test } from 'vitest'
import type { KeyMatrixEntry } from '../../../../../catalogue/keyValue.ts'
import { MouseKey } from '../../../../../contract/profile.ts'
import { decodeEntry, encodeEntry, type KeyAction } from './keyEntry.ts'

const FN = 0x0a010000

test.each<[KeyAction, KeyMatrixEntry]>([
  [{ type: 'forbidden' }, [0, 0, 0, 0]],
  [{ type: 'combo', skey: 'ctrl', key: 6, key2: 25 }, [0, 0xe0, 6, 25]],
  [{ type: 'combo', skey: 'none', key: FN, key2: 0 }, [10, 1, 0, 0]],
  [{ type: 'combo', skey: 'none', key: 0x0b000000, key2: 0 }, [11, 0, 0, 0]],
  [{ type: 'ConfigChangeToMouseBtn', key: MouseKey.Forward }, [1, 0, 0xf3, 0]],
  [{ type: 'ConfigChangeToMouseBtn', key: MouseKey.SCROLLDOWN }, [1, 0, 0xf5, 0xff]],
  [{ type: 'ConfigFunction', key: '音量减' }, [3, 0, 0xea, 0]],
  [{ type: 'ConfigFunction', key: 'r_FN' }, [10, 1, 1, 0]],
  [{ type: 'ConfigUnknown', value: [0, 0, 1, 0] }, [0, 0, 1, 0]],
  [{ type: 'ConfigUnknown', value: [13, 1, 0, 0] }, [13, 1, 0, 0]],
  [{ type: 'ConfigUnknown', value: [5, 0, 0, 0] }, [5, 0, 0, 0]],
  [{ type: 'ConfigUnknown', value: [0, 0xe4, 6, 0] }, [0, 0xe4, 6, 0]],
  [{ type: 'ConfigUnknown', value: [1, 0, 0xf6, 9] }, [1, 0, 0xf6, 9]],
  [{ type: 'ConfigMacro', macro: [], macroType: 'touch_repeat', repeatCount: 0, macroIndex: 5 }, [9, 2, 5, 0]],
])('%o is %o', (action, entry) => {
  expect(encodeEntry(action)).toEqual(entry)
  expect(decodeEntry(entry)).toEqual(action)
})

test.each<[KeyAction, KeyMatrixEntry]>([
  [{ type: 'combo', key: 4 }, [0, 0, 4, 0]],
  [{ type: 'ConfigChangeToMouseBtn', key: MouseKey.Dpi }, [0, 0, 0, 0]],
  [{ type: 'ConfigFunction', key: '狙击键' }, [0, 0, 0, 0]],
  [{ type: 'ConfigFunction', key: 'constructor' }, [0, 0, 0, 0]],
])('%o is written as %o', (action, entry) => {
  expect(encodeEntry(action)).toEqual(entry)
})

test('the first of two names is read', () => {
  expect(decodeEntry([10, 13, 0, 0])).toEqual({ type: 'ConfigFunction', key: 'fn锁屏' })
})
