import { fullReport } from '../../usb/report.ts'
import { pagesOf } from './pagedReports.ts'
import { MACRO_SIMPLE } from './qv500Numbering.ts'

/** A macro slot as the QV500 line takes it: only the pages that hold something, the last of them marked. */
export function macroPages(buffer: Uint8Array, slot: number): Uint8Array[] {
  const pages = pagesOf(buffer).filter((data) => data.some(Boolean))
  return pages.map((data, page) => {
    const isLast = page === pages.length - 1
    return fullReport([MACRO_SIMPLE, slot, page, 56, isLast ? 1 : 0, 0, 0, 0, ...data])
  })
}
