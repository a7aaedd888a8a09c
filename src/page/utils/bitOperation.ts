/** Bit 0 is the lowest. */

export const setBitTo0 = (value: number, bit: number): number => value & ~(1 << bit)

export const getBit = (value: number, bit: number): 0 | 1 => ((value >> bit) & 1 ? 1 : 0)
