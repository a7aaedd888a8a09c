import { execFileSync } from 'node:child_process'
import { join } from 'node:path'
import { installBrowser, installPackages } from './setup.mjs'

const root = join(import.meta.dirname, '..')

installPackages()
await installBrowser()
execFileSync(process.execPath, [join(root, 'scripts/build.mjs')], { stdio: 'inherit' })
const { runnerImport } = await import('vite')
await runnerImport(join(root, 'bench/index.ts'), {
  root,
  configFile: false,
  logLevel: 'warn',
})
process.exit()
