import type { KeyAddress, UserPicItem } from '../../../../../contract/profile.ts'
import { getBit, setBitTo0 } from '../../../../utils/bitOperation.ts'
import { numToRgb, rgbToNum } from '../../../../utils/rgbNum.ts'
import { positionOf } from './keyMatrix.ts'

/** How a picture holds the colours of the key positions. */
export interface PictureFormat {
  /** A byte of dark keys. */
  blank: number
  /** The key positions in so many bytes. */
  positions(length: number): number
  paint(picture: Uint8Array, position: number, rgb: number): void
  colourAt(picture: Uint8Array, position: number): number
}

/** The colour that stands for a lit key of a single-colour board. */
export const LIT = 0xc8c8c8

/** Only says which keys are lit: a clear bit is a lit key. */
export const onOffPicture: PictureFormat = {
  blank: 0xff,
  positions: (length) => 8 * length,
  paint(picture, position, rgb) {
    if (rgb) picture[position >> 3] = setBitTo0(picture[position >> 3] ?? 0, position & 7)
  },
  colourAt: (picture, position) => (getBit(picture[position >> 3] ?? 0, position & 7) ? 0 : LIT),
}

export const colourPicture: PictureFormat = {
  blank: 0,
  positions: (length) => Math.floor(length / 3),
  paint(picture, position, rgb) {
    const { r, g, b } = numToRgb(rgb)
    picture.set([r, g, b], 3 * position)
  },
  colourAt: (picture, position) =>
    rgbToNum(picture[3 * position] ?? 0, picture[3 * position + 1] ?? 0, picture[3 * position + 2] ?? 0),
}

export function encodePicture(
  format: PictureFormat,
  keys: readonly KeyAddress[],
  items: UserPicItem[],
  length: number,
): Uint8Array {
  const picture = new Uint8Array(length).fill(format.blank)
  for (const { hid, index, rgb } of items) {
    const position = positionOf(keys, { original: hid, index })
    if (position !== undefined && position < format.positions(length)) format.paint(picture, position, rgb)
  }
  return picture
}

/** Every key that the picture has room for; a dark one has the colour 0. */
export const decodePicture = (format: PictureFormat, keys: readonly KeyAddress[], picture: Uint8Array): UserPicItem[] =>
  keys
    .slice(0, format.positions(picture.length))
    .flatMap(({ original: hid, index }, position) =>
      hid ? { hid, rgb: format.colourAt(picture, position), index } : [],
    )
