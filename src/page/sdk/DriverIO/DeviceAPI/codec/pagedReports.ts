import type { CheckSumType } from '../../../../../contract/driver.ts'
import { fullReport, HEADER_LENGTH, REPORT_LENGTH, type Report } from '../../usb/report.ts'
import { wordBytes } from './bytes.ts'
import { readId } from './numbering.ts'

/** What sets the page transfers of the device lines apart. */
export interface PageTraits {
  /** What the header gives as the length, where it isn't the usual one. */
  length?: number
  /** Byte 7 of each page checks its header; such pages need no check by the device service. */
  checkByte?: boolean
  check?: CheckSumType
  /** Milliseconds before each page. */
  delay?: number
  /** Milliseconds that the firmware needs after the last page. */
  pause?: number
  /** Each page is announced by its header alone. */
  announced?: boolean
}

/** A transfer that is longer than one report, cut into pages of an 8-byte header and 56 bytes of data. */
export interface PageTransfer extends PageTraits {
  command: number
  length: number
  pages: number
}

export interface PageRequest {
  command: number
  pages: number
  check?: CheckSumType
}

const PAGE_DATA = REPORT_LENGTH - HEADER_LENGTH

/** Data as the pages of a transfer carry it. */
export const pagesOf = (bytes: ArrayLike<number>): Uint8Array[] => {
  const data = Uint8Array.from(bytes)
  return Array.from({ length: Math.ceil(data.length / PAGE_DATA) }, (_, page) =>
    data.subarray(PAGE_DATA * page, PAGE_DATA * (page + 1)),
  )
}

const SHORTEST_MATRIX = 512

/** The pages of a key matrix. Its last bytes, which stand for no key, are not sent. */
export const matrixPages = (command: number, matrix: ArrayLike<number>): PageTransfer => ({
  command,
  length: 504,
  pages: Math.floor(Math.max(matrix.length, SHORTEST_MATRIX) / PAGE_DATA),
})

export const matrixRequest = (
  writeCommand: number,
  defaults: ArrayLike<number>,
  check?: CheckSumType,
): PageRequest => ({
  command: readId(writeCommand),
  pages: Math.max(defaults.length, SHORTEST_MATRIX) / REPORT_LENGTH,
  check,
})

/** The check byte of a report's first seven bytes. */
export const pageChecksum = (report: Report): number => {
  let sum = 0
  for (let i = 0; i < HEADER_LENGTH - 1; i++) sum += report[i] ?? 0
  return 0xff - (sum & 0xff)
}

/** A report whose header is checked by its eighth byte. */
export function withCheckByte(bytes: Report): Uint8Array {
  const report = fullReport(bytes)
  report[HEADER_LENGTH - 1] = pageChecksum(report)
  return report
}

export function reportPage(transfer: PageTransfer, argument: number, page: number, data: Uint8Array): Uint8Array {
  const { command, length } = transfer
  const header = [command, argument, ...wordBytes(length), page]
  const report = transfer.checkByte ? withCheckByte(header) : fullReport(header)
  report.set(data.subarray(PAGE_DATA * page, PAGE_DATA * (page + 1)), HEADER_LENGTH)
  return report
}
