import type { ImageShare, ImgItemTab, PictureFilter, ServiceResult } from '../../../contract/cloud.ts'
import { desktop } from '../../desktop.ts'
import { res } from '../../res/index.ts'
import { PagedList } from '../pagedList.ts'
import { storeRegistry } from '../registry.ts'
import { checkUser } from '../serviceAnswer.ts'

/** The counts after a vote took the place of the user's last one. */
const voted = (item: ImageShare, score: number): ImageShare => ({
  ...item,
  my_score: score,
  like_count: item.like_count + Number(score === 1) - Number(item.my_score === 1),
  dislike_count: item.dislike_count + Number(score === -1) - Number(item.my_score === -1),
})

/** The shared pictures of one kind, and what a user does with them on the server. */
export class SharedPictures extends PagedList<ImageShare, ImgItemTab, { filter: PictureFilter; user?: number }> {
  constructor(filter: () => PictureFilter) {
    super({
      // The user's own lists end with the login.
      firstOrder: () => 'hot',
      // Votes, likes and shares are those of one user.
      query: () => ({ filter: filter(), user: storeRegistry.userStore.user?.id }),
      fetch: (tab, page, query) => desktop().pictures.getSharedImageList(tab, page + 1, query.filter),
    })
  }

  /** 1: likes it, -1: dislikes it, 0: neither any more. */
  evaluateImage = async (id: number, score: number): Promise<void> => {
    if (!(await this.#asUser(() => desktop().pictures.evaluateImage(id, score)))) return
    if (this.shown.order === 'like' && score !== 1) await this.#remove(id)
    else this.#changeItem(id, (item) => voted(item, score))
  }

  deleteBitImage = (id: number): Promise<void> =>
    this.deleteRow(async () => {
      if (await this.#asUser(() => desktop().pictures.deleteBitImage(id))) await this.#remove(id)
    })

  reportBitImage = async (id: number, reason: string, description: string): Promise<void> => {
    const isDone = await this.#asUser(() => desktop().pictures.reportBitImage(id, reason, description))
    if (isDone) storeRegistry.toastStore.setInfo(res.text.举报成功())
  }

  /** True when the server has counted it. */
  countDownload = async (id: number): Promise<boolean> => {
    if (!(await this.#asUser(() => desktop().pictures.addBitImageDownloadTime(id)))) return false
    this.#changeItem(id, ({ bit_image, ...item }) => ({
      ...item,
      bit_image: { ...bit_image, download_times: bit_image.download_times + 1 },
    }))
    return true
  }

  async #asUser(request: () => Promise<ServiceResult>): Promise<boolean> {
    return checkUser() && (await this.doAsync(request))?.errCode === 0
  }

  #changeItem(id: number, change: (item: ImageShare) => ImageShare): void {
    this.change((list) => list.map((item) => (item.bit_image.id === id ? change(item) : item)))
  }

  /** Takes an item off the list, and fills the gap from the pages behind. */
  async #remove(id: number): Promise<void> {
    this.change((list) => list.filter(({ bit_image }) => bit_image.id !== id))
    const { list, order, page, pageCount } = this.shown
    if (pageCount > 1) await this.load(order, list.length > 0 ? page : Math.max(0, page - 1))
  }
}
