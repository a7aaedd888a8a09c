import { readFileSync } from 'node:fs'
import { deflateRawSync } from 'node:zlib'
import versionRecord from '../../../APP_VERSION.json'
import { simulatedProgramStart } from '../../contract/simulation.ts'
import { zip } from './zip.ts'

/** Longer than the first 64 KiB, which most boot loaders don't take. */
const imageLength = 0x11000

/** A simulated controller reads its version from the first two bytes that it gets, wherever its line begins. */
function image(part: string): Uint8Array {
  const version = Number.parseInt(part.slice(part.indexOf('v') + 1), 16)
  return Uint8Array.from({ length: imageLength }, (_, at) => (at % 2 ? version >> 8 : version))
}

function imageName(part: string): string {
  if (part.includes('oled')) return 'firmwareOledFile.bin'
  return part.includes('mled') ? 'firmwareMledFile.bin' : 'firmwareFile.bin'
}

/** One image travels as bare DEFLATE, several as an archive. */
export async function firmwareFile(version: string): Promise<Uint8Array> {
  const parts = version.split('_')
  if (parts.length === 1) return deflateRawSync(image(version))
  return zip(Object.fromEntries(parts.map((part) => [imageName(part), image(part)])))
}

/** The same application under another version. */
export async function applicationFile(AppVersion: string): Promise<Uint8Array> {
  const record = JSON.stringify({ ...versionRecord, AppVersion }, null, 2)
  return zip({ 'dist.zip': await zip({ 'dist/APP_VERSION.json': record }) })
}

/** The same device service; one that does nothing where this one is no program of its own. */
export const deviceServiceFile = (program?: string): Uint8Array =>
  deflateRawSync(program ? readFileSync(program) : simulatedProgramStart)
