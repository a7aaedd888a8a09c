import guards from '../../../FIRMWARE.json'
import { Refused } from './command.ts'

/** The byte sequences without which a controller does not enter its boot loader. */
export { guards }

/** Refuses a report that does not carry the sequence at `at`. */
export function mustCarry(report: Uint8Array, sequence: readonly number[], at: number): void {
  if (!sequence.every((byte, n) => report[at + n] === byte)) throw new Refused('The boot loader needs another guard.')
}
