import { once } from 'node:events'
import { type AddressInfo, createServer, type Socket } from 'node:net'

/** The first bytes of every HTTP/2 connection, and so of gRPC. */
const http2Start = 'PRI'

/**
 * Serves devices and web services on one port of the loopback address. Whoever reaches the made-up firmware there has
 * simulated devices, too.
 */
export async function listenShared(port: number, takers: Record<'grpc' | 'web', (socket: Socket) => void>) {
  const sockets = new Set<Socket>()
  const server = createServer({ noDelay: true }, (socket) => {
    sockets.add(socket)
    socket.on('close', () => sockets.delete(socket)).on('error', () => socket.destroy())
    socket.once('readable', () => {
      const first: Buffer | null = socket.read()
      if (!first) return socket.destroy()
      socket.unshift(first)
      takers[first.toString('latin1').startsWith(http2Start) ? 'grpc' : 'web'](socket)
    })
  })
  await once(server.listen(port, '127.0.0.1'), 'listening')
  return {
    port: (server.address() as AddressInfo).port,
    close() {
      server.close()
      for (const socket of sockets) socket.destroy()
    },
  }
}
