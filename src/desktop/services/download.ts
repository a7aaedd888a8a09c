import type { ServiceResult } from '../../contract/cloud.ts'
import { failed, readBody } from './replies.ts'
import { request } from './request.ts'

/** A download may take as long as it needs, but is given up when no byte comes for this long. */
const stallLimit = 60_000

/** A file of at most `limit` bytes under the address `base`, which its path must not lead out of. */
export async function download(base: string, path: string, limit: number): Promise<ServiceResult<Buffer>> {
  if (!URL.canParse(base)) return failed('noAnswer')
  const { href } = new URL(`${base}/${path}`)
  if (!href.startsWith(new URL(`${base}/`).href)) return failed('badAnswer')

  const stall = new AbortController()
  const timer = setTimeout(() => stall.abort(), stallLimit)
  try {
    const answer = await request(href, { signal: stall.signal })
    if (answer?.ok) return await readBody(answer, limit, () => timer.refresh())
    return failed(answer?.status === 404 ? 'notFound' : 'noAnswer')
  } finally {
    clearTimeout(timer)
    // Also ends an answer that was not read to its end.
    stall.abort()
  }
}
