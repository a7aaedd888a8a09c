import type { DeviceTypeRecord } from './device.ts'
import type { ConfigRecord, MacroRecord, UserRecord } from './profile.ts'

/** The answer of one of the maker's services. An operation rejects only when the local database fails. */
export interface ServiceResult<Data = unknown> {
  /** 0: success. Negative: the service gave no answer, or refused. */
  errCode: number
  /** The server's own text; without an answer "网络连接失败", without a needed login "session错误". */
  errMsg?: string
  data?: Data
  /** The HTTP status, where an answer came. */
  status?: number
}

/** Accounts, and what a user keeps or shares on the account server. The session stays in the desktop process. */
export interface AccountOperations {
  userRegister(userName: string, gender: string, email: string, password: string): Promise<ServiceResult>
  userLogin(email: string, password: string): Promise<ServiceResult<UserRecord>>
  userInfo(): Promise<ServiceResult<UserRecord>>
  userLogout(): Promise<ServiceResult>
  userChangePassword(oldPassword: string, newPassword: string): Promise<ServiceResult>
  reqFindPassVerifyCode(email: string): Promise<ServiceResult>
  findPassword(email: string, verifyCode: string, password: string): Promise<ServiceResult>
  /** Stores the user's profiles and macros of the server in the database. */
  downloadConfigs(): Promise<ServiceResult>
  /** Sends what the server lacks, and deletes for good what is marked deleted. */
  uploadConfigs(): Promise<ServiceResult>
  /** Without `data` the item was shared before and is now updated. */
  shareConfig(config: ConfigRecord, describe: string): Promise<ServiceResult>
  shareMacro(macro: MacroRecord, describe: string): Promise<ServiceResult>
  getSharedConfigList(
    rankType: RankType,
    page: number,
    device?: Pick<DeviceTypeRecord, 'group' | 'type'>,
  ): Promise<ServiceResult<SharedList<SharedConfig>>>
  getSharedMacroList(rankType: RankType, page: number): Promise<ServiceResult<SharedList<SharedMacro>>>
  /** Stores a copy in the database, then counts the download. */
  downloadSharedConfig(item: SharedConfig): Promise<ServiceResult>
  downloadSharedMacro(item: SharedMacro): Promise<ServiceResult>
  /** Adds a model to those that the logged-in user has connected, here and on the server. */
  addUserDevice(deviceType: DeviceTypeRecord): Promise<void>
}

/** Most downloaded or newest first. */
export type RankType = 'count' | 'time'

export interface SharedList<Item> {
  shareList: Item[]
  /** Over all pages. */
  itemCount: number
}

interface SharedItem {
  id: number
  describe: string
  downloadTimes: number
  /** Milliseconds. */
  createAt: number
  updatedAt: number
}
export interface SharedConfig extends SharedItem {
  config: ConfigRecord
}
export interface SharedMacro extends SharedItem {
  macro: MacroRecord
}

/** Pictures and animations that users share, and those that the user keeps on this machine. */
export interface PictureOperations {
  getSharedImageList(
    tab: ImgItemTab,
    /** From 1. */
    page: number,
    widths: number[],
    heights: number[],
    kinds: string[],
  ): Promise<ServiceResult<{ data: ImageShare[]; totle_count: number }>>
  /** A shared picture's file; it is downloaded once. */
  downloadImage(md5: string): Promise<Uint8Array | undefined>
  /** 1: liked, -1: disliked, 0: neither. */
  evaluateImage(id: number, score: number): Promise<ServiceResult>
  addBitImageDownloadTime(id: number): Promise<ServiceResult>
  deleteBitImage(id: number): Promise<ServiceResult>
  reportBitImage(id: number, reason: string, description: string): Promise<ServiceResult>
  shareBitImage(picture: SharedPicture): Promise<ServiceResult>
  getLocalImageList(): Promise<CImage[]>
  shareLocalImage(data: Uint8Array, kind: string, title: string): Promise<CImage>
  /** False when there is no such picture. */
  deleteLocalImage(id: number): Promise<boolean>
  setLocalImageName(id: number, title: string): Promise<boolean>
}

/** Most popular, newest, liked by the user, shared by the user. */
export type ImgItemTab = 'hot' | 'new' | 'like' | 'arts'

/** Picture bytes travel and are kept here as raw DEFLATE. */
interface SharedPicture {
  title: string
  description: string
  width: number
  height: number
  kind: string
  data: Uint8Array
}

export interface ImageShare {
  bit_image: {
    id: number
    md5: string
    title: string
    description: string
    width: number
    height: number
    screen_type: string
    download_times: number
  }
  user_name?: string
  /** The asking user's own vote. */
  my_score?: number
  like_count: number
  dislike_count: number
  /** Milliseconds. */
  createdAt: number
  updatedAt: number
}

/** A picture that the user keeps on this machine. */
export interface CImage {
  id: number
  title: string
  screen_type: string
  /** Milliseconds. */
  create_at: number
  company: string
  data: Uint8Array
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
  /** The images of a firmware set; one that is not offered, or could not be had, is absent. */
  downloadOledUpgradeFile(version: FwVersionReply): Promise<FirmwareSet>
}

export interface AppVersionReply {
  version_str: string
  lowest_version_str: string
  file_path: string
}
export interface FwVersionReply {
  version_str: string
  lowest_app_version_str: string
  file_path: string
}
export interface VexVersionReply {
  vex_driver_version_str: string
  file_path: string
}
export interface FirmwareSet {
  fw?: Uint8Array
  fwOled?: Uint8Array
  fwMled?: Uint8Array
}
