import { execFileSync } from 'node:child_process'
import { join } from 'node:path'

/** Brings the tests' own build up to date, before the first of them starts it. */
export function setup(): void {
  execFileSync(process.execPath, [join(import.meta.dirname, '../../scripts/build.mjs'), '--for-tests'], {
    stdio: 'inherit',
  })
}
