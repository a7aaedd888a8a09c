import { onTestFinished } from 'vitest'
import { deviceTypeOf } from '../../src/catalogue/supportDev.ts'
import { type StandInOptions, startStandIn } from '../../src/standIn/service.ts'
import { openTestDesktop } from './desktop.ts'

/** A keyboard of this build's company. */
export const keyboard = deviceTypeOf(1400) as NonNullable<ReturnType<typeof deviceTypeOf>>

/** The simulated web services, and machines that use them, until the test ends. */
export async function openWebServices(options?: StandInOptions) {
  const { control, port, stop } = await startStandIn(options)
  onTestFinished(stop)
  async function machine() {
    const { desktop, close } = await openTestDesktop({ devicePort: port })
    onTestFinished(close)
    await desktop.database.connect([keyboard])
    return desktop
  }
  return { control, machine, desktop: await machine() }
}
