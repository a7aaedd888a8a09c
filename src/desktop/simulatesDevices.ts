import { closeSync, existsSync, openSync, readSync } from 'node:fs'
import { join } from 'node:path'
import { simulatedProgramStart } from '../contract/simulation.ts'

/** False once somebody has put the native device service in the place of the simulated one, or beside it. */
export function simulatesDevices(appFolder: string): boolean {
  const program = join(appFolder, 'vex_driver')
  if (!existsSync(program) || existsSync(`${program}.exe`)) return false
  const start = Buffer.alloc(simulatedProgramStart.length)
  const file = openSync(program, 'r')
  try {
    readSync(file, start)
  } finally {
    closeSync(file)
  }
  return start.toString() === simulatedProgramStart
}
