import { twinId } from '../../../catalogue/supportDev.ts'
import type { CImage, ImageShare, PictureFilter, SharedPicture } from '../../../contract/cloud.ts'
import { declaredSize, isGif } from '../../../contract/pictureSize.ts'
import { desktop } from '../../desktop.ts'
import { res } from '../../res/index.ts'
import { BaseStore } from '../baseStore.ts'
import { storeRegistry } from '../registry.ts'
import { checkUser, showRefusal } from '../serviceAnswer.ts'
import { SharedPictures } from './sharedPictures.ts'
import type { KeyAnimation } from './userGifStore.ts'

export const KEYBOARD_GIF = 'keyboard_gif'

/** What shows a picture: the keyboard's screen, or the lights of its keys. */
type Target = 'screen' | 'keys'
export type ToShare = Omit<SharedPicture, 'title' | 'description'>

const selectedModel = () => storeRegistry.deviceStore.currentDev?.deviceType

/** The kind of still pictures stands first. */
function ofScreen(): PictureFilter {
  const { kbW, kbH, isdot } = selectedModel()?.otherSetting?.LED ?? { kbW: 10, kbH: 10 }
  return { width: kbW, height: kbH, kinds: isdot ? ['dot_png', 'dot_gif'] : ['PNG', 'GIF'] }
}

/** The server keeps a keyboard's model id in the two size fields of its animation. */
function ofModel(): PictureFilter {
  const id = twinId(selectedModel()?.id ?? 0)
  return { width: id % 0x10000, height: Math.floor(id / 0x10000), kinds: [KEYBOARD_GIF] }
}

/** As the server names it; the user's own works have it in lower case. */
const kindOf = (file: Uint8Array, target: Target): string =>
  (target === 'screen' && ofScreen().kinds[Number(isGif(file))]) || KEYBOARD_GIF

const isSameFile = (a: Uint8Array, b?: Uint8Array) => a.length === b?.length && a.every((byte, at) => byte === b[at])

/** Pictures that users share and those that the user keeps: for keyboard screens, and animations of the key lights. */
export class ShareImageStore extends BaseStore {
  readonly images = new SharedPictures(ofScreen)
  readonly lightImages = new SharedPictures(ofModel)
  works: CImage[] = []
  /** What the share dialog is open for. */
  toShare: ToShare | undefined = undefined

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

  /** Opens the share dialog. A picture goes out under its own size, which need not be that of the selected screen. */
  askToShare = (file: Uint8Array, target: Target): void => {
    const size = target === 'keys' ? isGif(file) && ofModel() : declaredSize(file)
    if (size) this.toShare = { file, kind: kindOf(file, target), width: size.width, height: size.height }
    else storeRegistry.toastStore.setInfo(res.text.不支持该图片格式())
  }

  closeShare = (): void => {
    this.toShare = undefined
  }

  shareBitImage = async (picture: SharedPicture): Promise<void> => {
    if (!checkUser() || (await this.doAsync(() => desktop().pictures.shareBitImage(picture)))?.errCode !== 0) return
    this.#listOf(picture.kind).isOutdated = true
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
    const known = this.works.find((work) => work.screen_type === kind && isSameFile(file, work.file))
    if (known) {
      await this.setLocalImageName(known.id, title)
      return toastStore.setInfo(res.text.我的作品已存在())
    }
    if (!(await this.#listOf(kind).countDownload(id))) return
    if (await this.#keep(file, kind, title)) toastStore.setInfo(res.text.下载成功请返回我的作品查看())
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

  /** Keeps a picture that the user made here, which has no name yet. */
  saveWork = async (file: Uint8Array, target: Target): Promise<void> => {
    const isKept = await this.#keep(file, kindOf(file, target).toLowerCase(), res.text.未命名())
    if (isKept) storeRegistry.toastStore.setInfo(res.text.已保存())
  }

  deleteLocalImage = (id: number): Promise<void> =>
    this.deleteRow(async () => {
      if (await this.doAsync(() => desktop().pictures.deleteLocalImage(id))) {
        this.works = this.works.filter((work) => work.id !== id)
      }
    })

  setLocalImageName = async (id: number, title: string): Promise<void> => {
    if (await this.doQuietly(() => desktop().pictures.setLocalImageName(id, title))) {
      this.works = this.works.map((work) => (work.id === id ? { ...work, title } : work))
    }
  }

  async #keep(file: Uint8Array, kind: string, title: string): Promise<boolean> {
    const work = await this.doAsync(() => desktop().pictures.shareLocalImage(file, kind, title))
    if (work) this.works = [...this.works, work]
    return work !== undefined
  }

  #listOf(kind: string): SharedPictures {
    return kind === KEYBOARD_GIF ? this.lightImages : this.images
  }
}
