import { once } from 'node:events'
import { createServer, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { expect, onTestFinished, test, vi } from 'vitest'
import { download } from './download.ts'
import * as replies from './replies.ts'

/** Begins a download whose answer the test writes, under a clock that the test moves. */
async function begin(limit = 100) {
  const server = createServer().listen(0, '127.0.0.1')
  await once(server, 'listening')
  let bytesCame = () => {}
  const { readBody } = replies
  vi.spyOn(replies, 'readBody').mockImplementation((answer, most, onBytes) =>
    readBody(answer, most, () => {
      onBytes?.()
      bytesCame()
    }),
  )
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  onTestFinished(() => {
    vi.useRealTimers()
    vi.restoreAllMocks()
    server.close().closeAllConnections()
  })
  const result = download(`http://127.0.0.1:${(server.address() as AddressInfo).port}`, 'file', limit)
  const response: ServerResponse = (await once(server, 'request'))[1]
  const send = (text: string) =>
    new Promise<void>((resolve) => {
      bytesCame = resolve
      response.write(text)
    })
  return { result, response, send }
}

test('a slow download goes on as long as bytes come', async () => {
  const { result, response, send } = await begin()
  for (const text of 'slow') {
    vi.advanceTimersByTime(59_000)
    await send(text)
  }
  response.end()
  expect(String((await result).data)).toBe('slow')
})

test.each(['', 'half'])('a download that stalls after "%s" is given up in a minute', async (text) => {
  const { result, send } = await begin()
  if (text) await send(text)
  vi.advanceTimersByTime(60_000)
  expect(await result).toEqual({ errCode: 'noAnswer' })
})

test('an endless download is ended', async () => {
  const { result, response, send } = await begin(3)
  const ended = once(response, 'close')
  await send('more')
  expect(await result).toEqual({ errCode: 'badAnswer' })
  await ended
})
