import { verify } from 'node:crypto'
import { basename, isAbsolute, join, normalize, sep } from 'node:path'
import { promisify } from 'node:util'
import { inflateRaw } from 'node:zlib'
import { type Unzipped, unzipSync } from 'fflate'
import * as z from 'zod'
import type { FirmwareSet, ServiceResult, UpgradeOperations } from '../../contract/cloud.ts'
import type { EventHub } from '../../contract/events.ts'
import { readAppConfig, readJson } from '../appConfig.ts'
import type { Places } from '../places.ts'
import { replaceFile } from '../replaceFile.ts'
import { codedResult, failed, succeeded } from './replies.ts'
import { postJson, request } from './request.ts'
import type { ServiceSettings } from './settings.ts'

const inflate = promisify(inflateRaw)

/** What a package or program may grow to when it is unpacked. */
const sizeLimit = 512 * 1024 * 1024

/** How a program file begins on each system; away from Windows it may also be a script. */
const programMarks: Partial<Record<NodeJS.Platform, string[]>> = {
  win32: ['4d5a'],
  darwin: ['cffaedfe', 'cafebabe', '2321'],
  linux: ['7f454c46', '2321'],
}
const isProgram = (bytes: Uint8Array): boolean => {
  const start = Buffer.from(bytes.subarray(0, 4)).toString('hex')
  return programMarks[process.platform]?.some((mark) => start.startsWith(mark)) ?? true
}

const refused = (errMsg: string): ServiceResult<never> => ({ errCode: 'refused', errMsg })

/** Asks for new versions and puts the files of the application and the device service in place. */
export class Upgrade implements UpgradeOperations {
  constructor(
    private readonly settings: ServiceSettings['upgrade'],
    private readonly company: string,
    private readonly places: Pick<Places, 'appFolder' | 'dataFolder'>,
    private readonly events: EventHub,
  ) {}

  readonly getAppVersion: UpgradeOperations['getAppVersion'] = () =>
    this.ask('/get_app_version', { company: this.company })

  readonly getFwVersion: UpgradeOperations['getFwVersion'] = (dev_id) => this.ask('/get_fw_version', { dev_id })

  readonly getVexVersion: UpgradeOperations['getVexVersion'] = () =>
    this.ask('/get_vex_version', { sys_type: process.platform === 'win32' ? 'win' : 'mac' })

  readonly downloadAppUpgradeFile: UpgradeOperations['downloadAppUpgradeFile'] = async (filePath) => {
    const answer = await this.downloadProgram(filePath)
    if (!answer.data) return answer
    try {
      const files = this.filesOf(answer.data)
      for (const [index, { path, bytes }] of files.entries()) {
        this.events.emit('upgradeProgress', index / files.length)
        await replaceFile(path, bytes)
      }
      this.events.emit('upgradeProgress', 1)
      return succeeded(undefined)
    } catch (error) {
      return refused(`The application package can't be installed: ${(error as Error).message}`)
    }
  }

  readonly downloadVexFile: UpgradeOperations['downloadVexFile'] = async ({
    vex_driver_version_str: version,
    file_path,
  }) => {
    // The version becomes part of a file name.
    if (!/^v\d+$/.test(version)) return refused(`"${version}" is no version of a device service.`)
    const answer = await this.downloadProgram(file_path)
    if (!answer.data) return answer
    const { appFolder } = this.places
    try {
      const program = await inflate(answer.data, { maxOutputLength: sizeLimit })
      if (!isProgram(program)) return refused('The downloaded device service is no program for this system.')
      await replaceFile(join(appFolder, process.platform === 'win32' ? 'vex_driver.exe' : 'vex_driver'), program, 0o755)
      // Last, because the next start takes the program that this version names.
      const record = join(appFolder, 'APP_VERSION.json')
      await replaceFile(record, JSON.stringify({ ...readJson<object>(record), SDKVersion: version }, null, 2))
      return succeeded(undefined)
    } catch (error) {
      return refused(`The device service can't be installed: ${(error as Error).message}`)
    }
  }

  readonly downloadOledUpgradeFile: UpgradeOperations['downloadOledUpgradeFile'] = async ({
    version_str,
    file_path,
  }) => {
    const { data } = await this.download(file_path)
    if (!data) return {}
    try {
      if (version_str.split('_').filter(Boolean).length < 2)
        return { fw: await inflate(data, { maxOutputLength: sizeLimit }) }
      const images = Object.entries(unzip(data)).reverse()
      const image = (name: string) => images.find(([entry]) => entry.includes(name))?.[1]
      return {
        fw: image('firmwareFile.bin'),
        fwOled: image('firmwareOledFile.bin'),
        fwMled: image('firmwareMledFile.bin'),
      } satisfies FirmwareSet
    } catch (error) {
      console.error('The firmware set is damaged:', (error as Error).message)
      return {}
    }
  }

  /**
   * Where each file of an application package goes. The company's files lie in the package itself, the application in
   * its entry "dist.zip", and libraries of that in a folder of the user's.
   */
  private filesOf(archive: Uint8Array): { path: string; bytes: Uint8Array }[] {
    const { appFolder, dataFolder } = this.places
    const { companyFolder } = readAppConfig(appFolder)
    const { 'dist.zip': application, ...companyFiles } = unzip(archive)
    const applicationFiles = Object.entries(application ? unzip(application) : {}).filter(
      ([name]) => !name.includes('_MACOSX/'),
    )
    return [
      ...Object.entries(companyFiles).map(([name, bytes]) => ({ path: inside(companyFolder, name), bytes })),
      ...applicationFiles.map(([name, bytes]) => ({
        path: name.includes('.dll')
          ? inside(join(dataFolder, 'dll'), basename(name))
          : inside(appFolder, name.replace(/^dist\//, '')),
        bytes,
      })),
    ]
  }

  private async ask<Data>(path: string, body: object): Promise<ServiceResult<Data>> {
    return codedResult(await postJson(this.settings.address && this.settings.address + path, body), z.custom<Data>())
  }

  private async download(path: string): Promise<ServiceResult<Uint8Array>> {
    const answer = await request(this.settings.files && `${this.settings.files}/${encodeURI(path)}`)
    const bytes = answer?.ok ? await answer.arrayBuffer().catch(() => undefined) : undefined
    return bytes ? succeeded(new Uint8Array(bytes)) : failed('noAnswer')
  }

  /** Downloads what will be run, and holds it against the maker's signature where the build names a key. */
  private async downloadProgram(path: string): Promise<ServiceResult<Uint8Array>> {
    const program = await this.download(path)
    if (!program.data || !this.settings.publicKey) return program
    const signature = await this.download(`${path}.sig`)
    if (signature.data && verify(null, program.data, this.settings.publicKey, signature.data)) return program
    return refused("The download doesn't carry the maker's signature and was not installed.")
  }
}

/** The files of an archive; folders of their own don't count. */
function unzip(archive: Uint8Array): Unzipped {
  let size = 0
  return unzipSync(archive, {
    filter({ name, originalSize }) {
      size += originalSize
      if (size > sizeLimit) throw new Error('it is too large')
      return !name.endsWith('/')
    },
  })
}

/** The path of an archive's entry, which must not lead out of its folder. */
function inside(folder: string, name: string): string {
  const path = join(folder, normalize(name))
  if (isAbsolute(name) || !path.startsWith(folder + sep) || name.includes('\0'))
    throw new Error(`it holds the file name "${name}"`)
  return path
}
