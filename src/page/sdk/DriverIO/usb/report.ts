export const REPORT_LENGTH = 64
export const HEADER_LENGTH = 8

export type Report = ArrayLike<number>

/** Bytes, filled up with zeros to the length of a report. */
export function fullReport(bytes: Report): Uint8Array {
  const report = new Uint8Array(Math.max(REPORT_LENGTH, bytes.length))
  report.set(bytes)
  return report
}

/** Longer data stands behind a header that is filled up with zeros to eight bytes. */
export const behindHeader = (header: number[], data: Report = []): number[] => [
  ...header,
  ...new Array(HEADER_LENGTH - header.length).fill(0),
  ...Array.from(data),
]

/** Data that comes in a short report is cut off, and no reply. */
export const isWhole = (reply: Uint8Array | undefined): reply is Uint8Array => (reply?.length ?? 0) >= REPORT_LENGTH
