import { type ChildProcess, execFile, spawn } from 'node:child_process'
import { once } from 'node:events'
import { existsSync } from 'node:fs'
import { chmod, copyFile, mkdir, readdir, rename, rm, stat } from 'node:fs/promises'
import { delimiter, dirname, join, resolve } from 'node:path'
import { setTimeout as sleep } from 'node:timers/promises'
import { promisify } from 'node:util'
import { readAppConfig } from './appConfig.ts'
import { within } from './within.ts'

const run = promisify(execFile)
const onWindows = process.platform === 'win32'

const versionedCopy = /^vex_driver_v?\d+(\.\d+)*(\.exe)?$/
const serviceProcess = /^vex_driver(_v?\d+(\.\d+)*)?\.exe$/
/** A former device program that would hold the devices; its files and processes are removed on Windows. */
const formerProgram = /vi_rav_ure_zi/

/** How long an ended instance may take to leave the port. */
const endLimit = 2000
/** How long an instance may take until it answers. A page that loads anew meanwhile leaves it alone. */
const startLimit = 60_000

/** Whether the first version tag is newer than the second, which may be a file name. */
export function compareSDKVersion(version: string, other: string): boolean {
  const [own, theirs] = [version, other].map((tag) => tag.match(/\d+/g) ?? [])
  if (!own?.length || !theirs?.length) return false
  if (own.length > 1 || theirs.length > 1) {
    console.error('非法版本号', version, other)
    return false
  }
  return Number(own[0]) > Number(theirs[0])
}

/** Keeps this build's copy of the device service in the user-data folder and runs it. */
export class DeviceProgram {
  private child: ChildProcess | undefined
  /** The last start, so that one follows the other, whoever asks. */
  private started: Promise<string | undefined> = Promise.resolve(undefined)
  /** When the running instance must answer, on the clock of the process; 0 once it has. */
  private answersBy = 0

  constructor(
    private readonly appFolder: string,
    private readonly dataFolder: string,
    private readonly port: number,
  ) {}

  /** Starts the service before the page asks for it, so that it is there when the page is. */
  startEarly(): void {
    this.started = this.start()
  }

  /** Ends running instances and starts this build's copy. Answers what went wrong, or nothing. */
  openSDK(): Promise<string | undefined> {
    this.started = this.started.then((problem) =>
      performance.now() < this.answersBy && isRunning(this.child) ? problem : this.start(),
    )
    return this.started
  }

  /** The running instance answers. */
  noteAnswer(): void {
    this.answersBy = 0
  }

  /** Ends the instance that this application started. */
  async close(): Promise<void> {
    await this.started
    await this.endOwn()
  }

  private async start(): Promise<string | undefined> {
    try {
      if (onWindows) await this.removeFormerProgram()
      const program = resolve(await this.prepare(readAppConfig(this.appFolder).settings.kSDKVersion))
      await this.closeVexSDK()
      // The simulated service is a script, which Windows doesn't run by itself.
      const isScript = onWindows && !program.endsWith('.exe')
      this.child = spawn(isScript ? process.execPath : program, isScript ? [program] : [], {
        detached: true,
        stdio: 'ignore',
        windowsHide: true,
        // As when a user opens the file.
        cwd: dirname(program),
        env: {
          ...process.env,
          CONFIGURATOR_DEVICE_PORT: String(this.port),
          // The simulated service looks for Node.js there, which a start at login may not know or know an old one of.
          PATH: [dirname(process.execPath), process.env.PATH].join(delimiter),
        },
      })
      await once(this.child, 'spawn')
      this.answersBy = performance.now() + startLimit
      endWithProcess(this.child)
      this.child.unref()
    } catch (error) {
      return `The device service could not be started, so no device can be reached. ${(error as Error).message}`
    }
  }

  /** Ends the running instances of the device service, whoever started them. */
  async closeVexSDK(): Promise<void> {
    await this.endOwn()
    await (onWindows ? endProcesses(serviceProcess) : this.endListener())
  }

