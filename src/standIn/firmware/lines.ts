import type { BoardName } from '../../catalogue/boards/boards.ts'
import { defaultMatrix } from '../../catalogue/boards/deviceBoard.ts'
import { driverOf } from '../../catalogue/supportDev.ts'
import { lnBootLoader, quorBootLoader, updateInPlace } from './bootLoader.ts'
import type { Firmware } from './command.ts'
import { common, marl, orvane, quorCommon } from './firstLines.ts'
import { mouse } from './mouse.ts'
import { qv200 } from './qv200.ts'
import { qv500, qv500Wide } from './qv500.ts'

/** How a device with its boot loader running is listed, and what it understands then. */
interface BootLoader {
  vid: number
  pid: number
  firmware: Firmware
}

export interface Line {
  firmware: Firmware
  bootLoader: BootLoader
  /** Where the line's own key matrix comes from. */
  board: BoardName
}

const quorBoot: BootLoader = { vid: 0x3151, pid: 0x4001, firmware: quorBootLoader }
const sonixBoot: BootLoader = { vid: 0x0c45, pid: 0x7040, firmware: { commands: updateInPlace } }
const lnBoot: BootLoader = { vid: 0x25a7, pid: 0x2300, firmware: lnBootLoader }

/** By the class that drives the line's devices. */
export const lines = {
  Orvane: { firmware: orvane, bootLoader: sonixBoot, board: 'orvane' },
  Marl: { firmware: marl, bootLoader: sonixBoot, board: 'marl' },
  Common: { firmware: common, bootLoader: quorBoot, board: 'du108' },
  DU108: { firmware: common, bootLoader: quorBoot, board: 'du108' },
  QuorCommon: { firmware: quorCommon, bootLoader: quorBoot, board: 'quorcommon' },
  QUOR_MARL: { firmware: qv200, bootLoader: quorBoot, board: 'quormarl' },
  QUOR_3098: { firmware: qv200, bootLoader: quorBoot, board: 'quor3098' },
  QV200Common: { firmware: qv200, bootLoader: quorBoot, board: 'k104' },
  QV500Common: { firmware: qv500, bootLoader: quorBoot, board: 'k104' },
  RO100COMMON: { firmware: qv200, bootLoader: lnBoot, board: 'ro100' },
  CommonMouse: { firmware: mouse, bootLoader: quorBoot, board: 'mouse' },
} satisfies Record<string, Line>
export type LineName = keyof typeof lines

/** The line of a model; classes that differ only in their lights share one. */
export function lineOf(deviceName: string): Line {
  const name = driverOf(deviceName)?.class ?? 'QV200Common'
  const line: Line = Object.hasOwn(lines, name) ? lines[name as LineName] : lines.QV500Common
  const isWide = defaultMatrix(deviceName).length > 512
  return isWide ? { ...line, firmware: qv500Wide } : line
}
