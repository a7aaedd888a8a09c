import { mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'

/** Nothing when there is no file yet. A file that can't be read is kept under another name. */
export function loadState<State>(file: string): State | undefined {
  try {
    return JSON.parse(readFileSync(file, 'utf8')) as State
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code === 'ENOENT') return undefined
    renameSync(file, `${file}.broken`)
    console.error(`The simulation starts anew. Its damaged memory is kept as ${file}.broken: ${error}`)
    return undefined
  }
}

export function saveState(file: string, state: object): void {
  mkdirSync(dirname(file), { recursive: true })
  writeFileSync(`${file}.new`, JSON.stringify(state, undefined, 1))
  renameSync(`${file}.new`, file)
}
