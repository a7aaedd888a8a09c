import { execFileSync, spawnSync } from 'node:child_process'
import { createHash } from 'node:crypto'
import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'

const root = join(import.meta.dirname, '..')

/** Installs the packages of the lock file when they are missing or the lock file has changed. */
export function installPackages() {
  const stamp = join(root, 'node_modules', '.installed')
  const wanted = createHash('sha256')
    .update(readFileSync(join(root, 'package-lock.json')))
    .digest('hex')
  if (existsSync(stamp) && readFileSync(stamp, 'utf8') === wanted) return

  console.log('Installing packages …')
  const npm = spawnSync('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'], {
    cwd: root,
    stdio: ['ignore', 'ignore', 'inherit'],
    shell: process.platform === 'win32',
  })
  if (npm.status !== 0) throw new Error('The packages could not be installed. Is npm able to reach its registry?')
  writeFileSync(stamp, wanted)
}

/** The path of a Chromium-family browser for the tests; installs Debian's where there is none and that is allowed. */
export async function installBrowser() {
  const { runnerImport } = await import('vite')
  const shell = join(root, 'src/desktop/shell/browserShell.ts')
  const { findBrowser } = (await runnerImport(shell, { root, configFile: false, logLevel: 'warn' })).module
  const found = findBrowser()
  if (found) return found
  if (process.platform === 'linux' && process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
    console.log('Installing a browser for the tests …')
    const apt = (...words) =>
      execFileSync('apt-get', words, {
        stdio: ['ignore', 'ignore', 'inherit'],
        env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
      })
    apt('update', '-qq')
    apt('install', '-qq', '-y', '--no-install-recommends', 'chromium')
    const installed = findBrowser()
    if (installed) return installed
  }
  throw new Error(
    'The tests need a Chromium-family browser: install the package "chromium", or name one in BROWSER_PATH.',
  )
}
