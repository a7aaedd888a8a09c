import { inflateRawSync, type Zlib } from 'node:zlib'
import { Uint8ArrayReader, ZipReader } from '@zip.js/zip.js/lib/zip-core-custom.js'

/** What a download may be, and may grow to when it is unpacked. */
export const sizeLimit = 512 * 1024 * 1024

/** Windows' own packer writes backslashes, others "./" before each name. */
const plainName = (name: string): string => name.replaceAll('\\', '/').replace(/^(\.\/+)+/, '')

/** The files of a ZIP archive by their names. Throws unless each has the name, length and CRC that the archive states. */
export async function unzip(archive: Uint8Array): Promise<Map<string, Uint8Array>> {
  const reader = new ZipReader(new Uint8ArrayReader(archive), {
    checkCrc32: true,
    strictness: 'strict',
    // Refuses names that lead out of a folder, and lets "./name" pass.
    filenameValidation: 'balanced',
    useWebWorkers: false,
  })
  const entries = await reader.getEntries()
  if (entries.reduce((size, entry) => size + entry.uncompressedSize, 0) > sizeLimit) throw new Error('It is too large.')
  const files = new Map<string, Uint8Array>()
  for (const entry of entries) {
    const name = plainName(entry.filename)
    if (!entry.directory && !name.endsWith('/')) files.set(name, new Uint8Array(await entry.arrayBuffer()))
    else if (entry.uncompressedSize > 0) throw new Error(`The folder ${entry.filename} has content of its own.`)
  }
  return files
}

/** Bare DEFLATE has no CRC: all that shows is whether it ends where the download does. */
export function inflate(packed: Uint8Array): Uint8Array {
  const withInfo: unknown = inflateRawSync(packed, { info: true, maxOutputLength: sizeLimit })
  const { buffer, engine } = withInfo as { buffer: Buffer; engine: Zlib }
  if (engine.bytesWritten !== packed.length) throw new Error('It ends too early.')
  return buffer
}
