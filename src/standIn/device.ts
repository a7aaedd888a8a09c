import { BOARDS } from '../catalogue/boards/boards.ts'
import { defaultMatrix } from '../catalogue/boards/deviceBoard.ts'
import type { DeviceTypeRecord } from '../contract/device.ts'
import type { CheckSumType } from '../contract/driver.ts'
import { checkValue } from './firmware/bytes.ts'
import { Refused } from './firmware/command.ts'
import { Hardware, type HardwareState, type Surroundings } from './firmware/hardware.ts'
import { type Line, type LineName, lineOf, lines } from './firmware/lines.ts'

/** What tells one simulated device from another, and what it keeps. */
export interface DeviceState extends HardwareState {
  name: string
  /** The catalogue row of the model on this connection. */
  id: number
  /** The firmware line, where it is not the model's own. */
  line?: LineName
  /** Devices behind the same receiver name the same one. */
  receiver?: string
}

/** The last bytes of a long key matrix, which no page of a write reaches, are erased memory. */
const asDelivered = (matrix: readonly number[]): number[] => {
  const reached = matrix.length > 512 ? 616 : 504
  return matrix.map((byte, at) => (at < reached ? byte : 0xff))
}

/** The hardware of a model with the firmware of a line. */
export class SimulatedDevice extends Hardware<DeviceState> {
  readonly line: Line

  constructor(state: DeviceState, row: DeviceTypeRecord, surroundings: Surroundings) {
    const line = state.line ? lines[state.line] : lineOf(row.name)
    super(state, row, asDelivered(state.line ? BOARDS[line.board].matrix : defaultMatrix(row.name)), surroundings)
    this.line = line
  }

  /** Takes one report and answers what waits to be read afterwards; throws `Refused`. */
  receive(report: Uint8Array, check: CheckSumType, raw: boolean): Uint8Array[] | undefined {
    if (this.data) return this.data(report)
    const firmware = this.state.inBootLoader ? this.line.bootLoader.firmware : this.line.firmware
    const id = report[0] ?? 0
    const command = (raw && firmware.raw?.[id]) || firmware.checked?.[check]?.[id] || firmware.commands[id]
    // A keyboard says nothing to what it does not know.
    if (!command) return undefined
    if (command.check && report[command.check] !== checkValue(report, command.check))
      throw new Refused(`Report ${id.toString(16)} has a wrong check value.`)
    return command.run(this, report)
  }
}
