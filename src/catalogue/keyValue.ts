/**
 * A key value (`hidCode`): 0 to 255 is a plain keyboard usage; a larger one is the four bytes of a key-matrix entry,
 * read high byte first.
 */
export type HidCode = number

/** The four bytes of one position of a key matrix. */
export type KeyMatrixEntry = readonly [number, number, number, number]

/** Four bytes, high byte first, as one number. A list of another length is no key value: 0. */
export const arrTo16 = (bytes: ArrayLike<number>): HidCode =>
  bytes.length === 4
    ? (((bytes[0] ?? 0) << 24) | ((bytes[1] ?? 0) << 16) | ((bytes[2] ?? 0) << 8) | (bytes[3] ?? 0)) >>> 0
    : 0

/** The reverse. A number of more than four bytes is no key value: zeros. */
export const numToByte4 = (value: HidCode): KeyMatrixEntry =>
  value > 0xffffffff ? [0, 0, 0, 0] : [(value >>> 24) & 0xff, (value >>> 16) & 0xff, (value >>> 8) & 0xff, value & 0xff]

/** The matrix entry that gives a key value: a plain usage stands in the third byte. */
export const matrixEntry = (value: HidCode): KeyMatrixEntry => (value > 0xff ? numToByte4(value) : [0, 0, value, 0])

/** The key value of a matrix entry. */
export const entryValue = (entry: ArrayLike<number>): HidCode =>
  entry[0] || entry[1] || entry[3] ? arrTo16(entry) : (entry[2] ?? 0)
