import { declaredSize, isGif } from '../../contract/pictureSize.ts'

/** Pixels of a side: several times any keyboard's screen. */
const longestSide = 2048

const IMAGE = 0x2c
const EXTENSION = 0x21

/** The bytes of the colour table that a GIF's flags announce. */
const tableLength = (flags = 0): number => (flags & 0x80 ? 3 << ((flags & 7) + 1) : 0)

/** A frame may reach beyond the size that its file names, and a browser then makes room for it. */
function* frameEdges(file: Buffer): Generator<number> {
  let at = 13 + tableLength(file[10])
  while (at + 10 < file.length && (file[at] === IMAGE || file[at] === EXTENSION)) {
    if (file[at] === IMAGE) {
      yield* [1, 3].map((corner) => file.readUInt16LE(at + corner) + file.readUInt16LE(at + corner + 4))
      at += 11 + tableLength(file[at + 9])
    } else at += 2
    while (file[at]) at += file.readUInt8(at) + 1
    at += 1
  }
}

/** Whether a file is a PNG or GIF that can be shown. A few bytes can describe a picture that fills the memory. */
export function isShowable(file: Buffer): boolean {
  const size = declaredSize(file)
  const edges = size && [size.width, size.height, ...(isGif(file) ? frameEdges(file) : [])]
  return edges?.every((edge) => edge <= longestSide) ?? false
}
