import { createBirpc } from 'birpc'
import type { Desktop, DesktopConnection } from '../contract/desktop.ts'
import { EventHub } from '../contract/events.ts'
import { closedByTakeover, type PageCalls, pack, unpack } from '../contract/wire.ts'

/** Connects to the desktop process that served this page. Rejects with a text for the user. */
export function connect(): Promise<DesktopConnection> {
  const events = new EventHub()
  const ended = new Error('The application has ended. Start it again.')
  const socket = new WebSocket(`ws://${location.host}/?token=${location.hash.slice(1)}`)
  socket.binaryType = 'arraybuffer'

  return new Promise((resolve, reject) => {
    const page: PageCalls = {
      start: (start) => resolve({ start, desktop, on: events.on }),
      event: (name, ...values) => events.emit(name, ...values),
    }
    const remote = createBirpc<Record<string, (...values: unknown[]) => unknown>, PageCalls>(page, {
      post: (message: Uint8Array<ArrayBuffer>) => socket.send(message),
      on: (receive) => {
        socket.onmessage = ({ data }) => receive(new Uint8Array(data))
      },
      serialize: pack,
      deserialize: unpack,
      // A download takes as long as it takes; the other operations have limits of their own.
      timeout: -1,
    })
    const operations = (group: string) =>
      new Proxy(
        {},
        {
          get:
            (_, operation) =>
            (...values: unknown[]) =>
              remote.$closed ? Promise.reject(ended) : remote.$call(`${group}.${String(operation)}`, ...values),
        },
      )
    const desktop = new Proxy({} as Desktop, { get: (_, group) => operations(String(group)) })

    socket.onclose = ({ code }) => {
      reject(new Error('The application does not answer. Start it, then open the address that it shows.'))
      remote.$close(ended)
      events.emit(code === closedByTakeover ? 'takenOver' : 'ended')
    }
  })
}
