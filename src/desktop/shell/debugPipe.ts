import type { Readable, Writable } from 'node:stream'

type Parameters = Record<string, unknown>
interface Message {
  id?: number
  method?: string
  params?: Parameters
  result?: Parameters
  error?: { message: string }
}

/** Speaks with a browser over its debugging pipe: JSON texts, each ended by a zero byte. */
export class DebugPipe {
  private readonly waiting = new Map<number, (reply: Message) => void>()
  private calls = 0
  private unfinished = ''

  constructor(
    private readonly toBrowser: Writable,
    fromBrowser: Readable,
    private readonly onEvent: (method: string, params: Parameters) => void,
  ) {
    fromBrowser.setEncoding('utf8').on('data', (text: string) => {
      const messages = (this.unfinished + text).split('\0')
      this.unfinished = messages.pop() ?? ''
      for (const message of messages) this.receive(JSON.parse(message))
    })
    // The browser is gone; its exit says so.
    toBrowser.on('error', () => {})
  }

  call<Result>(method: string, params: Parameters = {}, sessionId?: string): Promise<Result> {
    const id = ++this.calls
    this.toBrowser.write(`${JSON.stringify({ id, method, params, sessionId })}\0`)
    return new Promise((resolve, reject) =>
      this.waiting.set(id, ({ result, error }) =>
        error ? reject(new Error(`${method}: ${error.message}`)) : resolve(result as Result),
      ),
    )
  }

  private receive(message: Message): void {
    const { id = 0, method, params = {} } = message
    if (method) this.onEvent(method, params)
    this.waiting.get(id)?.(message)
    this.waiting.delete(id)
  }
}
