import { Packr } from 'msgpackr'
import type { DesktopEvents, StartInfo } from './desktop.ts'

// Without record tables, which would tie each message to the ones before it. As a structured clone, an object that a
// message holds many times travels once: most rows of the catalogue share their menus.
const packr = new Packr({ useRecords: false, structuredClone: true })

/** How a message travels between the page and the desktop process: bytes stay bytes. */
export const pack = (message: unknown): Uint8Array<ArrayBuffer> => packr.pack(message) as Uint8Array<ArrayBuffer>
export const unpack = (bytes: Uint8Array): unknown => packr.unpack(bytes)

/** The close code that tells a page that another one has taken its place. */
export const closedByTakeover = 4001

/** What the desktop process calls on the page. */
export interface PageCalls {
  /** Comes first on every connection. */
  start(info: StartInfo): void
  event<K extends keyof DesktopEvents>(name: K, ...values: Parameters<DesktopEvents[K]>): void
}
