import type { output } from 'zod'
import type { DeviceTypeRecord } from './device.ts'
import type { ConfigRecord, MacroRecord, UserRecord } from './profile.ts'
import type { sharedConfig, sharedMacro } from './schemas/account.ts'
import type { imageShare } from './schemas/pictures.ts'
import type { appVersionReply, fwVersionReply, vexVersionReply } from './schemas/upgrade.ts'

/** Why a service did not do what was asked. The page has a text for each. */
export type ServiceError =
  /** The service is off or can't be reached, or something else answered in its place. */
  | 'noAnswer'
  /** What it sent doesn't fit its schema. */
  | 'badAnswer'
  /** For a reason that has no name here. */
  | 'refused'
  | 'notFound'
  | 'tooManyRequests'
  /** The login is missing, or no longer valid on the server. */
  | 'noLogin'
  | 'mailboxTaken'
  | 'nameTaken'
  | 'wrongLogin'
  | 'wrongCode'
  | 'noAccount'
  | 'noMailbox'
  | 'wrongOldPassword'
  | 'notVerified'
  | 'wrongParameters'
  | 'passwordLength'
  /** A shared item is of a model that this build doesn't have. */
  | 'otherModel'
  | 'knownPicture'
  /** A shared file is no picture, or far too large a one. */
  | 'badPicture'
  /** An upgrade's file can't be unpacked, or isn't what it should be. */
  | 'damagedUpgrade'
  | 'unsignedUpgrade'
  /** An upgrade's files could not be put in place; the old ones are all there. */
  | 'notInstalled'

export interface ServiceFailure {
  errCode: ServiceError
  /** With "refused": the server's reason, if that is one plain sentence. */
  errMsg?: string
  data?: undefined
}

/** The answer of one of the maker's services. An operation rejects only when the local database fails. */
export type ServiceResult<Data = unknown> = { errCode: 0; data: Data } | ServiceFailure

/** Accounts, and what a user keeps or shares on the account server. The session stays in the desktop process. */
export interface AccountOperations {
  userRegister(userName: string, gender: string, email: string, password: string): Promise<ServiceResult>
  userLogin(email: string, password: string): Promise<ServiceResult<UserRecord>>
  userLogout(): Promise<ServiceResult>
  userChangePassword(oldPassword: string, newPassword: string): Promise<ServiceResult>
  reqFindPassVerifyCode(email: string): Promise<ServiceResult>
  findPassword(email: string, verifyCode: string, password: string): Promise<ServiceResult>
  /** Stores the user's profiles and macros of the server in the database, and counts those that are unusable. */
  downloadConfigs(): Promise<ServiceResult<{ leftOut: number }>>
  /** Sends what the server lacks, and deletes for good what is marked deleted. */
  uploadConfigs(): Promise<ServiceResult>
  /** An item that isn't new was shared before and is now updated. */
  shareConfig(config: ConfigRecord, describe: string): Promise<ServiceResult<{ isNew: boolean }>>
  shareMacro(macro: MacroRecord, describe: string): Promise<ServiceResult<{ isNew: boolean }>>
  getSharedConfigList(
    rankType: RankType,
    page: number,
    device?: Pick<DeviceTypeRecord, 'group' | 'type'>,
  ): Promise<ServiceResult<ListPage<SharedConfig>>>
  getSharedMacroList(rankType: RankType, page: number): Promise<ServiceResult<ListPage<SharedMacro>>>
  /** Stores a copy in the database, then counts the download. */
  downloadSharedConfig(item: SharedConfig): Promise<ServiceResult>
  downloadSharedMacro(item: SharedMacro): Promise<ServiceResult>
  /** Adds a model to those that the logged-in user has connected, here and on the server. */
  addUserDevice(deviceType: DeviceTypeRecord): Promise<void>
}

/** Most downloaded or newest first. */
export type RankType = 'count' | 'time'

export interface ListPage<Item> {
  list: Item[]
  pageCount: number
}

export type SharedConfig = output<typeof sharedConfig>
export type SharedMacro = output<typeof sharedMacro>

/** Pictures and animations that users share, and those that the user keeps on this machine. */
export interface PictureOperations {
  getSharedImageList(
    tab: ImgItemTab,
    /** From 1. */
    page: number,
    filter: PictureFilter,
  ): Promise<ServiceResult<ListPage<ImageShare>>>
  /** A shared picture's file, a PNG or GIF; it is downloaded once. */
  downloadImage(md5: string): Promise<ServiceResult<Uint8Array>>
  /** 1: liked, -1: disliked, 0: neither. */
  evaluateImage(id: number, score: number): Promise<ServiceResult>
  addBitImageDownloadTime(id: number): Promise<ServiceResult>
  deleteBitImage(id: number): Promise<ServiceResult>
  reportBitImage(id: number, reason: string, description: string): Promise<ServiceResult>
  shareBitImage(picture: SharedPicture): Promise<ServiceResult>
  getLocalImageList(): Promise<CImage[]>
  shareLocalImage(file: Uint8Array, kind: string, title: string): Promise<CImage>
  /** False when there is no such picture. */
  deleteLocalImage(id: number): Promise<boolean>
  setLocalImageName(id: number, title: string): Promise<boolean>
}

/** Most popular, newest, liked by the user, shared by the user. */
export type ImgItemTab = 'hot' | 'new' | 'like' | 'arts'

/** The pictures that suit a device. */
export interface PictureFilter {
  width: number
  height: number
  kinds: string[]
}

export interface SharedPicture {
  title: string
  description: string
  width: number
  height: number
  kind: string
  file: Uint8Array
}

export type ImageShare = output<typeof imageShare>

/** A picture that the user keeps on this machine. */
export interface CImage {
  id: number
  title: string
  screen_type: string
  /** Absent in a damaged work, which can still be renamed and deleted. */
  file?: Uint8Array
}

/** New versions of the application, the device service and the devices' firmware. */
export interface UpgradeOperations {
  getAppVersion(): Promise<ServiceResult<AppVersionReply>>
  getFwVersion(deviceTypeId: number): Promise<ServiceResult<FwVersionReply>>
  getVexVersion(): Promise<ServiceResult<VexVersionReply>>
  /** Installs an application package; `DesktopEvents.upgradeProgress` tells how far it is. Takes effect at the next start. */
  downloadAppUpgradeFile(filePath: string): Promise<ServiceResult>
  /** Installs a device service. Takes effect at the next start. */
  downloadVexFile(version: VexVersionReply): Promise<ServiceResult>
  /** The images of a firmware set; one that the set doesn't hold is absent. */
  downloadOledUpgradeFile(version: FwVersionReply): Promise<ServiceResult<FirmwareSet>>
  /** While a device takes firmware, the application puts its end off, for as long as the page is there. */
  setFlashing(on: boolean): Promise<void>
}

export type AppVersionReply = output<typeof appVersionReply>
export type FwVersionReply = output<typeof fwVersionReply>
export type VexVersionReply = output<typeof vexVersionReply>
export interface FirmwareSet {
  fw?: Uint8Array
  fwOled?: Uint8Array
  fwMled?: Uint8Array
}
