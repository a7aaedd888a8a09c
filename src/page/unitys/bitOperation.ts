/** Bit 0 is the lowest. */

export const setBitTo0 = (value: number, bit: number): number => value & ~(1 << bit)

export const getBit = (value: number, bit: number): 0 | 1 => ((value >> bit) & 1 ? 1 : 0)

/** The bits of a byte that are 0, in rising order. */
export const getUint8Bit0Index = (byte: number): number[] =>
  [0, 1, 2, 3, 4, 5, 6, 7].filter((bit) => !getBit(byte, bit))
