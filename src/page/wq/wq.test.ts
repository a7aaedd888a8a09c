import { describe, expect, test } from 'vitest'
import { boxStyle } from './box.tsx'
import { pagesShown } from './lists.tsx'
import { checkedCoordinate } from './numberInput.tsx'

describe('a positioned box', () => {
  test.each([
    [{}, { position: 'absolute', left: 0, top: 0, width: '100%', height: '100%', zIndex: 1 }],
    [{ relative: false, zIndex: 0, form: '' } as const, { position: 'relative', zIndex: 0 }],
    [{ x: 5, w: 10, marginRight: 3, form: '背景页' } as const, { left: 5, width: 10, marginRight: 3, opacity: 0.85 }],
    [
      { zIndex: 2, wqStyle: { position: undefined, zIndex: 7 } },
      { position: undefined, zIndex: 7 },
    ],
  ])('%o', (props, style) => {
    expect(boxStyle(props)).toMatchObject(style)
  })
})

test.each([
  ['200', '127', '坐标值范围应在'],
  ['-200', '-127', '坐标值范围应在'],
  ['1a', '1', '请输入数字'],
  ['a', '', '请输入数字'],
  ['1 2', '12', '请输入数字'],
  ['-', '-', undefined],
  ['1.5', '1.5', undefined],
])('the coordinate "%s" becomes "%s"', (typed, text, error) => {
  expect(checkedCoordinate(typed)).toEqual(error ? { text, error } : { text })
})

test('a pager shows both ends and the pages around the current one', () => {
  expect(pagesShown(20, 9)).toEqual([0, 1, undefined, 7, 8, 9, 10, 11, undefined, 18, 19])
  expect(pagesShown(3, 0)).toEqual([0, 1, 2])
})
