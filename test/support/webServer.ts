import { once } from 'node:events'
import { createServer, type OutgoingHttpHeaders } from 'node:http'
import type { AddressInfo } from 'node:net'

interface Asked {
  path: string
  body: unknown
  cookie?: string
}
export type Answer = { headers?: OutgoingHttpHeaders; status?: number; body: object | Uint8Array }

/** A web service for tests: it answers each path as told, and keeps what it was asked. */
export async function startTestServer(answers: Record<string, Answer>) {
  const asked: Asked[] = []
  const server = createServer(async (request, response) => {
    const chunks: Buffer[] = []
    for await (const chunk of request) chunks.push(chunk)
    const body = Buffer.concat(chunks)
    const path = request.url ?? ''
    const isJson = request.headers['content-type'] === 'application/json'
    asked.push({ path, body: isJson ? JSON.parse(body.toString()) : body, cookie: request.headers.cookie })
    const answer = answers[path.split('?')[0] ?? '']
    if (!answer) return response.writeHead(404).end('not here')
    response.writeHead(answer.status ?? 200, answer.headers)
    response.end(answer.body instanceof Uint8Array ? answer.body : JSON.stringify(answer.body))
  }).listen(0, '127.0.0.1')
  await once(server, 'listening')
  return {
    address: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    asked,
    answers,
    close: () => {
      server.closeAllConnections()
      server.close()
    },
  }
}
export type TestServer = Awaited<ReturnType<typeof startTestServer>>
