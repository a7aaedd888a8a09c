/*
 * Drives the picture stores from calls to messages against stores that test support opens, with a
 * second route to the same service, desktop() and webService, for setting up and logging in. All
 * tests share one set of stores, so votes, uploads and kept works carry over from one test to the
 * next. Lists are read through images().shown, which holds what the last load or local change left
 * there.
 */
import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { ada, signUp } from '../../../../test/support/account.ts'
import { openStores, type Stores } from '../../../../test/support/stores.ts'
import { desktop } from '../../desktop.ts'
import { webService } from '../../sdk/webService.ts'

vi.mock('../../utils/timeFunc.ts', () => import('../../../../test/support/quickTime.ts'))

const COLOUR_SCREEN = 'qv500_k68_2057'
const DOT_SCREEN = 'qv500_k98d_2061'

let stores: Stores
beforeAll(async () => {
  stores = await openStores([COLOUR_SCREEN])
  await signUp(desktop())
})
afterAll(() => stores.close())
// A message left by one test could satisfy the next, and some tests end the login, so both are set
// anew.
beforeEach(async () => {
  stores.toastStore.closeErr()
  await webService.userLogin(ada.email, ada.password)
})

const picture = { description: '', width: 240, height: 135, kind: 'PNG' }

const images = () => stores.shareImageStore.images
const titles = () => images().shown.list.map(({ bit_image }) => bit_image.title)

/**
 * Loads again each time, so the row is the server's and not one that the page changed by itself.
 */
async function first() {
  await images().load('hot')
  const [item] = images().shown.list
  if (!item) throw new Error('The list is empty.')
  return item
}

// After the first vote the scores pass 1→0, 0→-1, -1→1, 1→-1 and -1→0. From -1 to 1, for example,
// a like is added and a dislike taken away. The shown row is picked before first() reloads the
// list.
it('counts each vote as the server does', async () => {
  const { id } = (await first()).bit_image
  for (const score of [1, 0, -1, 1, -1, 0]) {
    await images().evaluateImage(id, score)
    const [shown] = images().shown.list
    expect(shown).toMatchObject({ my_score: score })
    expect(shown).toEqual(await first())
  }
})

// Pages count from 0 and hold six here, so the seventh picture pushes '0' onto page 1. Deleting it
// empties that page, and page 0 is loaded instead.
it('goes a page back when the last picture of a page is deleted', async () => {
  for (let byte = 0; byte < 7; byte++) {
    await desktop().pictures.shareBitImage({ ...picture, title: `${byte}`, file: Uint8Array.of(byte) })
  }
  await images().load('arts', 1)
  expect(titles()).toEqual(['0'])
  await images().deleteBitImage(images().shown.list[0]?.bit_image.id ?? 0)
  expect(images().shown).toMatchObject({ page: 0, pageCount: 1, list: { length: 6 } })
})

it('keeps a shared picture once', async () => {
  const { shareImageStore, toastStore } = stores
  const item = await first()
  await shareImageStore.addBitImageDownloadTime(item)
  const [work] = shareImageStore.localImageList
  expect(work).toMatchObject({ title: item.bit_image.title, screen_type: 'gif' })

  // The new name lets the second download show that it puts the shared title back.
  await shareImageStore.setLocalImageName(work?.id ?? 0, 'Mine')
  await shareImageStore.addBitImageDownloadTime(item)
  expect(toastStore.errMsg).toBe('我的作品已存在')
  expect(shareImageStore.localImageList).toMatchObject([{ id: work?.id, title: item.bit_image.title }])
  // The page's own row is read before first() replaces it; both must have risen by one, not two.
  for (const shown of [images().shown.list[0], await first()])
    expect(shown?.bit_image.download_times).toBe(item.bit_image.download_times + 1)
})

it('shows the page that was asked for last, though an earlier one comes later', async () => {
  const { control } = stores
  await control.webAsked()
  await control.webFault('/pictures/list', 'stall')
  const slow = images().load('new')
  await expect.poll(control.webAsked).toContain('/pictures/list_v3')
  await images().load('arts')
  await control.webMend()
  // Without this wait the check could run before the late answer arrives.
  await slow
  expect(images().shown.order).toBe('arts')
})

// The filter and the user are both part of the list's query, so a change of either empties it
// without a load.
it('shows no rows of another screen or another user', async () => {
  await images().load('arts')
  await stores.select(DOT_SCREEN)
  expect(titles()).toEqual([])
  await stores.select(COLOUR_SCREEN)
  await images().load('arts')
  await webService.userLogout()
  expect(images().shown).toMatchObject({ order: 'hot', list: [] })

  await images().load('like')
  expect(stores.toastStore.errMsg).toBe('请登录后尝试')
})

it.each([
  ['image already exists!', '图片已存在', ada.name],
  ['<b>Fatal error</b>', '无法完成请求', ada.name],
  ['session err', '请登录后尝试', undefined],
])('explains the refusal "%s"', async (err_message, message, userAfterwards) => {
  // A code other than 0 is a refusal; only the session error also logs the user out.
  await stores.control.webFault('/pictures', 'answer', { body: { code: 1, err_message } })
  await stores.shareImageStore.shareBitImage({ ...picture, title: 'Cat', file: new Uint8Array() })
  expect(stores.toastStore.errMsg).toBe(message)
  await expect.poll(() => stores.userStore.user?.name).toBe(userAfterwards)
})
