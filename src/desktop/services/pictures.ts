import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { promisify } from 'node:util'
import { deflateRaw, inflateRaw } from 'node:zlib'
import { eq, isNull, or, sql } from 'drizzle-orm'
import type { ZodType } from 'zod'
import type { ImgItemTab, PictureOperations, ServiceResult } from '../../contract/cloud.ts'
import { fileName, imageList } from '../../contract/schemas/pictures.ts'
import type { Database } from '../database/database.ts'
import { CImage } from '../database/schema.ts'
import { getSession } from '../database/session.ts'
import { replaceFile } from '../replaceFile.ts'
import { download } from './download.ts'
import { codedResult, failed, nothing, succeeded } from './replies.ts'
import { postJson, request } from './request.ts'
import type { ServiceSettings } from './settings.ts'
import { isShowable } from './showable.ts'

const perPage = 6
/** A shared picture is small; whatever inflates to more is none. */
const largestPicture = 64 * 1024 * 1024
/** How long sending a picture may take, in milliseconds. */
const transferLimit = 60_000

// Pictures travel and are stored as raw DEFLATE.
const pack = promisify(deflateRaw)
const unpack = (data: ArrayBuffer | Buffer) =>
  promisify(inflateRaw)(data, { maxOutputLength: largestPicture }).catch(() => undefined)

const listPaths: Record<ImgItemTab, string> = {
  hot: '/list_v3',
  new: '/list_v3',
  like: '/user_likes_v3',
  arts: '/user_bit_image_list_v3',
}

const resultOf = async <Data>(answer: Response | undefined, schema: ZodType<Data>): Promise<ServiceResult<Data>> =>
  answer?.status === 400 ? failed('tooManyRequests') : codedResult(answer, schema)

/** The client of the picture server, and the pictures that the user keeps on this machine. */
export class Pictures implements PictureOperations {
  constructor(
    private readonly addresses: ServiceSettings['pictures'],
    private readonly company: string,
    private readonly database: Database,
    /** Where downloaded pictures stay. */
    private readonly folder: string,
  ) {}

  readonly getSharedImageList: PictureOperations['getSharedImageList'] = async (
    tab,
    page,
    { width, height, kinds },
  ) => {
    const session = await this.session()
    const ofUser = tab === 'like' || tab === 'arts'
    if (ofUser && !session) return failed('noLogin')
    const query = {
      page,
      per_page: perPage,
      screen_type: kinds,
      widths: [width],
      heights: [height],
      ...(ofUser
        ? { session: session?.login }
        : { session: session?.login.session, company: this.company, order_by_date: tab === 'new' }),
    }
    const result = await resultOf(await postJson(this.addressOf(listPaths[tab]), query), imageList)
    if (tab === 'like') for (const item of result.data?.list ?? []) item.my_score = 1
    return result
  }

  readonly downloadImage: PictureOperations['downloadImage'] = async (md5) => {
    if (!fileName.safeParse(md5).success) return failed('badPicture')
    const path = join(this.folder, md5)
    const kept = await readFile(path).catch(() => undefined)
    if (kept && isShowable(kept)) return succeeded(kept)

    const packed = await download(this.addresses.files, md5, largestPicture)
    if (packed.errCode !== 0) return packed
    const picture = await unpack(packed.data)
    if (!picture || !isShowable(picture)) return failed('badPicture')
    // Without a place to keep it, it is downloaded again the next time.
    await replaceFile(path, picture).catch((error) => console.error(`${path} could not be kept:`, error.message))
    return succeeded(picture)
  }

  readonly evaluateImage: PictureOperations['evaluateImage'] = (bit_image_id, score) =>
    this.postAsUser('/like', ({ login }) => ({ session: login, score, bit_image_id }))

  readonly addBitImageDownloadTime: PictureOperations['addBitImageDownloadTime'] = (bit_image_id) =>
    this.postAsUser('/add_bit_image_download_count', () => ({ bit_image_id }))

  readonly deleteBitImage: PictureOperations['deleteBitImage'] = (bit_image_id) =>
    this.postAsUser('/delete_bit_image', ({ login }) => ({ session: login, bit_image_id }))

  readonly reportBitImage: PictureOperations['reportBitImage'] = (bit_image_id, report_type, description) =>
    this.postAsUser('/report_bit_image', ({ login, userId }) => ({
      session: login,
      report_bit_image: { user_id: userId, company: this.company, bit_image_id, report_type, description },
    }))

  readonly shareBitImage: PictureOperations['shareBitImage'] = async ({ kind, file, ...picture }) => {
    const session = await this.session()
    if (!session) return failed('noLogin')
    const form = new FormData()
    const fields = { ...picture, screen_type: kind, user_id: session.userId, ...session.login }
    for (const [name, value] of Object.entries(fields)) form.append(name, String(value))
    form.append('image', new Blob([new Uint8Array(await pack(file))]), 'image')
    const sending = { method: 'POST', body: form, signal: AbortSignal.timeout(transferLimit) }
    return resultOf(await request(this.addressOf('/share_bit_image'), sending), nothing)
  }

  readonly getLocalImageList = async () => {
    const db = await this.database.connection()
    const rows = await db
      // A damaged row may hold values of any type.
      .select({
        id: CImage.id,
        screen_type: CImage.screen_type,
        title: sql<string>`cast(coalesce(${CImage.title}, '') as text)`,
        data: sql<ArrayBuffer>`cast(coalesce(${CImage.data}, '') as blob)`,
      })
      .from(CImage)
      .where(or(isNull(CImage.company), eq(CImage.company, this.company)))
    return Promise.all(rows.map(async ({ data, ...work }) => ({ ...work, file: await unpack(data) })))
  }

  readonly shareLocalImage: PictureOperations['shareLocalImage'] = async (file, screen_type, title) => {
    const db = await this.database.connection()
    const row = { title, screen_type, company: this.company, create_at: Date.now(), data: await pack(file) }
    const { lastInsertRowid } = await db.insert(CImage).values(row)
    return { id: Number(lastInsertRowid), title, screen_type, file }
  }

  readonly deleteLocalImage = async (id: number) => {
    const db = await this.database.connection()
    return (await db.delete(CImage).where(eq(CImage.id, id))).rowsAffected > 0
  }

  readonly setLocalImageName = async (id: number, title: string) => {
    const db = await this.database.connection()
    return (await db.update(CImage).set({ title }).where(eq(CImage.id, id))).rowsAffected > 0
  }

  /** The login as the picture server wants to see it. */
  private async session() {
    const found = await getSession(await this.database.connection())
    return found && { userId: found.userId, login: { session: found.session, company: this.company } }
  }

  private async postAsUser(
    path: string,
    body: (session: NonNullable<Awaited<ReturnType<Pictures['session']>>>) => object,
  ): Promise<ServiceResult> {
    const session = await this.session()
    return session ? resultOf(await postJson(this.addressOf(path), body(session)), nothing) : failed('noLogin')
  }

  private addressOf(path: string): string {
    return this.addresses.address && this.addresses.address + path
  }
}
