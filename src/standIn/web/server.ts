import { createServer, type IncomingMessage, type Server } from 'node:http'
import { buffer } from 'node:stream/consumers'
import type { WebFaults } from './faults.ts'
import { notFound, type Reply, type Routes } from './route.ts'

/** A page in a browser reaches the loopback address too: from its own origin, or under a name that it points there. */
const isFromBrowser = ({ headers }: IncomingMessage): boolean =>
  'origin' in headers || 'sec-fetch-site' in headers || !/^(127\.0\.0\.1|localhost):\d+$/.test(headers.host ?? '')

/** An HTTP server for a table of routes. `done` is called when a route has done its work, before the reply leaves. */
export function serveRoutes(routes: Routes, faults: WebFaults, done: (path: string) => void): Server {
  async function reply(request: IncomingMessage, { pathname, searchParams: query }: URL): Promise<Reply> {
    const { method, headers } = request
    const nameAt = pathname.lastIndexOf('/') + 1
    const route = routes[`${method} ${pathname}`] ?? routes[`${method} ${pathname.slice(0, nameAt)}*`]
    if (!route) return notFound
    try {
      const body = await buffer(request)
      const name = decodeURIComponent(pathname.slice(nameAt))
      return await route({ query, headers, body, name, json: () => JSON.parse(body.toString()) })
    } catch (error) {
      return { status: 400, body: String(error) }
    } finally {
      done(pathname)
    }
  }

  return createServer((request, response) => {
    if (isFromBrowser(request)) return response.writeHead(403).end()
    const address = `http://localhost${request.url}`
    if (!URL.canParse(address)) return response.destroy()
    const url = new URL(address)
    faults.answer(url.pathname, response, () => reply(request, url)).catch(() => response.destroy())
  })
}
