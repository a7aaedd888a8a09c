import { existsSync, mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { deflateRawSync } from 'node:zlib'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { startTestServer, type TestServer } from '../../../test/support/webServer.ts'
import { Database } from '../database/database.ts'
import { setSession } from '../database/session.ts'
import { Pictures } from './pictures.ts'

let folder: string
let database: Database
let server: TestServer
let pictures: Pictures

beforeEach(async () => {
  folder = mkdtempSync(join(tmpdir(), 'pictures-'))
  database = new Database(join(folder, 'db'), 'lintaver')
  await database.connect([])
  server = await startTestServer({})
  pictures = new Pictures(
    { address: server.address, files: `${server.address}/files` },
    'lintaver',
    database,
    join(folder, 'kept'),
  )
})
afterEach(async () => {
  server.close()
  await database.close()
  rmSync(folder, { recursive: true })
})

const time = { secs_since_epoch: 1_700_000_000 }
const item = {
  bit_image: {
    id: 3,
    md5: 'abc',
    title: '',
    width: 1,
    height: 1,
    screen_type: 'PNG',
    create_at: time,
    update_at: time,
  },
  like_count: 2,
  dislike_count: 0,
}

test("lists need a login only for what is the user's own", async () => {
  const list = { body: { code: 0, data: { data: [item], totle_count: 4 } } }
  server.answers['/list_v3'] = list
  server.answers['/user_likes_v3'] = list
  expect(await pictures.getSharedImageList('new', 1, [320], [172], ['PNG'])).toMatchObject({
    errCode: 0,
    data: { pageCount: 4, list: [{ bit_image: { id: 3, md5: 'abc' }, createdAt: 1_700_000_000_000 }] },
  })
  expect(server.asked[0]?.body).toEqual({
    page: 1,
    per_page: 6,
    company: 'lintaver',
    order_by_date: true,
    screen_type: ['PNG'],
    widths: [320],
    heights: [172],
  })
  expect(await pictures.getSharedImageList('like', 1, [], [], [])).toEqual({ errCode: 'noLogin' })
  expect(server.asked).toHaveLength(1)

  await setSession(await database.connection(), 'cookie', 7)
  expect((await pictures.getSharedImageList('like', 1, [], [], [])).data?.list).toMatchObject([{ my_score: 1 }])
  expect(server.asked[1]?.body).toMatchObject({ session: { session: 'cookie', company: 'lintaver' } })
})

test('a shared picture is downloaded once and kept inflated', async () => {
  server.answers['/files/abc'] = { body: deflateRawSync('GIF89a\0\0\0\0') }
  const [first, second] = [await pictures.downloadImage('abc'), await pictures.downloadImage('abc')]
  expect([first, second]).toMatchObject([{ errCode: 0 }, first])
  expect(server.asked).toHaveLength(1)
  expect(await pictures.downloadImage('../db')).toEqual({ errCode: 'badPicture' })
  expect(await pictures.downloadImage('missing')).toEqual({ errCode: 'noAnswer' })
  expect(existsSync(join(folder, 'kept', 'missing'))).toBe(false)
})

test('a picture is shared as a form', async () => {
  server.answers['/share_bit_image'] = { body: { code: 1, err_message: 'image already exists!' } }
  const picture = {
    title: 'Cat',
    description: '',
    width: 320,
    height: 172,
    kind: 'PNG',
    data: new Uint8Array([1, 2, 3]),
  }
  await setSession(await database.connection(), 'cookie', 7)
  expect(await pictures.shareBitImage(picture)).toMatchObject({ errCode: 'knownPicture' })
  const form = String(server.asked[0]?.body)
  for (const field of ['title', 'screen_type', 'user_id', 'session', 'company', 'image'])
    expect(form).toContain(`name="${field}"`)
})

test("pictures of the user's own are kept, renamed and deleted", async () => {
  const saved = await pictures.shareLocalImage(new Uint8Array([1, 2]), 'png', 'Cat')
  expect(await pictures.setLocalImageName(saved.id, 'Dog')).toBe(true)
  const [kept] = await pictures.getLocalImageList()
  expect(kept).toMatchObject({ title: 'Dog', screen_type: 'png' })
  expect([...(kept?.data ?? [])]).toEqual([1, 2])
  expect([await pictures.deleteLocalImage(saved.id), await pictures.deleteLocalImage(saved.id)]).toEqual([true, false])
})
