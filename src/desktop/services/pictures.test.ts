import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { deflateRawSync } from 'node:zlib'
import { expect, onTestFinished, test } from 'vitest'
import { ada, signUp } from '../../../test/support/account.ts'
import { openWebServices } from '../../../test/support/webServices.ts'
import { Database } from '../database/database.ts'
import { Pictures } from './pictures.ts'

const words = (...values: number[]) => Buffer.from(Uint16Array.from(values).buffer)

/** The head of a GIF and of its frames, each after a comment. */
const gif = (side: number, ...frames: number[]) =>
  Buffer.concat([
    Buffer.from('GIF89a'),
    words(side, side),
    Buffer.from([0x80, 0, 0, 0, 0, 0, 255, 255, 255]),
    ...frames.flatMap((side) => [
      Buffer.from([0x21, 0xfe, 1, 0x2c, 0, 0x2c]),
      words(0, 0, side, side),
      Buffer.from([0, 2, 2, 0x44, 1, 0]),
    ]),
    Buffer.from(';'),
  ])

const hugePng = Buffer.from('89504e470d0a1a0a0000000d4948445200004e2000004e20', 'hex')

const filter = { width: 16, height: 16, kinds: ['GIF'] }
const cat = {
  title: 'Cat',
  description: 'Asleep',
  width: 16,
  height: 16,
  kind: 'GIF',
  file: gif(16, 16),
}

test('a shared picture is listed, liked and downloaded once; lists of the user need a login', async () => {
  const { control, desktop } = await openWebServices()
  const { pictures } = desktop
  expect(await pictures.getSharedImageList('like', 1, filter)).toEqual({ errCode: 'noLogin' })
  expect(await pictures.shareBitImage(cat)).toEqual({ errCode: 'noLogin' })
  await signUp(desktop)
  expect(await pictures.shareBitImage(cat)).toMatchObject({ errCode: 0 })
  expect(await pictures.shareBitImage(cat)).toEqual({ errCode: 'knownPicture' })

  const [item] = (await pictures.getSharedImageList('arts', 1, filter)).data?.list ?? []
  if (!item) throw new Error('The list is empty.')
  expect(item).toMatchObject({ bit_image: { title: 'Cat', description: 'Asleep' }, user_name: ada.name, my_score: 0 })
  expect(Date.now() - (item.createdAt ?? 0)).toBeLessThan(60_000)
  await pictures.evaluateImage(item.bit_image.id, 1)
  for (const tab of ['like', 'hot', 'new'] as const)
    expect((await pictures.getSharedImageList(tab, 1, filter)).data?.list).toMatchObject([
      { my_score: 1, like_count: 1 },
    ])

  await control.webAsked()
  for (const _ of [1, 2]) expect((await pictures.downloadImage(item.bit_image.md5)).data).toEqual(gif(16, 16))
  expect(await control.webAsked()).toHaveLength(1)
})

test('an odd entry of a list harms only itself', async () => {
  const { control, desktop } = await openWebServices()
  const image = { md5: 'abc', title: 'Cat', width: 16, height: 16, screen_type: 'GIF' }
  const odd = [{ md5: '../db' }, { title: {} }, { width: -1 }, { screen_type: 'EXE' }]
  const undated = [{ create_at: { secs_since_epoch: 1e300 } }, { create_at: null }, { id: 4 }]
  const data = [null, {}, ...[...odd, ...undated].map((fault, id) => ({ bit_image: { id, ...image, ...fault } }))]
  await control.webFault('/pictures', 'answer', { body: { code: 0, data: { data, totle_count: 1 } } })
  expect((await desktop.pictures.getSharedImageList('hot', 1, filter)).data?.list).toMatchObject(
    [4, 5].map((id) => ({ bit_image: { id }, createdAt: undefined })),
  )
})

test.each([
  ['a GIF that calls itself huge', deflateRawSync(gif(20_000, 1))],
  ['a small GIF with a huge frame', deflateRawSync(gif(16, 16, 20_000))],
  ['a GIF with frames without end', deflateRawSync(gif(1000, ...Array(100).fill(1000)))],
  ['a PNG that calls itself huge', deflateRawSync(hugePng)],
  ['a picture that is mostly something else', deflateRawSync(Buffer.concat([gif(16, 16), Buffer.alloc(17 << 20)]))],
  ['a file that inflates without end', deflateRawSync(Buffer.concat([gif(16, 16), Buffer.alloc(65 << 20)]))],
  ['no picture', deflateRawSync('<svg onload="alert(1)"/>')],
  ['no DEFLATE', Buffer.from([0, 1, 2, 3])],
])('%s is neither shown nor kept', async (_, body) => {
  const { control, desktop } = await openWebServices()
  await control.webFault('/pictures/files', 'answer', { body })
  expect(await desktop.pictures.downloadImage('abc')).toEqual({ errCode: 'badPicture' })
  expect(await desktop.pictures.downloadImage('abc')).toEqual({ errCode: 'notFound' })
})

test('the name of a file leads to no other', async () => {
  const { pictures } = (await openWebServices()).desktop
  expect(await pictures.downloadImage('../company/lintaver/icon.png')).toEqual({ errCode: 'badPicture' })
})

test.each([`data = x'00010203'`, 'data = 7', 'data = null, title = null'])(
  'works are kept, renamed and deleted, also one with %s',
  async (damage) => {
    const folder = mkdtempSync(join(tmpdir(), 'pictures-'))
    const database = new Database(join(folder, 'db'), 'lintaver')
    onTestFinished(() => database.close().then(() => rmSync(folder, { recursive: true })))
    await database.connect([])
    const pictures = new Pictures({ address: '', files: '' }, 'lintaver', database, folder)
    const sound = await pictures.shareLocalImage(gif(16), 'gif', 'Cat')
    const { id } = await pictures.shareLocalImage(gif(16), 'gif', 'Cat')
    await (await database.connection()).run(`update CImage set ${damage} where id = ${id}`)

    expect(await pictures.getLocalImageList()).toMatchObject([sound, { title: expect.any(String), file: undefined }])
    expect(await pictures.setLocalImageName(sound.id, 'Dog')).toBe(true)
    expect([await pictures.deleteLocalImage(id), await pictures.deleteLocalImage(id)]).toEqual([true, false])
    expect(await pictures.getLocalImageList()).toEqual([{ ...sound, title: 'Dog' }])
  },
)
