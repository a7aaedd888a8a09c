import { deflateSync } from 'fflate'
import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest'
import { openTestDesktop } from '../../../../test/support/desktop.ts'
import { startTestServer, type TestServer } from '../../../../test/support/webServer.ts'
import type { ImgItemTab } from '../../../contract/cloud.ts'
import { connectDesktop } from '../../desktop.ts'
import { ioFunc } from '../../sdk/index.ts'
import { storeRegistry } from '../store.ts'

const { shareImageStore, toastStore } = storeRegistry
const user = { id: 7, name: 'Ada', gender: 'female', email: 'ada@example.org', company: 'lintaver' }
const done = { body: { code: 0 } }

let server: TestServer
let machine: Awaited<ReturnType<typeof openTestDesktop>>
beforeAll(async () => {
  server = await startTestServer({
    '/login': { headers: { 'Set-Cookie': 'session=secret' }, body: { errCode: 0, data: { user } } },
    '/logout': { body: { errCode: 0 } },
    '/like': done,
    '/add_bit_image_download_count': done,
  })
  const pictures = { address: server.address, files: `${server.address}/files` }
  machine = await openTestDesktop({ addresses: { account: server.address, pictures } })
  connectDesktop(machine)
  await machine.desktop.database.connect([])
})
afterAll(async () => {
  await machine.close()
  server.close()
})
beforeEach(async () => {
  toastStore.closeErr()
  await ioFunc.userLogin(user.email, 'password')
})

const time = { secs_since_epoch: 1_700_000_000 }
const shared = (id: number, my_score?: number) => ({
  bit_image: {
    id,
    md5: `file${id}`,
    title: `Picture ${id}`,
    width: 10,
    height: 10,
    screen_type: 'GIF',
    download_times: 0,
    create_at: time,
    update_at: time,
  },
  my_score,
  like_count: 1,
  dislike_count: 1,
})

async function show(tab: ImgItemTab, page: number, ...data: object[]) {
  const list = { body: { code: 0, data: { data, totle_count: 3 } } }
  Object.assign(server.answers, { '/list_v3': list, '/user_likes_v3': list })
  await shareImageStore.getImgShareList(tab, page)
  server.asked.length = 0
}

it.each([
  [undefined, 1, 2, 1],
  [undefined, -1, 1, 2],
  [1, 0, 0, 1],
  [1, -1, 0, 2],
  [-1, 1, 2, 0],
])('counts a vote after %s: %i', async (before, score, likes, dislikes) => {
  await show('hot', 1, shared(1, before))
  await shareImageStore.evaluateImage(1, score)
  expect(shareImageStore.images.list).toMatchObject([{ my_score: score, like_count: likes, dislike_count: dislikes }])
})

it('goes a page back when the last liked picture of a page is liked no more', async () => {
  await show('like', 3, shared(1))
  await shareImageStore.evaluateImage(1, 0)
  expect(server.asked.at(-1)).toMatchObject({
    path: '/user_likes_v3',
    body: { page: 2, widths: [10], heights: [10], screen_type: ['PNG', 'GIF'] },
  })
})

it('keeps a shared picture once', async () => {
  server.answers['/files/file1'] = { body: deflateSync(Buffer.from('GIF89a\0\0\0\0')) }
  await show('new', 1, shared(1))
  const [item] = shareImageStore.images.list
  if (!item) throw new Error('The list is empty.')
  await shareImageStore.addBitImageDownloadTime(item)
  expect(shareImageStore.localImageList).toMatchObject([{ title: 'Picture 1', screen_type: 'gif' }])
  expect(shareImageStore.images.list[0]?.bit_image.download_times).toBe(1)

  const [work] = shareImageStore.localImageList
  if (work) await shareImageStore.setLocalImageName(work.id, 'Mine')
  await shareImageStore.addBitImageDownloadTime(item)
  expect(shareImageStore.localImageList).toMatchObject([{ id: work?.id, title: 'Picture 1' }])
  expect(server.asked.filter(({ path }) => path === '/add_bit_image_download_count')).toHaveLength(1)
  expect(toastStore.errMsg).toBe('我的作品已存在')
})

it.each([
  [8, 'could not be loaded', { status: 404, body: {} }, '网络连接失败'],
  [9, 'is no animation', { body: deflateSync(Uint8Array.of(1, 2, 3)) }, '图片无效'],
])('has nothing to send when the shared animation %i %s', async (id, _, answer, message) => {
  server.answers[`/files/file${id}`] = answer
  await show('new', 1, shared(id))
  const [item] = shareImageStore.images.list
  if (!item) throw new Error('The list is empty.')
  storeRegistry.userGifStore.upPicFrames = [[{ hid: 4, rgb: 1 }]]
  await shareImageStore.LightImgUploadTime({ ...item, bit_image: { ...item.bit_image, width: 1400 } }, [], true)
  expect(storeRegistry.userGifStore.upPicFrames).toEqual([])
  expect(toastStore.errMsg).toBe(message)
})

it.each([
  [{ status: 400, body: {} }, '请求过于频繁请稍候重试', user],
  [{ body: { code: 1, err_message: 'image already exists!' } }, '图片已存在', user],
  [{ body: { code: 1, err_message: 'session err' } }, '请登录后尝试', undefined],
])('explains the refusal %j', async (refusal, message, userAfterwards) => {
  server.answers['/share_bit_image'] = refusal
  await shareImageStore.shareBitImage('Cat', '', 10, 10, 'PNG', new Uint8Array())
  expect(toastStore.errMsg).toBe(message)
  await expect.poll(() => storeRegistry.userStore.user).toEqual(userAfterwards)
})

it('asks for a login where one is needed', async () => {
  await ioFunc.userLogout()
  await show('hot', 1, shared(1))
  await shareImageStore.getImgShareList('like', 1)
  expect(server.asked).toEqual([])
  expect(toastStore.errMsg).toBe('请登录后尝试')
})
