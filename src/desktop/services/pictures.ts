import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { promisify } from 'node:util'
import { inflateRaw } from 'node:zlib'
import { eq } from 'drizzle-orm'
import type {
  CImage as CImageRecord,
  ImageShare,
  ImgItemTab,
  PictureOperations,
  ServiceResult,
} from '../../contract/cloud.ts'
import type { Database } from '../database/database.ts'
import { CImage } from '../database/schema.ts'
import { getSession } from '../database/session.ts'
import { replaceFile } from '../replaceFile.ts'
import { codedResult, noSession, postJson, questionLimit, request } from './request.ts'
import type { ServiceSettings } from './settings.ts'

const inflate = promisify(inflateRaw)

const perPage = 6
/** A shared picture is small; whatever inflates to more is none. */
const largestPicture = 64 * 1024 * 1024

/** Unix time as the picture server writes it. */
interface ServerTime {
  secs_since_epoch: number
}
type ReceivedImage = Omit<ImageShare, 'createdAt' | 'updatedAt' | 'bit_image'> & {
  bit_image: ImageShare['bit_image'] & { create_at: ServerTime; update_at: ServerTime }
}

const listPaths: Record<ImgItemTab, string> = {
  hot: '/list_v3',
  new: '/list_v3',
  like: '/user_likes_v3',
  arts: '/user_bit_image_list_v3',
}

/** The client of the picture server, and the pictures that the user keeps on this machine. */
export class Pictures implements PictureOperations {
  constructor(
    private readonly addresses: ServiceSettings['pictures'],
    private readonly company: string,
    private readonly database: Database,
    /** Where downloaded pictures stay. */
    private readonly folder: string,
  ) {}

  readonly getSharedImageList: PictureOperations['getSharedImageList'] = async (tab, page, widths, heights, kinds) => {
    const session = await this.session()
    const ofUser = tab === 'like' || tab === 'arts'
    if (ofUser && !session) return noSession
    const { data, ...result } = await this.post<{ data: ReceivedImage[]; totle_count: number }>(listPaths[tab], {
      page,
      per_page: perPage,
      screen_type: kinds,
      widths,
      heights,
      ...(ofUser
        ? { session: session?.login }
        : { session: session?.login.session, company: this.company, order_by_date: tab === 'new' }),
    })
    if (!data) return result
    const images = data.data.map(({ bit_image: { create_at, update_at, ...bit_image }, ...item }) => ({
      ...item,
      bit_image,
      my_score: tab === 'like' ? 1 : item.my_score,
      createdAt: create_at.secs_since_epoch * 1000,
      updatedAt: update_at.secs_since_epoch * 1000,
    }))
    return { ...result, data: { data: images, totle_count: data.totle_count } }
  }

  readonly downloadImage: PictureOperations['downloadImage'] = async (md5) => {
    // The server names the file; on this machine the name must stay one.
    if (!/^\w+$/.test(md5)) return undefined
    const path = join(this.folder, md5)
    const kept = await readFile(path).catch(() => undefined)
    if (kept) return kept
    try {
      const answer = await request(this.addresses.files && `${this.addresses.files}/${md5}`)
      if (!answer?.ok) return undefined
      const picture = await inflate(await answer.arrayBuffer(), { maxOutputLength: largestPicture })
      await replaceFile(path, picture)
      return picture
    } catch (error) {
      console.error(`The shared picture ${md5} could not be kept:`, (error as Error).message)
      return undefined
    }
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

  readonly shareBitImage: PictureOperations['shareBitImage'] = async ({ kind, data, ...picture }) => {
    const session = await this.session()
    if (!session) return noSession
    const form = new FormData()
    const fields = { ...picture, screen_type: kind, user_id: session.userId, ...session.login }
    for (const [name, value] of Object.entries(fields)) form.append(name, String(value))
    form.append('image', new Blob([new Uint8Array(data)]), 'image')
    const address = this.addresses.address && `${this.addresses.address}/share_bit_image`
    return codedResult(
      await request(address, { method: 'POST', body: form, signal: AbortSignal.timeout(questionLimit) }),
    )
  }

  readonly getLocalImageList = async () => {
    const db = await this.database.connection()
    return db.select().from(CImage).where(eq(CImage.company, this.company))
  }

  readonly shareLocalImage: PictureOperations['shareLocalImage'] = async (data, screen_type, title) => {
    const db = await this.database.connection()
    const row = { title, screen_type, company: this.company, create_at: Date.now(), data: Buffer.from(data) }
    const saved = await db.insert(CImage).values(row).returning()
    return saved[0] as CImageRecord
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
    return session ? this.post(path, body(session)) : noSession
  }

  private async post<Data>(path: string, body: object): Promise<ServiceResult<Data>> {
    return codedResult(await postJson(this.addresses.address && this.addresses.address + path, body))
  }
}
