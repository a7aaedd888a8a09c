import { deflateSync } from 'fflate'
import { beforeEach, expect, it, vi } from 'vitest'
import type { CImage, ImageShare, ImgItemTab, PictureOperations } from '../../../contract/cloud.ts'
import type { DesktopConnection } from '../../../contract/desktop.ts'
import { connectDesktop } from '../../desktop.ts'
import { storeRegistry } from '../store.ts'

const { shareImageStore, toastStore, userStore } = storeRegistry
const user = { id: 1, name: 'Ada', gender: 'female', email: 'ada@example.org', company: 'lintaver' }
const shared = (id: number, votes: Partial<ImageShare> = {}): ImageShare => ({
  bit_image: {
    id,
    md5: `${id}`,
    title: `Picture ${id}`,
    description: '',
    width: 10,
    height: 10,
    screen_type: 'GIF',
    download_times: 0,
  },
  like_count: 1,
  dislike_count: 1,
  createdAt: 0,
  updatedAt: 0,
  ...votes,
})
const success = vi.fn(async () => ({ errCode: 0 }))
const getSharedImageList = vi.fn<PictureOperations['getSharedImageList']>()
const file = Uint8Array.of(1, 2, 3)
let works: CImage[] = []
const pictures: Partial<PictureOperations> = {
  getSharedImageList,
  evaluateImage: success,
  addBitImageDownloadTime: success,
  downloadImage: async () => file,
  getLocalImageList: async () => works,
  setLocalImageName: async () => true,
  shareLocalImage: async (data, screen_type, title) => ({ id: 9, data, screen_type, title, create_at: 0, company: '' }),
}
connectDesktop({ desktop: { pictures } } as unknown as DesktopConnection)

async function show(tab: ImgItemTab, page: number, data: ImageShare[]) {
  getSharedImageList.mockResolvedValue({ errCode: 0, data: { data, totle_count: 3 } })
  await shareImageStore.getImgShareList(tab, page)
}

beforeEach(() => {
  works = []
  userStore.setCurrentUser(user)
  toastStore.closeErr()
  vi.clearAllMocks()
})

it.each([
  [undefined, 1, 2, 1],
  [undefined, -1, 1, 2],
  [1, 0, 0, 1],
  [1, -1, 0, 2],
  [-1, 1, 2, 0],
])('counts a vote after %s: %i', async (before, score, likes, dislikes) => {
  await show('hot', 1, [shared(1, { my_score: before })])
  await shareImageStore.evaluateImage(1, score)
  expect(shareImageStore.imageShareList).toMatchObject([
    { my_score: score, like_count: likes, dislike_count: dislikes },
  ])
})

it('goes a page back when the last liked picture of a page is liked no more', async () => {
  await show('like', 3, [shared(1, { my_score: 1 })])
  await shareImageStore.evaluateImage(1, 0)
  expect(getSharedImageList).toHaveBeenLastCalledWith('like', 2, [10], [10], ['PNG', 'GIF'])
})

it('keeps a shared picture once', async () => {
  await show('new', 1, [shared(1)])
  await shareImageStore.addBitImageDownloadTime(shared(1))
  expect(shareImageStore.localImageList).toMatchObject([{ title: 'Picture 1', screen_type: 'gif' }])
  expect(shareImageStore.imageShareList[0]?.bit_image.download_times).toBe(1)

  works = [{ id: 5, title: 'Old', screen_type: 'gif', create_at: 0, company: '', data: deflateSync(file) }]
  await shareImageStore.addBitImageDownloadTime(shared(1))
  expect(shareImageStore.localImageList).toMatchObject([{ id: 5, title: 'Picture 1' }])
  expect(success).toHaveBeenCalledOnce()
  expect(toastStore.errMsg).toBe('我的作品已存在')
})

it('asks for a login where one is needed', async () => {
  userStore.setCurrentUser(undefined)
  await show('like', 1, [])
  expect(getSharedImageList).not.toHaveBeenCalled()
  expect(toastStore.errMsg).toBe('请登录后尝试')
})
