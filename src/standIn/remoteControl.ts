import { rmSync } from 'node:fs'
import { connect, createServer, type Server, type Socket } from 'node:net'
import { tmpdir, userInfo } from 'node:os'
import { join } from 'node:path'
import { createInterface } from 'node:readline'
import { createBirpc } from 'birpc'
import type { Control } from './control.ts'

/**
 * A local socket that no web page and no other machine reaches; named after the service's port, and after the user, as
 * one user can't replace what another has left in the common folder.
 */
const socketPath = (port: number): string =>
  process.platform === 'win32'
    ? `\\\\.\\pipe\\vex_driver_${port}`
    : join(tmpdir(), `vex_driver_${userInfo().uid}_${port}.sock`)

/** One message a line. */
const channel = (socket: Socket) => ({
  post: (message: string) => socket.write(`${message}\n`),
  on: (receive: (message: string) => void) => createInterface(socket).on('line', receive),
  serialize: (message: unknown) =>
    JSON.stringify(message, (_, part) => (part instanceof Error ? { message: part.message } : part)),
  deserialize: (line: string) => {
    const message = JSON.parse(line)
    return message.e ? { ...message, e: new Error(message.e.message) } : message
  },
})

/** Lets other processes use the control of the service on this port. */
export async function serveControl(port: number, control: Control): Promise<Server> {
  const server = createServer((socket) => {
    socket.on('error', () => socket.destroy())
    createBirpc<object, Control>(control, channel(socket))
  })
  // A service that was killed leaves its socket behind.
  if (process.platform !== 'win32') rmSync(socketPath(port), { force: true })
  await new Promise<void>((resolve, reject) => server.once('error', reject).listen(socketPath(port), resolve))
  return server
}

/** The control of a service that runs in another process. */
export async function connectControl(port: number): Promise<{ control: Control; close(): void }> {
  const socket = connect(socketPath(port))
  await new Promise<void>((resolve, reject) => {
    socket.once('error', () => reject(new Error(`No simulated devices run at port ${port}. Start the application.`)))
    socket.once('connect', resolve)
  })
  const remote = createBirpc<Control, object>({}, channel(socket))
  return { control: remote, close: () => socket.destroy() }
}
