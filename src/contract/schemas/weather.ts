import * as z from 'zod'

const name = z.string().min(1).max(100)

/** The whole degrees of a text such as "-5.4", as far as a screen's one byte holds them. */
const temperature = z
  .union([z.string(), z.number()])
  .transform((degrees) => Number.parseInt(String(degrees), 10))
  .pipe(z.int().min(-128).max(255))

export const weatherReply = z.object({
  city: name.optional().catch(undefined),
  day: z.object({ temperature, phrase: name }),
})
