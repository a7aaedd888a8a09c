import type { CheckSumType } from '../../contract/driver.ts'
import { uint16 } from './bytes.ts'
import type { Hardware } from './hardware.ts'

/** The device does not take the report; the text reaches the caller of the device service. */
export class Refused extends Error {}

/** What a device does with one report. */
export interface Command {
  /** Position of the check value that guards the bytes before it. */
  check?: 7 | 8
  /** Answers the reports that wait to be read afterwards; nothing leaves those that wait already. */
  run(device: Hardware, report: Uint8Array): Uint8Array[] | undefined
}

/** By their id, byte 0 of a report. */
export type Commands = Record<number, Command>

/** The reports that a firmware line understands. */
export interface Firmware {
  commands: Commands
  /** Commands whose id has another meaning when the report carries this check value. */
  checked?: Partial<Record<CheckSumType, Commands>>
  /** What the raw path takes. */
  raw?: Commands
}

export const writing = (id: number, run: (device: Hardware, report: Uint8Array) => void): Commands => ({
  [id]: {
    run(device, report) {
      run(device, report)
      return undefined
    },
  },
})

export const reading = (id: number, run: (device: Hardware, request: Uint8Array) => Uint8Array[]): Commands => ({
  [id]: { run },
})

/** Reports that change nothing that can be read back. */
export const taken = (...ids: number[]): Commands => Object.assign({}, ...ids.map((id) => writing(id, () => {})))

/** Some bytes that can only be read, behind the request's id. */
export const value = (id: number, bytes: (device: Hardware) => ArrayLike<number>): Commands =>
  reading(id, (device, request) => [reply(request, 1, bytes(device))])

/** The reading command of a setting has its writing id with bit 7 set. */
const readId = (writeId: number): number => writeId | 0x80

function reply(request: Uint8Array, at: number, bytes: ArrayLike<number>): Uint8Array {
  const report = new Uint8Array(64)
  report.set(request.subarray(0, 1))
  report.set(bytes, at)
  return report
}

interface SettingLayout {
  /** Where the reply carries the setting, and the writing report too unless `from` says otherwise. */
  at: number
  from?: number
  /** Factory content; its length is the setting's size. */
  initial: number[]
  /** Byte 1 names the profile that the setting belongs to. */
  perProfile?: true
}

/** A few bytes that are written with one report and read back with another. */
export function setting(name: string, id: number, { at, from = at, initial, perProfile }: SettingLayout): Commands {
  const block = (report: Uint8Array) => (perProfile ? `${name}/${report[1]}` : name)
  return {
    ...writing(id, (device, report) => {
      device.memory.write(block(report), report.subarray(from, from + initial.length), initial)
      device.stored()
    }),
    ...reading(readId(id), (device, request) => [reply(request, at, device.memory.read(block(request), initial))]),
  }
}

/** Factory content of a long block. */
export type Content = (device: Hardware) => ArrayLike<number>

export const keyMatrix: Content = (device) => device.defaultMatrix
export const empty =
  (size: number): Content =>
  () =>
    new Uint8Array(size)

/** Which block of its kind a report means: the layer, the slot. */
export type Which = (device: Hardware, report: Uint8Array) => number | undefined

const named: Which = (_, report) => report[1]

interface PagedLayout {
  /** Reports of a whole write, each with 56 bytes behind its header. */
  pages: number
  /** Replies of a whole read, each with 64 bytes of data. */
  replies: number
  initial: Content
  which?: Which
}

/** A long block that travels in numbered pages. Byte 1 names which of its kind, unless `which` says otherwise. */
export function paged(name: string, id: number, { pages, replies, initial, which = named }: PagedLayout): Commands {
  const mustExist = (page: number, count: number) => {
    if (page >= count) throw new Refused(`${name} has no page ${page}.`)
  }
  return {
    ...writing(id, (device, report) => {
      const page = report[4] ?? 0
      mustExist(page, pages)
      device.memory.write(`${name}/${which(device, report)}`, report.subarray(8), initial(device), page * 56)
      if (page === pages - 1) device.stored()
    }),
    ...reading(readId(id), (device, request) => {
      const page = request[2] ?? 0
      mustExist(page, replies)
      const data = new Uint8Array(64)
      data.set(
        device.memory.read(`${name}/${which(device, request)}`, initial(device)).subarray(page * 64, page * 64 + 64),
      )
      return [data]
    }),
  }
}

/**
 * A long block that travels as a header, which names the block and its length, and then as bare data. To read it, one
 * acknowledgement comes first.
 */
export const streamed = (name: string, id: number, initial: Content, which = named): Commands => ({
  ...writing(id, (device, header) => {
    const block = `${name}/${which(device, header)}`
    device.takePackets(Math.ceil(uint16(header, 2) / 64), (data) => {
      device.memory.write(block, data, initial(device))
      device.stored()
    })
  }),
  ...reading(readId(id), (device, request) => {
    const content = device.memory.read(`${name}/${which(device, request)}`, initial(device))
    const packets = Math.ceil(content.length / 64)
    return [request, ...Array.from({ length: packets }, (_, n) => content.slice(n * 64, n * 64 + 64))]
  }),
})

/** The same commands, refused when the check value at `position` is wrong; requests to read always have it at 7. */
export const guarded = (position: 7 | 8, ...parts: Commands[]): Commands =>
  Object.fromEntries(
    Object.entries(Object.assign({}, ...parts) as Commands).map(([id, command]) => [
      id,
      { ...command, check: Number(id) & 0x80 ? 7 : position },
    ]),
  )
