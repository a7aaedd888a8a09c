import { Uint8ArrayReader, Uint8ArrayWriter, ZipWriter } from '@zip.js/zip.js/lib/zip-core-custom.js'

/** An archive of these files, which are not compressed. */
export async function zip(files: Record<string, string | Uint8Array>): Promise<Uint8Array> {
  const writer = new ZipWriter(new Uint8ArrayWriter(), { level: 0, useWebWorkers: false })
  for (const [name, file] of Object.entries(files)) await writer.add(name, new Uint8ArrayReader(Buffer.from(file)))
  return writer.close()
}
