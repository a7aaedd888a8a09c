import { expect, test } from 'vitest'
import { matrixPages, pageChecksum, reportPage } from './pagedReports.ts'

const matrix = Uint8Array.from({ length: 512 }, (_, i) => i & 0xff)

test.each([
  [{ ...matrixPages(9, matrix), checkByte: true }, 1, 0, [9, 1, 0xf8, 1, 0, 0, 0, 0xfc]],
  [{ ...matrixPages(9, matrix), checkByte: true }, 1, 1, [9, 1, 0xf8, 1, 1, 0, 0, 0xfb]],
  [{ ...matrixPages(0x10, matrix), checkByte: true }, 0, 0, [0x10, 0, 0xf8, 1, 0, 0, 0, 0xf6]],
  [{ ...matrixPages(9, matrix), length: 448 }, 2, 8, [9, 2, 0xc0, 1, 8, 0, 0, 0]],
])('%o: layer %i, page %i', (transfer, layer, page, header) => {
  const report = reportPage(transfer, layer, page, matrix)
  expect([...report.subarray(0, 8)]).toEqual(header)
  expect(report.subarray(8)).toEqual(matrix.subarray(56 * page, 56 * page + 56))
})

test('a matrix takes 9 pages, a wide one 11, and the last page of a macro is filled up', () => {
  expect([448, 512, 640].map((length) => matrixPages(9, new Uint8Array(length)).pages)).toEqual([9, 9, 11])
  const last = reportPage({ command: 11, length: 256, pages: 5 }, 0, 4, matrix.subarray(0, 256))
  expect([...last.subarray(8)]).toEqual([...matrix.subarray(224, 256), ...new Array(24).fill(0)])
})

test('the check byte is what the first seven bytes lack of 255', () => {
  expect(pageChecksum([0xff])).toBe(0)
  expect(pageChecksum([0xff, 1, 0, 0, 0, 0, 0, 77])).toBe(0xff)
})
