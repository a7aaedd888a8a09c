/** A 16-bit value, low byte first. */
export const word = (report: ArrayLike<number>, at: number): number => (report[at] ?? 0) | ((report[at + 1] ?? 0) << 8)

export const wordBytes = (value: number): [number, number] => [value & 0xff, (value >> 8) & 0xff]

/** A 32-bit value, low byte first. */
export const longBytes = (value: number): number[] => [...wordBytes(value), ...wordBytes(value >>> 16)]