  private async endOwn(): Promise<void> {
    const child = this.child
    this.child = undefined
    if (!child || !isRunning(child)) return
    const ended = within(endLimit, once(child, 'exit'))
    // There the programs that it started would stay.
    if (onWindows) await endTree(child.pid).catch(() => child.kill())
    else child.kill()
    // One that hangs would hold the port and the devices against the next start.
    if (!(await ended)) child.kill('SIGKILL')
  }

  /** The program to start: a copy with its version in its name, so that an upgrade never meets a running file. */
  private async prepare(version: string): Promise<string> {
    const ending = existsSync(join(this.appFolder, 'vex_driver.exe')) ? '.exe' : ''
    const shipped = join(this.appFolder, `vex_driver${ending}`)
    const copy = join(this.dataFolder, `vex_driver_${version}${ending}`)
    await mkdir(this.dataFolder, { recursive: true })
    if (!(await isUpToDate(copy, shipped))) {
      if (!existsSync(shipped)) throw new Error(`${shipped} is missing: install the application again.`)
      await this.closeVexSDK()
      const unfinished = `${copy}.new`
      await copyFile(shipped, unfinished)
      await chmod(unfinished, 0o755)
      await rename(unfinished, copy)
    }

    // On Windows a copy of the simulated service may lie beside that of the native one.
    const found = (await readdir(this.dataFolder, { withFileTypes: true })).find(
      (entry) => entry.isFile() && versionedCopy.test(entry.name) && entry.name.endsWith('.exe') === !!ending,
    )
    if (!found) return copy
    const other = join(this.dataFolder, found.name)
    if (!compareSDKVersion(version, found.name)) return other
    await this.closeVexSDK()
    await rm(other, { force: true }).catch((error) => console.error('An old device service stays:', error))
    return copy
  }

  private async removeFormerProgram(): Promise<void> {
    await endProcesses(formerProgram)
    for (const name of await readdir(this.dataFolder).catch(() => []))
      if (formerProgram.test(name)) await rm(join(this.dataFolder, name), { force: true })
  }

  private async endListener(): Promise<void> {
    // Without a listing nothing is ended: an instance that still runs then serves this application too.
    const listing = await run('lsof', ['-nP', '-t', `-iTCP:${this.port}`, '-sTCP:LISTEN']).catch(() => undefined)
    for (const line of listing?.stdout.split('\n') ?? []) {
      const pid = Number(line)
      if (!Number.isInteger(pid) || pid <= 0 || pid === process.pid) continue
      const began = Date.now()
      signal(pid, 'SIGTERM')
      while (signal(pid, 0) && Date.now() - began < endLimit) await sleep(20)
    }
  }
}

/** For a process that ends without putting its things away. */
function endWithProcess(child: ChildProcess): void {
  const end = () => child.kill()
  process.once('exit', end)
  child.once('exit', () => process.off('exit', end))
}

const isRunning = (child?: ChildProcess): boolean => child?.exitCode === null && child.signalCode === null

/** False when there is no such process any more. */
function signal(pid: number, name: 'SIGTERM' | 0): boolean {
  try {
    return process.kill(pid, name)
  } catch {
    return false
  }
}

// An application that started itself anew has no console: each of these programs would show one.
const hidden = { windowsHide: true }

const endTree = (pid: string | number | undefined) => run('taskkill', ['/f', '/t', '/pid', String(pid)], hidden)

async function endProcesses(names: RegExp): Promise<void> {
  try {
    const { stdout } = await run('tasklist', ['/fo', 'csv', '/nh'], hidden)
    for (const [, name = '', pid = ''] of stdout.matchAll(/^"([^"]*)","(\d+)"/gm))
      if (names.test(name)) await endTree(pid)
  } catch (error) {
    console.error('A running device service could not be ended:', error)
  }
}

async function isUpToDate(copy: string, shipped: string): Promise<boolean> {
  const [ours, theirs] = await Promise.all([copy, shipped].map((path) => stat(path).catch(() => undefined)))
  if (!ours) return false
  return !theirs || (ours.size === theirs.size && ours.mtimeMs >= theirs.mtimeMs)
}
