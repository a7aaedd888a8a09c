import { timingSafeEqual } from 'node:crypto'
import { once } from 'node:events'
import { createServer, type IncomingMessage } from 'node:http'
import type { AddressInfo } from 'node:net'
import { createBirpc } from 'birpc'
import { type WebSocket, WebSocketServer } from 'ws'
import type { Desktop } from '../contract/desktop.ts'
import { closedByTakeover, type PageCalls, pack, unpack } from '../contract/wire.ts'
import type { RunningDesktop } from './desktop.ts'
import { sendFile } from './pageFiles.ts'

interface PageServerOptions {
  /** 0 takes a free one. */
  port: number
  /** Whoever names it may drive the machine. */
  token: string
  pageFolder: string
  companyFolder: string
  /** Another start of the application wants to see this one. */
  onSecondStart(): void
}

interface PageServer {
  /** The page's address, with the token where no server gets to read it. */
  address: string
  close(): Promise<void>
}

/** Serves the page and carries the contract to it, to one page at a time. Rejects when the port is taken. */
export async function startPageServer(running: RunningDesktop, options: PageServerOptions): Promise<PageServer> {
  let host = ''
  const token = Buffer.from(options.token)
  const knowsToken = (named: string | null | undefined) => {
    const given = Buffer.from(named ?? '')
    return given.length === token.length && timingSafeEqual(given, token)
  }
  // A page of another origin may reach this port, and a foreign name may lead here: both say so in these headers.
  const isOwn = ({ headers }: IncomingMessage) =>
    headers.host === host && (headers.origin === undefined || headers.origin === `http://${host}`)

  const http = createServer((request, response) => {
    const [path = ''] = (request.url ?? '').split('?')
    if (!isOwn(request)) response.writeHead(403).end()
    else if (request.method === 'POST' && path === '/show' && knowsToken(request.headers.authorization)) {
      options.onSecondStart()
      response.writeHead(204).end()
    } else if (path === '/opening')
      response.writeHead(200, { 'Content-Type': 'text/html' }).end('<!doctype html><body bgcolor="#121212">')
    else if (path.startsWith('/company/')) sendFile(response, options.companyFolder, path.slice('/company/'.length))
    else sendFile(response, options.pageFolder, path === '/' ? 'index.html' : path.slice(1))
  })
  http.listen(options.port, '127.0.0.1')
  await once(http, 'listening')
  host = `127.0.0.1:${(http.address() as AddressInfo).port}`

  let dismissPage = () => {}
  const sockets = new WebSocketServer({
    server: http,
    verifyClient: ({ req }: { req: IncomingMessage }) =>
      isOwn(req) && knowsToken(new URLSearchParams(req.url?.split('?')[1]).get('token')),
  })
  sockets.on('connection', (socket) => {
    dismissPage()
    try {
      dismissPage = servePage(socket, running)
    } catch (error) {
      console.error('The page can not be served:', (error as Error).message)
      socket.close()
    }
  })

  return {
    address: `http://${host}/#${options.token}`,
    async close() {
      for (const socket of sockets.clients) socket.terminate()
      http.closeAllConnections()
      http.close()
      await once(http, 'close')
    },
  }
}

/** Answers the page's calls and passes the machine's events on, until it goes. Answers the way to send it away. */
function servePage(socket: WebSocket, { desktop, events, startInfo, pageLeft }: RunningDesktop): () => void {
  const page = createBirpc<PageCalls>(
    {},
    {
      post: (message: Uint8Array) => socket.send(message),
      on: (receive) => socket.on('message', receive),
      serialize: pack,
      deserialize: unpack,
      resolver: (name) => operation(desktop, name),
      onFunctionError: (error, name) => console.error(`${name}:`, error.message),
    },
  )
  page.$callEvent('start', startInfo())
  const stop = events.onAny((name, ...values) => page.$callEvent('event', name, ...values))
  // Unheard, a message that is too large or damaged would end the application. The socket closes by itself.
  socket.on('error', (error) => console.error('The page sent something unreadable:', error.message))
  const leave = () => {
    socket.off('close', leave).removeAllListeners('message')
    stop()
    page.$close()
    pageLeft()
  }
  socket.on('close', leave)
  // A page that hangs never answers the close, so it has left from here on.
  return () => {
    if (socket.readyState !== socket.CLOSED) leave()
    socket.close(closedByTakeover)
  }
}

/** "database.saveConfig": an operation of the contract, nothing that its objects inherit or hold besides. */
function operation(desktop: Desktop, name: string): ((...values: unknown[]) => unknown) | undefined {
  const [group = '', member = ''] = name.split('.')
  const operations: object | undefined = Object.hasOwn(desktop, group) ? desktop[group as keyof Desktop] : undefined
  const found =
    operations && Object.hasOwn(operations, member) ? operations[member as keyof typeof operations] : undefined
  return typeof found === 'function' ? found : undefined
}
