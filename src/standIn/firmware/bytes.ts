/** Numbers travel low byte first. */
export const uint16 = (report: Uint8Array, at: number): number => (report[at] ?? 0) | ((report[at + 1] ?? 0) << 8)
export const uint24 = (report: Uint8Array, at: number): number => uint16(report, at) + (report[at + 2] ?? 0) * 0x10000
export const uint32 = (report: Uint8Array, at: number): number => uint16(report, at) + uint16(report, at + 2) * 0x10000

export const sum = (bytes: Uint8Array): number => bytes.reduce((total, byte) => total + byte, 0)

/** 0xFF minus the low byte of the sum of everything before `position`. */
export const checkValue = (report: Uint8Array, position: number): number =>
  0xff - (sum(report.subarray(0, position)) & 0xff)
