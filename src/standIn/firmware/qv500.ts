import { sum, uint16, uint32 } from './bytes.ts'
import {
  type Commands,
  type Content,
  empty,
  type Firmware,
  guarded,
  keyMatrix,
  paged,
  reading,
  setting,
  taken,
  value,
  writing,
} from './command.ts'
import { guards, mustCarry } from './guards.ts'
import type { Controller, Hardware } from './hardware.ts'
import { qv200 } from './qv200.ts'

/** One entry of a longer block: byte 1 names the block, byte 2 the position, byte 8 begins the entry. */
export const entry = (name: string, id: number, size: number, initial: Content): Commands =>
  writing(id, (device, report) => {
    const position = report[2] ?? 0
    device.memory.write(`${name}/${report[1]}`, report.subarray(8, 8 + size), initial(device), position * size)
    device.stored()
  })

/** The first page of a macro empties its slot: empty pages are not sent. */
const macroPages = writing(0x16, (device, report) => {
  const [, slot, page = 0, , last] = report
  const slotIsEmpty = empty(256)(device)
  if (page === 0) device.memory.write(`macro/${slot}`, new Uint8Array(256), slotIsEmpty)
  device.memory.write(`macro/${slot}`, report.subarray(8), slotIsEmpty, page * 56)
  if (last) device.stored()
})

/** A further controller with a boot loader of its own: enter it, ask whether it is ready, announce packets, end. */
function upgradable(controller: Controller, enter: number): Commands {
  const start = enter + 1
  return {
    ...writing(enter, (device, report) => {
      mustCarry(report, guards.bootEntry, 1)
      device.upgrading = controller
    }),
    ...value(enter | 0x80, (device) => [device.upgrading === controller ? 1 : 0]),
    ...writing(start, (device, report) => device.takeImage(uint16(report, 1))),
    ...reading(start | 0x80, (device, report) => {
      const accepted = device.upgrading === controller && sum(device.image) === uint32(report, 1)
      if (accepted) device.install(controller)
      return [Uint8Array.of(start | 0x80, accepted ? 0x55 : 0, ...new Uint8Array(62))]
    }),
  }
}

/** A reading of each of 32 keys, 16 bits wide. */
const sensors = (id: number, sensor: (device: Hardware, key: number) => number): Commands =>
  reading(id, (device, request) => {
    const first = (request[1] ?? 0) * 32
    return [new Uint8Array(Int16Array.from({ length: 32 }, (_, n) => sensor(device, first + n)).buffer)]
  })

const atRest = 1000

const magneticSwitches: Commands = {
  ...writing(0x1a, (device) => device.stored()),
  ...writing(0x1b, (device, report) => device.reportTravel(report[1] === 1)),
  ...writing(0x1c, (device, report) => device.switchMode('resting calibration', report[1] === 1)),
  ...writing(0x1e, (device, report) => device.calibrate(report[1] === 1)),
  ...sensors(0x9c, () => atRest),
  ...sensors(0x9e, (device, key) => atRest + device.fullTravel(key)),
  // Board preset and whether the keyboard is switched off; four fast keys of two bytes each.
  ...setting('preset', 0x1d, { at: 1, initial: [0, 0] }),
  ...setting('fastKeys', 0x1f, { at: 8, initial: [0, 0, 0, 0, 0, 0, 0, 0] }),
}

export const qv500: Firmware = {
  commands: {
    ...qv200.commands,
    ...guarded(
      7,
      entry('matrix', 0x13, 4, keyMatrix),
      entry('fn', 0x15, 4, keyMatrix),
      entry('picture', 0x14, 3, empty(384)),
      macroPages,
      setting('autoSystem', 0x17, { at: 1, initial: [0] }),
      magneticSwitches,
      value(0xad, (device) => device.version('screen')),
      upgradable('screen', 0x30),
      upgradable('switches', 0x40),
      taken(0x2e),
    ),
    ...guarded(8, setting('screenLight', 0x2b, { at: 1, initial: [4, 2, 4, 7, 0, 0, 0] })),
  },
  raw: qv200.raw,
}

/** A board with 160 positions sends its key matrix in more pages. */
export const qv500Wide: Firmware = {
  commands: {
    ...qv500.commands,
    ...guarded(
      7,
      paged('matrix', 0x09, { pages: 11, replies: 10, initial: keyMatrix }),
      paged('fn', 0x10, { pages: 11, replies: 10, initial: keyMatrix }),
    ),
  },
  raw: qv500.raw,
}
