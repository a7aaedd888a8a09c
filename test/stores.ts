import { vi } from 'vitest'
import type { ServiceSettings } from '../src/desktop/services/settings.ts'
import { openTestDesktop } from '../src/desktop/testDesktop.ts'
import { connectDesktop } from '../src/page/desktop.ts'
import { DBService } from '../src/page/sdk/DBService/index.ts'
import { init } from '../src/page/sdk/index.ts'
import type { StoreRegistry } from '../src/page/store/registry.ts'
import { storeRegistry } from '../src/page/store/store.ts'
import type { Control } from '../src/standIn/control.ts'
import { startStandIn } from '../src/standIn/service.ts'

/** The vendor event with which a device calls itself busy: 150 ms for each write. */
const ACTIVITY = 15

export interface Stores extends StoreRegistry {
  control: Control
  /** Takes over the devices that are plugged in by now, without the wait after a plug. */
  meetDevices(count: number): Promise<void>
  close(): Promise<void>
}

/** The whole page but its views, with simulated devices and a database of its own. */
export async function openStores(models: string[], services?: Partial<ServiceSettings>): Promise<Stores> {
  const standIn = await startStandIn()
  const connection = await openTestDesktop({ devicePort: standIn.port, addresses: services })
  const { on } = connection
  connectDesktop({
    ...connection,
    on: (event, listener) =>
      event === 'vender'
        ? on('vender', (report) => report[1] !== ACTIVITY && (listener as (report: Uint8Array) => void)(report))
        : on(event, listener),
  })
  const stored = new Map<string, string>()
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => stored.set(key, value),
    removeItem: (key: string) => stored.delete(key),
  })
  for (const model of models) await standIn.control.plug(model)
  await init()

  const { deviceStore, toastStore } = storeRegistry
  const untilIdle = () =>
    vi.waitFor(() => {
      if (toastStore.state === 'bussy') throw new Error(`busy: ${toastStore.senders}`)
    }, 5000)
  const meetDevices = async (count: number) => {
    await vi.waitFor(() => {
      const versions = DBService.getDeviceInstanceArr().map(({ deviceType }) => deviceType.version)
      if (versions.filter(Boolean).length !== count) throw new Error(`${versions.length} of ${count} devices`)
    }, 5000)
    deviceStore.refresh()
    await vi.waitFor(() => {
      if (!deviceStore.currentConfig.localId) throw new Error('still loading')
    }, 5000)
    await untilIdle()
  }
  await meetDevices(models.length)

  return {
    ...storeRegistry,
    control: standIn.control,
    meetDevices,
    async close() {
      await untilIdle()
      await connection.close()
      await standIn.stop()
    },
  }
}
