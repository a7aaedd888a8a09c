import { deflateSync, inflateSync } from 'fflate'
import { twinId } from '../../../catalogue/supportDev.ts'
import type { CImage, ImageShare, PictureFilter } from '../../../contract/cloud.ts'
import { desktop } from '../../desktop.ts'
import { res } from '../../res/index.ts'
import { BaseStore } from '../baseStore.ts'
import { storeRegistry } from '../registry.ts'
import { checkUser, showRefusal } from '../serviceAnswer.ts'
import { SharedPictures } from './sharedPictures.ts'
import type { KeyAnimation } from './userGifStore.ts'

const KEYBOARD_GIF = 'keyboard_gif'

const selectedModel = () => storeRegistry.deviceStore.currentDev?.deviceType

function ofScreen(): PictureFilter {
  const { kbW, kbH, isdot } = selectedModel()?.otherSetting?.LED ?? { kbW: 10, kbH: 10 }
  return { width: kbW, height: kbH, kinds: isdot ? ['dot_png', 'dot_gif'] : ['PNG', 'GIF'] }
}

/** The server keeps a keyboard's model id in the two size fields of its animation. */
function ofModel(): PictureFilter {
  const id = twinId(selectedModel()?.id ?? 0)
  return { width: id % 0x10000, height: Math.floor(id / 0x10000), kinds: [KEYBOARD_GIF] }
}

/** A work that can't be inflated holds no file. */
function holds({ data }: CImage, file: Uint8Array): boolean {
  try {
    const own = inflateSync(data)
    return own.length === file.length && own.every((byte, at) => byte === file[at])
  } catch {
    return false
  }
}

/** Pictures that users share and those that the user keeps: for keyboard screens, and animations of the key lights. */
export class ShareImageStore extends BaseStore {
  readonly images = new SharedPictures(ofScreen)
  readonly lightImages = new SharedPictures(ofModel)
  works: CImage[] = []

  imageIsShare = false
  /** What is shared is the animation; else the still picture. */
  isGIF = false
  isLightImgShare = false

  constructor() {
    super()
    this.observeFields()
  }

  override commonHandleSuccess = showRefusal

  /** The user's own works for the selected keyboard's screen. */
  get localImageList(): CImage[] {
    const kinds = ofScreen().kinds.map((kind) => kind.toLowerCase())
    return this.works.filter(({ screen_type }) => kinds.includes(screen_type))
  }
  get localLightImgList(): CImage[] {
    return this.works.filter(({ screen_type }) => screen_type === KEYBOARD_GIF)
  }

  setImageIsGIF = this.setter('isGIF')
  setImageIsShare = this.setter('imageIsShare')
  setIsLightImgShare = this.setter('isLightImgShare')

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
    if ((await this.doAsync(() => desktop().pictures.shareBitImage(picture)))?.errCode !== 0) return
    this.#listOf(kind).isOutdated = true
    storeRegistry.toastStore.setInfo(res.text.分享成功())
  }

  /** Keeps a shared picture among the user's own works. */
  addBitImageDownloadTime = async ({ bit_image: { id, md5, title, screen_type } }: ImageShare): Promise<void> => {
    if (!checkUser()) return
    const { toastStore } = storeRegistry
    const file = (await this.doAsync(() => desktop().pictures.downloadImage(md5)))?.data
    if (!file) return
    await this.getLocalImageList()
    const kind = screen_type.toLowerCase()
    const known = this.works.find((work) => work.screen_type === kind && holds(work, file))
    if (known) {
      await this.setLocalImageName(known.id, title)
      return toastStore.setInfo(res.text.我的作品已存在())
    }
    if (!(await this.#listOf(kind).countDownload(id))) return
    if (await this.shareLocalImage(deflateSync(file), kind, title))
      toastStore.setInfo(res.text.下载成功请返回我的作品查看())
  }

  /** A shared animation as this matrix takes it; nothing when it can't be had, which the user is then told. */
  LightImgUploadTime = async (
    { bit_image: { md5, width } }: ImageShare,
    matrix: ArrayLike<number>,
  ): Promise<KeyAnimation | undefined> => {
    const file = (await this.doAsync(() => desktop().pictures.downloadImage(md5)))?.data
    return file && storeRegistry.userGifStore.keyboardGIF2frames(width, file, matrix)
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

  #listOf(kind: string): SharedPictures {
    return kind === KEYBOARD_GIF ? this.lightImages : this.images
  }
}
