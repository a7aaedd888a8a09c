import { cp } from 'node:fs/promises'
import { join } from 'node:path'

const root = join(import.meta.dirname, '..', '..')

/** Makes a folder that of the maker's build, whichever company, versions and services the sources are set to. */
export async function copySettings(appFolder: string): Promise<void> {
  const company = 'company/company_lintaver'
  await cp(join(root, 'test/settings'), appFolder, { recursive: true })
  await cp(join(root, company), join(appFolder, company), { recursive: true })
}
