import './nodeVersion.mjs'
import { spawn, spawnSync } from 'node:child_process'
import { createHash } from 'node:crypto'
import { existsSync, readFileSync, statSync, writeFileSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { text } from 'node:stream/consumers'
import { holdTurnFor, inTurn } from './inTurn.mjs'

const root = join(import.meta.dirname, '..')
const signals = ['SIGINT', 'SIGTERM', 'SIGHUP']

/** Ends with a word on what the user can mend, without a stack. */
function giveUp(reason) {
  console.error(reason)
  process.exit(1)
}

/** What npm says of its failure, which in its log would be many lines. */
function reasonIn(output) {
  try {
    return JSON.parse(output).error.summary.match(/\S.*/g).join(' ')
  } catch {
    return 'npm does not say why.'
  }
}

const stamp = join(root, 'node_modules', '.installed')
const wanted = createHash('sha256')
  .update(readFileSync(join(root, 'package-lock.json')))
  .digest('hex')
const hasPackages = () => existsSync(stamp) && readFileSync(stamp, 'utf8') === wanted

/** The linter and the type checker: the largest programs, which a start can do without. */
const checkers = /^@(biomejs|typescript)\//

/** Installs the packages of the lock file when some are missing or the lock file has changed. */
export async function installPackages({ forChecks = false } = {}) {
  const missing = () => missingPrograms().filter((name) => forChecks || !checkers.test(name))
  const isComplete = () => hasPackages() && missing().length === 0
  if (!isComplete())
    await inTurn(() => isComplete() || install(missing)).catch(({ message }) =>
      giveUp(`The packages could not be installed: ${message}`),
    )
}

/** The programs for this machine that npm could not fetch: it leaves them out, and calls that a success. */
function missingPrograms() {
  const { platform, arch, report } = process
  // Elsewhere there is one only, and the report takes long.
  const ownLibc = platform === 'linux' && !report.getReport().header.glibcVersionRuntime ? 'musl' : 'glibc'
  const { packages } = JSON.parse(readFileSync(join(root, 'package-lock.json'), 'utf8'))
  return Object.values(packages)
    .flatMap(({ optional, optionalDependencies = {} }) => (optional ? [] : Object.keys(optionalDependencies)))
    .filter((name) => {
      const { os = [], cpu = [], libc = [ownLibc] } = packages[`node_modules/${name}`] ?? {}
      const isForHere = os.includes(platform) && cpu.includes(arch) && libc.includes(ownLibc)
      return isForHere && !existsSync(join(root, 'node_modules', name))
    })
}

async function install(missing) {
  console.log('Installing packages …')
  let isInterrupted = false
  const interrupt = () => {
    isInterrupted = true
    // It would go on for a while. On Windows it is a child of its shell.
    if (process.platform === 'win32') spawnSync('taskkill', ['/f', '/t', '/pid', String(npm.pid)])
    else npm.kill('SIGKILL')
  }
  for (const signal of signals) process.on(signal, interrupt)
  // The user's settings of npm may leave the build's packages and programs out.
  const command = 'npm ci --include=dev --include=optional --no-audit --no-fund --json --loglevel=silent'
  // Windows needs a shell for npm, which takes the whole line.
  const [program, ...words] = process.platform === 'win32' ? [command] : command.split(' ')
  const npm = spawn(program, words, {
    cwd: root,
    stdio: ['ignore', 'pipe', 'inherit'],
    shell: process.platform === 'win32',
  })
  holdTurnFor(npm)
  const ended = new Promise((resolve) => npm.on('error', resolve).on('close', resolve))
  const output = await text(npm.stdout)
  const status = await ended
  for (const signal of signals) process.off(signal, interrupt)
  if (isInterrupted) process.exit(1)
  if (status !== 0) throw new Error(reasonIn(output))
  const names = missing()
  if (names.length > 0) throw new Error(`npm could not fetch ${names.join(', ')}. Try again.`)
  writeFileSync(stamp, wanted)
}

/** Installs Debian's packages where that is allowed. Answers whether it did. */
function installSystemPackages(purpose, packages) {
  if (process.platform !== 'linux' || process.getuid() !== 0 || !existsSync('/usr/bin/apt-get')) return false
  console.log(`Installing ${purpose} …`)
  const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' }
  const apt = (...words) => spawnSync('apt-get', ['-qq', ...words], { stdio: ['ignore', 'ignore', 'inherit'], env })
  apt('update')
  return apt('install', '-y', '--no-install-recommends', ...packages).status === 0
}

/** The path of a Chromium-family browser for the tests; installs one where there is none. */
export async function installBrowser() {
  const { runnerImport } = await import('vite')
  const shell = join(root, 'src/desktop/shell/browserShell.ts')
  const { findBrowser } = (await runnerImport(shell, { root, configFile: false, logLevel: 'warn' })).module
  if (!findBrowser()) installSystemPackages('a browser for the tests', ['chromium'])
  const found = findBrowser()
  if (found) return found
  giveUp('The tests need a Chromium-family browser: install the package "chromium", or name one in BROWSER_PATH.')
}

/** What the tests of the real window and of the application's start need: each package with the program or library by which it is known. */
const displayPackages = {
  xvfb: 'Xvfb',
  openbox: 'openbox',
  trayer: 'trayer',
  xdotool: 'xdotool',
  'x11-utils': 'xwininfo',
  'x11-xserver-utils': 'xsetroot',
  'dbus-daemon': 'dbus-daemon',
  pulseaudio: 'pulseaudio',
  'pulseaudio-utils': 'pactl',
  lsof: 'lsof',
  'libayatana-appindicator3-1': 'libappindicator3.so.1',
}

function isInstalled(file) {
  const folders = [...(process.env.PATH ?? '').split(delimiter), '/usr/lib/x86_64-linux-gnu', '/usr/lib64', '/usr/lib']
  return folders.some((folder) => existsSync(join(folder, file)) && statSync(join(folder, file)).isFile())
}

/** Installs what a virtual display needs. Answers why there can be none, or nothing. */
export function installDisplay() {
  if (process.platform !== 'linux' || process.arch !== 'x64') return 'they run on Linux for x64 only'
  const missing = () => Object.keys(displayPackages).filter((name) => !isInstalled(displayPackages[name]))
  if (missing().length > 0) installSystemPackages('a virtual display for the tests', missing())
  if (missing().length > 0) return `they need the packages ${missing().join(', ')}`
}

if (process.argv[1] === import.meta.filename) await installPackages()
