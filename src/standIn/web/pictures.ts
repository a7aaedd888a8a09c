import { createHash } from 'node:crypto'
import type { ImageShare } from '../../contract/cloud.ts'
import { simulatedPaths } from '../../contract/simulation.ts'
import type { User, UserOf } from './accounts.ts'
import { firstPictureFile, firstPictures } from './firstPictures.ts'
import { type Asked, type Keep, notFound, type Reply, type Routes } from './route.ts'

interface Picture {
  userId: number
  user_name: string
  /** Votes by the users' ids. */
  scores: Record<number, number>
  bit_image: Omit<ImageShare['bit_image'], 'screen_type'> & { screen_type: string; create_at: object }
  /** Raw DEFLATE, in base 64. */
  file?: string
}

interface Query {
  page: number
  per_page: number
  screen_type: string[]
  widths: number[]
  heights: number[]
  order_by_date?: boolean
}

const agreed = (data?: object): Reply => ({ body: { code: 0, data } })
const refused = (err_message: string): Reply => ({ body: { code: 1, err_message } })

const votes = ({ scores }: Picture, score: number) => Object.values(scores).filter((vote) => vote === score).length

/** The picture server. */
export function pictureRoutes(keep: Keep, userOf: UserOf): Routes {
  const records = keep('pictures', () => ({
    lastId: 100,
    pictures: firstPictures() as Picture[],
    reports: [] as object[],
  }))
  const { pictures } = records

  function list(query: Query, user: User | undefined, wanted: (picture: Picture) => boolean = () => true): Reply {
    const { page, per_page, widths, heights } = query
    const fits = ({ bit_image: { screen_type, width, height } }: Picture) =>
      query.screen_type.includes(screen_type) && widths.includes(width) && heights.includes(height)
    const found = pictures.filter(fits).filter(wanted).toReversed()
    const rank = (picture: Picture) => votes(picture, 1) + picture.bit_image.download_times
    if (query.order_by_date === false) found.sort((a, b) => rank(b) - rank(a))
    const data = found.slice((page - 1) * per_page, page * per_page).map((picture) => ({
      bit_image: picture.bit_image,
      user_name: picture.user_name,
      my_score: (user && picture.scores[user.id]) ?? null,
      like_count: votes(picture, 1),
      dislike_count: votes(picture, -1),
    }))
    return agreed({ data, totle_count: Math.ceil(found.length / per_page) })
  }

  const asUser =
    <Body>(route: (user: User, body: Body) => Reply) =>
    ({ json }: Asked) => {
      const body = json<Body & { session: { session: string } }>()
      const user = userOf(body.session.session)
      return user ? route(user, body) : refused('session err')
    }

  const change = (id: number, work: (picture: Picture) => unknown, owner?: User): Reply => {
    const picture = pictures.find(({ bit_image, userId }) => bit_image.id === id && (!owner || userId === owner.id))
    if (!picture) return refused('Record not found')
    work(picture)
    return agreed()
  }

  const post = `POST ${simulatedPaths.pictures}`
  return {
    [`${post}/list_v3`]: ({ json }) => list(json(), userOf(json<{ session?: string }>().session)),
    [`${post}/user_likes_v3`]: asUser((user, query: Query) => list(query, user, ({ scores }) => scores[user.id] === 1)),
    [`${post}/user_bit_image_list_v3`]: asUser((user, query: Query) =>
      list(query, user, ({ userId }) => userId === user.id),
    ),
    [`${post}/like`]: asUser((user, { bit_image_id, score }: { bit_image_id: number; score: number }) =>
      change(bit_image_id, ({ scores }) => Object.assign(scores, { [user.id]: score })),
    ),
    [`${post}/add_bit_image_download_count`]: ({ json }) =>
      change(json<{ bit_image_id: number }>().bit_image_id, ({ bit_image }) => bit_image.download_times++),
    [`${post}/delete_bit_image`]: asUser((user, { bit_image_id }: { bit_image_id: number }) =>
      change(bit_image_id, (picture) => pictures.splice(pictures.indexOf(picture), 1), user),
    ),
    [`${post}/report_bit_image`]: asUser((_, { report_bit_image }: { report_bit_image: { bit_image_id: number } }) =>
      change(report_bit_image.bit_image_id, () => records.reports.push(report_bit_image)),
    ),
    async [`${post}/share_bit_image`]({ body, headers }) {
      const type = { 'Content-Type': headers['content-type'] ?? '' }
      const form = await new Response(new Uint8Array(body), { headers: type }).formData()
      const field = (name: string) => String(form.get(name))
      const user = userOf(field('session'))
      if (!user) return refused('session err')
      const file = Buffer.from(await (form.get('image') as Blob).arrayBuffer())
      const md5 = createHash('md5').update(file).digest('hex')
      if (pictures.some(({ bit_image }) => bit_image.md5 === md5)) return refused('image already exists!')
      const bit_image = {
        id: ++records.lastId,
        md5,
        title: field('title'),
        description: field('description'),
        width: Number(field('width')),
        height: Number(field('height')),
        screen_type: field('screen_type'),
        download_times: 0,
        create_at: { secs_since_epoch: Math.floor(Date.now() / 1000) },
      }
      pictures.push({ userId: user.id, user_name: user.name, scores: {}, bit_image, file: file.toString('base64') })
      return agreed()
    },
    [`GET ${simulatedPaths.pictureFiles}/*`]({ name }) {
      const stored = pictures.find(({ bit_image }) => bit_image.md5 === name)?.file
      const body = stored ? Buffer.from(stored, 'base64') : firstPictureFile(name)
      return body ? { body } : notFound
    },
  }
}
