import { basename, join } from 'node:path'
import type { FirmwareSet } from '../../contract/cloud.ts'
import { simulatedProgramStart } from '../../contract/simulation.ts'
import { type CompanyConfig, companyConfigPath, readAppConfig, readJson } from '../appConfig.ts'
import type { Places } from '../places.ts'
import type { NewFile } from '../replaceFiles.ts'
import { simulatesDevices } from '../simulatesDevices.ts'
import { inflate, unzip } from './unpack.ts'

export type Folders = Pick<Places, 'appFolder' | 'dataFolder'>

/** It is always replaced last: as long as it names the old version, the new one stays on offer. */
const versionRecord = (appFolder: string) => join(appFolder, 'APP_VERSION.json')

/** The company's file as the package brings it, with the language that the user has chosen by hand. */
function keepLanguage(path: string, content: Uint8Array): string | Uint8Array {
  const { blockCloud, click } = readJson<CompanyConfig>(path)
  const config: CompanyConfig | undefined = click && JSON.parse(new TextDecoder().decode(content))
  return config && !config.singleLanguage ? JSON.stringify({ ...config, blockCloud, click }, null, 4) : content
}

/**
 * Where each file of an application package goes. The company's files lie in the package itself, the application in its
 * entry "dist.zip", and libraries of that in a folder of the user's.
 */
export async function applicationFiles(archive: Uint8Array, { appFolder, dataFolder }: Folders): Promise<NewFile[]> {
  const { companyFolder } = readAppConfig(appFolder)
  const configPath = companyConfigPath(appFolder)
  const placeOf = (name: string) =>
    name.includes('.dll') ? join(dataFolder, 'dll', basename(name)) : join(appFolder, name.replace(/^dist\//, ''))
  const files: NewFile[] = []
  const add = (path: string, content: Uint8Array) =>
    files.push({ path, content: path === configPath ? keepLanguage(path, content) : content })
  for (const [name, content] of await unzip(archive)) {
    if (name !== 'dist.zip') add(join(companyFolder, name), content)
    else for (const [name, inner] of await unzip(content)) if (!name.includes('_MACOSX/')) add(placeOf(name), inner)
  }
  if (files.length === 0) throw new Error('It holds no file.')
  const isRecord = ({ path }: NewFile) => Number(path === versionRecord(appFolder))
  return files.toSorted((a, b) => isRecord(a) - isRecord(b))
}

/** How a program file begins on each system; away from Windows it may also be a script. */
const programStarts: Partial<Record<NodeJS.Platform, string[]>> = {
  win32: ['MZ'],
  darwin: ['\xcf\xfa\xed\xfe', '\xca\xfe\xba\xbe', '#!'],
  linux: ['\x7fELF', '#!'],
}

export function deviceServiceFiles(packed: Uint8Array, SDKVersion: string, { appFolder }: Folders): NewFile[] {
  const program = inflate(packed)
  const startsWith = (start: string) => Buffer.from(start, 'latin1').equals(program.subarray(0, start.length))
  const isSimulated = startsWith(simulatedProgramStart)
  if (isSimulated && !simulatesDevices(appFolder)) throw new Error('It would take the place of the native service.')
  if (!isSimulated && programStarts[process.platform]?.some(startsWith) === false)
    throw new Error('It is no program for this system.')
  const name = process.platform === 'win32' && !isSimulated ? 'vex_driver.exe' : 'vex_driver'
  const record = versionRecord(appFolder)
  return [
    { path: join(appFolder, name), content: program, mode: 0o755 },
    { path: record, content: JSON.stringify({ ...readJson<object>(record), SDKVersion }, null, 2) },
  ]
}

/** A version of one part comes as one image, any other as an archive. */
export async function firmwareImages(packed: Uint8Array, version: string): Promise<FirmwareSet> {
  if (version.split('_').filter(Boolean).length < 2) return { fw: inflate(packed) }
  // An archive that was made on macOS holds a few bytes about each file under a name that contains the file's.
  const entries = [...(await unzip(packed))].filter(([name]) => !name.includes('_MACOSX/'))
  const image = (wanted: string) => entries.findLast(([name]) => name.includes(wanted))?.[1]
  return { fw: image('firmwareFile.bin'), fwOled: image('firmwareOledFile.bin'), fwMled: image('firmwareMledFile.bin') }
}
