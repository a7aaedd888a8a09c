export interface Size {
  width: number
  height: number
}

const beginsWith = (file: Uint8Array, mark: string): boolean =>
  [...mark].every((letter, at) => file[at] === letter.charCodeAt(0))

export const isGif = (file: Uint8Array): boolean => beginsWith(file, 'GIF')

/** The size that a PNG or GIF file claims in its header; nothing for any other file. Nothing is decoded. */
export function declaredSize(file: Uint8Array): Size | undefined {
  const header = new DataView(file.buffer, file.byteOffset, file.length)
  if (isGif(file) && file.length >= 10) return { width: header.getUint16(6, true), height: header.getUint16(8, true) }
  if (beginsWith(file, '\x89PNG') && file.length >= 24) {
    return { width: header.getUint32(16), height: header.getUint32(20) }
  }
  return undefined
}
