import * as z from 'zod'
import { count, id, listed, pageCount, prose, word } from './parts.ts'

const LAST_SECOND = Date.UTC(9999, 0) / 1000

/** The server names a picture's file; on this machine the name must stay one. */
export const fileName = z.string().regex(/^\w{1,128}$/)

export const imageShare = z
  .object({
    bit_image: z.object({
      id,
      md5: fileName,
      title: prose,
      description: prose.default(''),
      width: word,
      height: word,
      screen_type: z.enum(['PNG', 'GIF', 'dot_png', 'dot_gif', 'keyboard_gif']),
      download_times: count.default(0),
      create_at: z
        .object({ secs_since_epoch: count.max(LAST_SECOND) })
        .optional()
        .catch(undefined),
    }),
    user_name: prose.optional(),
    /** The asking user's own vote. */
    my_score: z.int().min(-1).max(1).default(0),
    like_count: count.default(0),
    dislike_count: count.default(0),
  })
  .transform(({ bit_image: { create_at, ...bit_image }, ...item }) => ({
    ...item,
    bit_image,
    /** Milliseconds. */
    createdAt: create_at && create_at.secs_since_epoch * 1000,
  }))

export const imageList = z
  .object({ data: listed(imageShare, ({ bit_image }) => bit_image.id), totle_count: pageCount() })
  .transform(({ data, totle_count }) => ({ list: data, pageCount: totle_count }))
