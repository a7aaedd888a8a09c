import type { Size } from './pictureSize.ts'

const EXTENSION = 0x21
const GRAPHIC_CONTROL = 0xf9
const IMAGE = 0x2c

/** What a GIF says of itself. Its size holds every frame, also one that stands out of the declared picture. */
export interface GifOutline extends Size {
  /** Of each frame, in milliseconds; 0 where none is named. */
  delays: number[]
}

const colourTable = (flags: number): number => (flags & 0x80 ? 6 << (flags & 7) : 0)

/**
 * Walks the blocks of a GIF without decoding one. Nothing for a file without a frame or that breaks off, of
 * which a browser would show as much as there is.
 */
export function gifOutline(file: Uint8Array): GifOutline | undefined {
  const byte = (at: number) => file[at] ?? 0
  const word = (at: number) => byte(at) | (byte(at + 1) << 8)
  const outline: GifOutline = { width: word(6), height: word(8), delays: [] }
  /** Of the frame that is announced and has not come yet. */
  let delay: number | undefined
  let at = 13 + colourTable(byte(10))
  while (byte(at) === EXTENSION || byte(at) === IMAGE) {
    if (byte(at) === EXTENSION) {
      if (byte(at + 1) === GRAPHIC_CONTROL) delay = 10 * word(at + 4)
      at += 2
    } else {
      outline.width = Math.max(outline.width, word(at + 1) + word(at + 5))
      outline.height = Math.max(outline.height, word(at + 3) + word(at + 7))
      outline.delays.push(delay ?? 0)
      delay = undefined
      at += 11 + colourTable(byte(at + 9))
    }
    // Pieces of data follow, each behind its length, up to an empty one.
    while (byte(at)) at += byte(at) + 1
    at += 1
  }
  const isCut = at > file.length || (at === file.length && delay !== undefined)
  return !isCut && outline.delays.length > 0 ? outline : undefined
}
