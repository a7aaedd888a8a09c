import './nodeVersion.mjs'
import { spawnSync } from 'node:child_process'
import { join } from 'node:path'
import { isBuilt } from './build.mjs'
import { installPackages } from './setup.mjs'

await installPackages()
// In a process of its own: the application need not carry the build's memory.
if (!isBuilt()) {
  const { status } = spawnSync(process.execPath, [join(import.meta.dirname, 'build.mjs')], { stdio: 'inherit' })
  if (status !== 0) process.exit(1)
}
await import('../dist/main.mjs').catch((error) => {
  if (process.platform !== 'win32' || error.code !== 'ERR_DLOPEN_FAILED') throw error
  console.error('The database needs the Visual C++ runtime: install https://aka.ms/vs/17/release/vc_redist.x64.exe')
  process.exit(1)
})
