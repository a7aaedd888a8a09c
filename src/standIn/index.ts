import { dirname, join } from 'node:path'
import { firstDevices } from './firstDevices.ts'
import { connectControl, serveControl } from './remoteControl.ts'
import { startStandIn } from './service.ts'
import { isOperation, usage } from './usage.ts'

const port = Number(process.env.CONFIGURATOR_DEVICE_PORT ?? 3814)
const [program = '', operation, ...words] = process.argv.slice(1)

/** The service ends by itself when nobody has been connected for this long. */
const unusedLimit = 60_000

async function serve(): Promise<void> {
  const stateFile = process.env.SIMULATED_DEVICES ?? join(dirname(program), 'simulated-devices.json')
  const webStateFile = join(dirname(program), 'simulated-services.json')
  const standIn = await startStandIn({ port, stateFile, first: firstDevices, webStateFile, program })
  // The devices also work without it.
  const remote = await serveControl(port, standIn.control).catch((error) => console.error('No control:', error))
  const stop = () => {
    remote?.close()
    standIn.stop()
    process.exit()
  }
  process.once('SIGTERM', stop).once('SIGINT', stop)
  setInterval(() => {
    if (standIn.unusedFor() > unusedLimit) stop()
  }, 1000)
}

const value = (word: string): unknown => {
  try {
    return JSON.parse(word)
  } catch {
    return word
  }
}

/** Words such as "by=bluetooth" become one record of options: the shells of Windows don't pass JSON on. */
function values(): unknown[] {
  const optionOf = (word: string) => word.match(/^(\w+)=(.*)$/)
  const plain = words.filter((word) => !optionOf(word)).map(value)
  const options = words.map(optionOf).flatMap((found) => (found ? [[found[1], value(found[2] ?? '')]] : []))
  return options.length > 0 ? [...plain, Object.fromEntries(options)] : plain
}

/** Carries out one operation of the control at the running service, as "vex_driver sleep <device>". */
async function order(name: string): Promise<void> {
  if (!isOperation(name)) return console.log(usage)
  const { control, close } = await connectControl(port)
  const call = control[name] as (...values: unknown[]) => Promise<unknown>
  const answer = await call(...values())
  if (answer !== undefined) console.log(JSON.stringify(answer))
  close()
}

;(operation ? order(operation) : serve()).catch((error) => {
  console.error(error instanceof Error ? error.message : error)
  process.exit(1)
})
