import { verify } from 'node:crypto'
import type { ZodType } from 'zod'
import type { ServiceResult, UpgradeOperations } from '../../contract/cloud.ts'
import type { EventHub } from '../../contract/events.ts'
import { appVersionReply, fwVersionReply, vexVersionReply } from '../../contract/schemas/upgrade.ts'
import { readAppConfig } from '../appConfig.ts'
import { type NewFile, replaceFiles } from '../replaceFiles.ts'
import { within } from '../within.ts'
import { download } from './download.ts'
import { checked, codedResult, failed, succeeded } from './replies.ts'
import { postJson } from './request.ts'
import type { ServiceSettings } from './settings.ts'
import { sizeLimit } from './unpack.ts'
import { applicationFiles, deviceServiceFiles, type Folders, firmwareImages } from './upgradeFiles.ts'

const signatureLength = 64
/** A page that hangs never says that its flash is over. */
const flashLimit = 5 * 60_000

/** Asks for new versions and puts the files of the application and the device service in place. */
export class Upgrade implements UpgradeOperations {
  /** What an end of the application must not break off. */
  private installing: Promise<unknown> = Promise.resolve()
  private flashing = Promise.resolve()
  private endFlashing = () => {}
  private isEnding = false

  constructor(
    private readonly settings: ServiceSettings['upgrade'],
    private readonly company: string,
    private readonly folders: Folders,
    private readonly events: EventHub,
  ) {}

  readonly getAppVersion: UpgradeOperations['getAppVersion'] = () =>
    this.ask('/get_app_version', { company: this.company }, appVersionReply)

  readonly getFwVersion: UpgradeOperations['getFwVersion'] = (dev_id) =>
    this.ask('/get_fw_version', { dev_id }, fwVersionReply)

  readonly getVexVersion: UpgradeOperations['getVexVersion'] = () =>
    this.ask('/get_vex_version', { sys_type: process.platform === 'darwin' ? 'mac' : 'win' }, vexVersionReply)

  readonly downloadAppUpgradeFile: UpgradeOperations['downloadAppUpgradeFile'] = async (filePath) => {
    const files = await this.fetchFile(encodeURI(filePath), (bytes) => applicationFiles(bytes, this.folders))
    if (files.errCode !== 0) return files
    return this.install(files.data, (fraction) => this.events.emit('upgradeProgress', fraction))
  }

  readonly downloadVexFile: UpgradeOperations['downloadVexFile'] = async (version) => {
    // It has been to the page and back, and names a file.
    const offer = checked(version, vexVersionReply)
    if (offer.errCode !== 0) return offer
    const { file_path, vex_driver_version_str } = offer.data
    const files = await this.fetchFile(encodeURI(file_path), (bytes) =>
      deviceServiceFiles(bytes, vex_driver_version_str, this.folders),
    )
    return files.errCode === 0 ? this.install(files.data) : files
  }

  /** The server gives the path of firmware as it stands in an address. */
  readonly downloadOledUpgradeFile: UpgradeOperations['downloadOledUpgradeFile'] = ({ version_str, file_path }) =>
    this.fetchFile(file_path, (bytes) => firmwareImages(bytes, version_str))

  readonly setFlashing: UpgradeOperations['setFlashing'] = async (on) => {
    this.endFlashing()
    if (on)
      this.flashing = new Promise((resolve) => {
        this.endFlashing = resolve
      })
  }

  /** Lets what is being installed or flashed come to its end. Nothing is installed after it. */
  async finish(): Promise<void> {
    this.isEnding = true
    await Promise.allSettled([this.installing, within(flashLimit, this.flashing)])
  }

  private async ask<Data>(path: string, body: object, schema: ZodType<Data>): Promise<ServiceResult<Data>> {
    const { address } = this.settings
    const result = await codedResult(await postJson(address && address + path, body), schema)
    // This server's other reasons mean nothing to a user.
    return [0, 'notFound', 'badAnswer'].includes(result.errCode) ? result : failed('noAnswer')
  }

  /** Downloads a file, holds it against the maker's signature where the build names a key, and unpacks it. */
  private async fetchFile<Content>(
    path: string,
    unpack: (bytes: Uint8Array) => Content | Promise<Content>,
  ): Promise<ServiceResult<Content>> {
    const { files, publicKey } = this.settings
    const file = await download(files, path, sizeLimit)
    if (file.errCode !== 0) return file.errCode === 'notFound' ? failed('noAnswer') : file
    if (publicKey) {
      const signature = await download(files, `${path}.sig`, signatureLength)
      if (signature.errCode === 'noAnswer') return signature
      if (!signature.data || !verify(null, file.data, publicKey, signature.data)) return failed('unsignedUpgrade')
    }
    try {
      return succeeded(await unpack(file.data))
    } catch (error) {
      console.error(`The upgrade ${path} is damaged:`, (error as Error).message)
      return failed('damagedUpgrade')
    }
  }

  private async install(files: NewFile[], progress?: (fraction: number) => void): Promise<ServiceResult> {
    if (this.isEnding) return failed('notInstalled')
    try {
      // What the next start reads first.
      const check = () => readAppConfig(this.folders.appFolder)
      // One after the other: each clears up the replaced files, which another would still need to go back.
      this.installing = this.installing.catch(() => {}).then(() => replaceFiles(files, { progress, check }))
      await this.installing
      return succeeded(undefined)
    } catch (error) {
      console.error('The upgrade could not be installed:', (error as Error).message)
      return failed('notInstalled')
    }
  }
}
