import { deflateSync, inflateSync } from 'fflate'
import { twinId } from '../../../catalogue/supportDev.ts'
import type { CImage, ImageShare, ImgItemTab, ServiceResult } from '../../../contract/cloud.ts'
import { desktop } from '../../desktop.ts'
import { res } from '../../res/index.ts'
import { userChangeSubject } from '../../sdk/webService.ts'
import { BaseStore } from '../baseStore.ts'
import { storeRegistry } from '../registry.ts'
import { checkUser, showRefusal } from '../serviceAnswer.ts'
import { whyUnreadable } from './files.ts'

const KEYBOARD_GIF = 'keyboard_gif'
const LOCAL_KINDS = ['png', 'gif', 'dot_png', 'dot_gif', KEYBOARD_GIF]

/** The server keeps a keyboard's model id in the two size fields of its animation. */
const sizeOfModel = (id: number) => ({ widths: [id % 0x10000], heights: [Math.floor(id / 0x10000)] })

/** The counts after a vote took the place of the user's last one. */
function voted(item: ImageShare, score: number): ImageShare {
  const before = item.my_score ?? 0
  return {
    ...item,
    my_score: score,
    like_count: item.like_count + Number(score === 1) - Number(before === 1),
    dislike_count: item.dislike_count + Number(score === -1) - Number(before === -1),
  }
}

const isEqual = (a: Uint8Array, b: Uint8Array): boolean =>
  a.length === b.length && a.every((byte, position) => byte === b[position])

const needsUser = (tab: ImgItemTab): boolean => tab === 'like' || tab === 'arts'

/** One paged list of shared pictures. */
interface SharedImages {
  list: ImageShare[]
  tab: ImgItemTab
  /** From 1. */
  page: number
  pageCount: number
}

const noImages: SharedImages = { list: [], tab: 'hot', page: 1, pageCount: 1 }

/**
 * Pictures that users share and those that the user keeps: for keyboard screens, and animations of the key lights.
 * The two kinds have lists of their own; `isLight` names the second.
 */
export class ShareImageStore extends BaseStore {
  images = noImages
  lightImages = noImages
  works: CImage[] = []

  imageIsShare = false
  /** What is shared is the animation; else the still picture. */
  isGIF = false
  imageIsReport = false
  /** The place in the list of the picture that is reported. */
  imageReportIndex: number | undefined = undefined
  isLightImgShare = false
  lightImgIsReport = false
  lightImgReportIndex: number | undefined = undefined

