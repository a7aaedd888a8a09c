import { cpSync } from 'node:fs'
import { join } from 'node:path'

const root = join(import.meta.dirname, '..', '..')

/** Makes a folder that of the maker's build, whichever company, versions and services the sources are set to. */
export function copySettings(appFolder: string): void {
  const company = 'company/company_lintaver'
  cpSync(join(root, 'test/settings'), appFolder, { recursive: true })
  cpSync(join(root, company), join(appFolder, company), { recursive: true })
}
