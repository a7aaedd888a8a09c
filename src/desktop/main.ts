import { spawn } from 'node:child_process'
import { setTimeout as sleep } from 'node:timers/promises'
import { startApplication } from './application.ts'
import { showInstance } from './instance.ts'
import { usualPlaces } from './places.ts'
import { browserShell, findBrowser, hasDisplay } from './shell/browserShell.ts'

/** Milliseconds in which a signal may come twice: from the terminal, and from npm, which passes it on. */
const echoTime = 1000

/** Heard from the start on: the device service runs before the window is there. */
const signalled = new Promise<void>((resolve) => {
  // A terminal that closes may say so more than once.
  process.on('SIGHUP', () => resolve())
  for (const signal of ['SIGINT', 'SIGTERM'] as const) {
    let first: number | undefined
    process.on(signal, () => {
      first ??= performance.now()
      // A later one doesn't wait for anything.
      if (performance.now() - first > echoTime) process.exit(1)
      resolve()
    })
  }
})

async function main(): Promise<void> {
  const places = usualPlaces(import.meta.dirname)
  const browser = process.argv.includes('--no-window') || !hasDisplay() ? undefined : findBrowser()
  const shell = browser ? browserShell(browser, places) : undefined
  const application = await startApplication(places, shell).catch(async (error) => {
    if (error.code !== 'EADDRINUSE') throw error
    const show = () => showInstance(places.dataFolder)
    // One that has only just taken the port is about to leave word of itself.
    const address = (await show()) ?? (await sleep(1000).then(show))
    if (!address)
      throw new Error(`Port ${places.pagePort} is taken by another program. End that program, then start again.`)
    console.error('The application is running already.')
    console.log(address)
  })
  if (!application) return

  if (!application.hasWindow) console.log(application.address)
  void signalled.then(application.leave)
  if ((await application.ended) === 'start again')
    spawn(process.execPath, process.argv.slice(1), { detached: true, stdio: 'inherit' })
}

// A side task that fails, such as showing a window that is just closing, doesn't end the application.
process.on('unhandledRejection', (reason) => console.error(reason))

main().then(
  () => process.exit(),
  (error) => {
    console.error(error.message)
    process.exit(1)
  },
)
