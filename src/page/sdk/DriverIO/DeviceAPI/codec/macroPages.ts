import { behindHeader, fullReport } from '../../usb/report.ts'
import { pagesOf } from './pagedReports.ts'
import { MACRO_SIMPLE } from './qv500Numbering.ts'

/** A macro slot as the QV500 line takes it: only the pages that hold something, the last of them marked. */
export function macroPages(buffer: Uint8Array, slot: number): Uint8Array[] {
  const all = pagesOf(buffer)
  // The first page empties the slot, so it goes out even when it holds nothing.
  const pages = all.slice(
    0,
    1 +
      Math.max(
        0,
        all.findLastIndex((data) => data.some(Boolean)),
      ),
  )
  return pages.map((data, page) => {
    const isLast = page === pages.length - 1
    return fullReport(behindHeader([MACRO_SIMPLE, slot, page, 56, isLast ? 1 : 0], data))
  })
}
