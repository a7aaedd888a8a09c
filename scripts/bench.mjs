import { execFileSync } from 'node:child_process'
import { join } from 'node:path'
import { installBrowser, installPackages } from './setup.mjs'

const root = join(import.meta.dirname, '..')

await installPackages()
await installBrowser()
execFileSync(process.execPath, [join(root, 'scripts/build.mjs'), '--for-tests'], { stdio: 'inherit' })
const { runnerImport } = await import('vite')
await runnerImport(join(root, 'bench/index.ts'), {
  root,
  configFile: false,
  // Node.js would take its CommonJS form, which names no exports.
  resolve: { alias: { gifenc: join(root, 'node_modules/gifenc/dist/gifenc.esm.js') } },
  logLevel: 'warn',
})
process.exit()
