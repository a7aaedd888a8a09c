import { mkdtemp, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { DesktopConnection, StartInfo } from '../../src/contract/desktop.ts'
import { simulatedProgramStart } from '../../src/contract/simulation.ts'
import { readJson } from '../../src/desktop/appConfig.ts'
import { createDesktop } from '../../src/desktop/desktop.ts'
import type { ServiceSettings } from '../../src/desktop/services/settings.ts'
import { copySettings } from './settings.ts'

/**
 * The machine for a test of the page's logic, in the test's own process: a real database in a folder of its own, and
 * the simulated devices and web services that the test runs on `devicePort`. `addresses` names other web services.
 */
export async function openTestDesktop({
  devicePort,
  addresses,
  ...start
}: { devicePort?: number; addresses?: Partial<ServiceSettings> } & Partial<StartInfo> = {}): Promise<
  DesktopConnection & { close(): Promise<void> }
> {
  const folder = await mkdtemp(join(tmpdir(), 'configurator-'))
  const appFolder = join(folder, 'app')
  await copySettings(appFolder)
  if (devicePort) await writeFile(join(appFolder, 'vex_driver'), simulatedProgramStart)
  const settings = join(appFolder, 'SERVICES.json')
  await writeFile(settings, JSON.stringify({ ...readJson<ServiceSettings>(settings), ...addresses }))

  const nothing = async () => {}
  const running = createDesktop(
    { appFolder, dataFolder: join(folder, 'data'), devicePort: devicePort ?? 1 },
    {
      international: nothing,
      hide: nothing,
      close: nothing,
      openAddress: nothing,
      relaunch: nothing,
      getStartAtLogin: async () => false,
      setStartAtLogin: nothing,
    },
  )
  const { desktop, events } = running
  return {
    // Neither the language nor the waits for a device follow the machine on which the tests run.
    start: { ...running.startInfo(), blockCloud: false, platform: 'linux', ...start },
    desktop: { ...desktop, deviceService: { ...desktop.deviceService, openSDK: async () => undefined } },
    on: events.on,
    async close() {
      await running.close()
      await rm(folder, { recursive: true, force: true })
    },
  }
}
