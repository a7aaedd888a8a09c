import type { ServerResponse } from 'node:http'
import { notFound, type Reply } from './route.ts'

/**
 * refuse: the service says no; missing: status 404 without a word; proxy: a proxy's error page; answer: the given
 * body. With these the request is not carried out. stall: half of the answer comes, the rest when the services are
 * mended; cut: the connection ends there; damage: a bit in the middle is turned.
 */
export type WebFaultKind = 'refuse' | 'missing' | 'proxy' | 'answer' | 'stall' | 'cut' | 'damage'

export interface WebFault {
  /** Counts only requests whose path begins so. */
  path: string
  kind: WebFaultKind
  times: number
  body?: Reply['body']
}

const refusal = 'Refused on order.'

const substitutes: Partial<Record<WebFaultKind, Reply>> = {
  // In the fields of the account server, and in those of the others.
  refuse: { body: { errCode: 1, errMsg: refusal, code: 1, err_message: refusal } },
  missing: notFound,
  proxy: { status: 502, body: '<html><head><title>502 Bad Gateway</title></head><body>502 Bad Gateway</body></html>' },
}

/** What goes wrong on order with the next requests. */
export class WebFaults {
  private ordered: WebFault[] = []
  private readonly stalled: (() => void)[] = []

  order(fault: WebFault): void {
    this.ordered.push(fault)
  }

  mend(): void {
    this.ordered = []
    for (const goOn of this.stalled.splice(0)) goOn()
  }

  /** Sends the reply to a request for this path, or what is ordered in its place. */
  async answer(path: string, response: ServerResponse, reply: () => Reply | Promise<Reply>): Promise<void> {
    const fault = this.ordered.find((fault) => fault.times > 0 && path.startsWith(fault.path))
    if (fault) fault.times--
    const substitute = fault?.kind === 'answer' ? { body: fault.body ?? '' } : fault && substitutes[fault.kind]
    const { status = 200, headers, body } = substitute ?? (await reply())
    const isJson = typeof body !== 'string' && !(body instanceof Uint8Array)
    const bytes = Buffer.from(isJson ? JSON.stringify(body) : body)
    const type = isJson ? 'application/json' : 'application/octet-stream'
    response.writeHead(status, { 'Content-Type': type, 'Content-Length': bytes.length, ...headers })

    const middle = bytes.length >> 1
    if (fault?.kind === 'damage') bytes[middle] = (bytes[middle] ?? 0) ^ 1
    if (fault?.kind === 'cut') response.write(bytes.subarray(0, middle), () => response.destroy())
    else if (fault?.kind === 'stall') {
      response.write(bytes.subarray(0, middle))
      this.stalled.push(() => response.end(bytes.subarray(middle)))
    } else response.end(bytes)
  }
}
