import { randomInt } from 'node:crypto'
import { once } from 'node:events'
import { createServer, type Server } from 'node:net'

/** Below the ports that the systems give to whoever asks for any. */
const FIRST = 20_000
const BLOCKS = 2500

export interface Ports {
  page: number
  devices: number
  debugging: number
  release(): void
}

function listen(port: number): Promise<Server | undefined> {
  const server = createServer().listen(port, '127.0.0.1').unref()
  return once(server, 'listening').then(
    () => server,
    () => undefined,
  )
}

/** Ports that stay one application's, also while it starts anew: the one before them is held as a sign to other tests. */
export async function reservePorts(): Promise<Ports> {
  const first = FIRST + 4 * randomInt(BLOCKS)
  const sign = await listen(first)
  if (!sign) return reservePorts()
  const tried = await Promise.all([1, 2, 3].map((next) => listen(first + next)))
  await Promise.all(tried.map((server) => server && once(server.close(), 'close')))
  if (tried.every(Boolean))
    return { page: first + 1, devices: first + 2, debugging: first + 3, release: () => sign.close() }
  sign.close()
  return reservePorts()
}