  constructor() {
    super()
    this.observeFields()
    userChangeSubject.subscribe((user) => {
      if (user) return
      // What the user liked and shared is nobody else's.
      for (const isLight of [false, true]) {
        if (needsUser(this.#shared(isLight).tab)) this.#update(isLight, noImages)
      }
    })
  }

  override commonHandleSuccess = showRefusal

  /** The user's own works for the selected keyboard's screen. */
  get localImageList(): CImage[] {
    const kinds = this.#screen()?.isdot ? ['dot_png', 'dot_gif'] : ['png', 'gif']
    return this.works.filter(({ screen_type }) => kinds.includes(screen_type))
  }
  get localLightImgList(): CImage[] {
    return this.works.filter(({ screen_type }) => screen_type === KEYBOARD_GIF)
  }

  setImageReportIndex = this.setter('imageReportIndex')
  setIightImgReportIndex = this.setter('lightImgReportIndex')
  setImageIsGIF = this.setter('isGIF')
  setImageIsShare = this.setter('imageIsShare')
  setImageIsReport = this.setter('imageIsReport')
  setIsLightImgShare = this.setter('isLightImgShare')
  setIightImgIsReport = this.setter('lightImgIsReport')

  getImgShareList = async (tab: ImgItemTab, page: number, isLight = false): Promise<void> => {
    if (needsUser(tab) && !checkUser()) return
    const { widths, heights, kinds } = isLight ? this.#ofModel() : this.#ofScreen()
    const result = await this.doAsync(() => desktop().pictures.getSharedImageList(tab, page, widths, heights, kinds))
    if (result?.errCode !== 0) return
    this.#update(isLight, { ...result.data, tab, page })
  }

  /** 1: likes it, -1: dislikes it, 0: neither any more. */
  evaluateImage = async (id: number, score: number, isLight = false): Promise<void> => {
    if (!checkUser() || !(await this.#succeeds(() => desktop().pictures.evaluateImage(id, score)))) return
    const { list, tab } = this.#shared(isLight)
    const next = list.map((item) => (item.bit_image.id === id ? voted(item, score) : item))
    if (tab === 'like' && score !== 1) return this.#remove(id, isLight)
    this.#update(isLight, { list: next })
  }

  deleteBitImage = async (id: number, isLight = false): Promise<void> => {
    if (!checkUser() || !(await this.#succeeds(() => desktop().pictures.deleteBitImage(id)))) return
    await this.#remove(id, isLight)
  }

  reportBitImage = async (id: number, reason: string, description: string): Promise<void> => {
    if (!checkUser()) return
    const isDone = await this.#succeeds(() => desktop().pictures.reportBitImage(id, reason, description))
    if (isDone) storeRegistry.toastStore.setInfo(res.text.举报成功())
  }

  /** The bytes are raw DEFLATE. */
  shareBitImage = async (
    title: string,
    description: string,
    width: number,
    height: number,
    kind: string,
    data: Uint8Array,
  ): Promise<void> => {
    if (!checkUser()) return
    const picture = { title, description, width, height, kind, data }
    const isDone = await this.#succeeds(() => desktop().pictures.shareBitImage(picture))
    if (isDone) storeRegistry.toastStore.setInfo(res.text.分享成功())
  }

  /** Keeps a shared picture among the user's own works. */
  addBitImageDownloadTime = async ({ bit_image }: ImageShare, isLight = false): Promise<void> => {
    if (!checkUser()) return
    const { toastStore } = storeRegistry
    const { id, md5, title, screen_type } = bit_image
    const file = (await this.doAsync(() => desktop().pictures.downloadImage(md5)))?.data
    if (!file) return
    await this.getLocalImageList()
    const works = isLight ? this.localLightImgList : this.localImageList
    const known = works.find(({ data }) => isEqual(inflateSync(data), file))
    if (known) {
      await this.setLocalImageName(known.id, title)
      return toastStore.setInfo(res.text.我的作品已存在())
    }
    if (!(await this.#succeeds(() => desktop().pictures.addBitImageDownloadTime(id)))) return
    const list = this.#shared(isLight).list.map((item) =>
      item.bit_image.id === id
        ? { ...item, bit_image: { ...bit_image, download_times: bit_image.download_times + 1 } }
        : item,
    )
    this.#update(isLight, { list })
    const kind = screen_type.toLowerCase()
    const isKept = await this.shareLocalImage(deflateSync(file), LOCAL_KINDS.includes(kind) ? kind : 'dot_gif', title)
    if (isKept) toastStore.setInfo(res.text.下载成功请返回我的作品查看())
  }

  /** Opens a shared animation in the editor, or makes it ready to be sent to the keyboard. */
  LightImgUploadTime = async (
    { bit_image: { md5, width } }: ImageShare,
    matrix: ArrayLike<number>,
    isForSending: boolean,
  ): Promise<void> => {
    const { toastStore, userGifStore } = storeRegistry
    // When this one can't be read, the last one must not be sent in its place.
    if (isForSending) userGifStore.upPicFrames = []
    const file = (await this.doAsync(() => desktop().pictures.downloadImage(md5)))?.data
    if (!file) return
    try {
      await userGifStore.keyboardGIF2frames(width, file, matrix, isForSending)
    } catch (error) {
      toastStore.setInfo(whyUnreadable(error, true))
    }
  }

  getLocalImageList = async (): Promise<void> => {
    this.works = (await this.doAsync(() => desktop().pictures.getLocalImageList())) ?? this.works
  }

  /** Keeps a picture among the user's own works; true when that is done. The bytes are raw DEFLATE. */
  shareLocalImage = async (data: Uint8Array, kind: string, title: string): Promise<boolean> => {
    const work = await this.doAsync(() => desktop().pictures.shareLocalImage(data, kind, title))
    if (work) this.works = [...this.works, work]
    return work !== undefined
  }

  /** The same with a picture that the user made here, which has no name yet. */
  saveWork = async (data: Uint8Array, kind: string): Promise<void> => {
    if (await this.shareLocalImage(data, kind, res.text.未命名())) storeRegistry.toastStore.setInfo(res.text.已保存())
  }

  deleteLocalImage = async (id: number): Promise<void> => {
    if (await this.doAsync(() => desktop().pictures.deleteLocalImage(id))) {
      this.works = this.works.filter((work) => work.id !== id)
    }
  }

  setLocalImageName = async (id: number, title: string): Promise<void> => {
    if (await this.doAsync(() => desktop().pictures.setLocalImageName(id, title))) {
      this.works = this.works.map((work) => (work.id === id ? { ...work, title } : work))
    }
  }

  #screen() {
    return storeRegistry.deviceStore.currentDev?.deviceType.otherSetting?.LED
  }

  #ofScreen() {
    const { kbW, kbH, isdot } = this.#screen() ?? { kbW: 10, kbH: 10 }
    return { widths: [kbW], heights: [kbH], kinds: isdot ? ['dot_png', 'dot_gif'] : ['PNG', 'GIF'] }
  }

  #ofModel() {
    return { ...sizeOfModel(twinId(storeRegistry.deviceStore.currentDev?.deviceType.id ?? 0)), kinds: [KEYBOARD_GIF] }
  }

  #shared(isLight: boolean): SharedImages {
    return isLight ? this.lightImages : this.images
  }

  #update(isLight: boolean, change: Partial<SharedImages>): void {
    this[isLight ? 'lightImages' : 'images'] = { ...this.#shared(isLight), ...change }
  }

  async #succeeds(request: () => Promise<ServiceResult>): Promise<boolean> {
    return (await this.doAsync(request))?.errCode === 0
  }

  /** Takes an item off its list, and fills the gap from the pages behind. */
  async #remove(id: number, isLight: boolean): Promise<void> {
    const { list, tab, page, pageCount } = this.#shared(isLight)
    const rest = list.filter(({ bit_image }) => bit_image.id !== id)
    this.#update(isLight, { list: rest })
    const next = rest.length > 0 ? page : page - 1
    if (pageCount !== 1 && next > 0) await this.getImgShareList(tab, next, isLight)
  }
}
