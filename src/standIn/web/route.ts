import type { IncomingHttpHeaders, OutgoingHttpHeaders } from 'node:http'

export interface Asked {
  query: URLSearchParams
  headers: IncomingHttpHeaders
  body: Buffer
  /** The body as JSON; a request that has none gets status 400. */
  json<Body>(): Body
  /** What stands in the path where the route has its "*". */
  name: string
}

export interface Reply {
  /** Default: 200. */
  status?: number
  headers?: OutgoingHttpHeaders
  /** Bytes and texts go as they are, anything else as JSON. */
  body: object | Uint8Array | string
}

/** By method and path, as "POST /account/login"; the last segment may be "*". */
export type Routes = Record<string, (asked: Asked) => Reply | Promise<Reply>>

/** A service's records under a name of its own, `first()` at the very first start. Changes to them are saved. */
export type Keep = <Records extends object>(name: string, first: () => Records) => Records

export const notFound: Reply = { status: 404, body: '' }
