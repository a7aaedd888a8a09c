export const REPORT_LENGTH = 64

export type Report = ArrayLike<number>

/** Bytes, filled up with zeros to the length of a report. */
export function fullReport(bytes: Report): Uint8Array {
  const report = new Uint8Array(Math.max(REPORT_LENGTH, bytes.length))
  report.set(bytes)
  return report
}

/** Data that comes in a short report is cut off, and no reply. */
export const isWhole = (reply: Uint8Array | undefined): reply is Uint8Array => (reply?.length ?? 0) >= REPORT_LENGTH
