import { vi } from 'vitest'
import type { ConfigValue } from '../../src/contract/profile.ts'
import type { ServiceSettings } from '../../src/desktop/services/settings.ts'
import { connectDesktop } from '../../src/page/desktop.ts'
import { init } from '../../src/page/init.ts'
import { DBService } from '../../src/page/sdk/DBService/index.ts'
import type { StoreRegistry } from '../../src/page/store/registry.ts'
import { storeRegistry } from '../../src/page/store/store.ts'
import type { Control, PlugOptions } from '../../src/standIn/control.ts'
import { startStandIn } from '../../src/standIn/service.ts'
import { openTestDesktop } from './desktop.ts'

/** The vendor event with which a device calls itself busy: 150 ms for each write. */
const ACTIVITY = 15

/** Milliseconds; a busy machine needs some of them. */
const PATIENCE = { timeout: 15_000, interval: 5 }

/** The key `original` types `key`. */
export const combo = (original: number, key: number): ConfigValue => ({
  type: 'combo',
  original,
  skey: 'none',
  key,
  key2: 0,
})

export interface Stores extends StoreRegistry {
  control: Control
  /** Takes over the devices that are plugged in by now, without the wait after a plug. */
  meetDevices(count: number): Promise<void>
  /** Selects a device, which is plugged in if it is missing, and waits until it is read. */
  select(model: string, options?: PlugOptions): Promise<void>
  /** Leaves the selected device for another and comes back, so that nothing of it is known but what is read. */
  reselect(): Promise<void>
  /** Waits until the selected device is read. */
  untilLoaded(): Promise<void>
  /** The reports with these commands that reached a device since the last call. */
  written(name: string, ...commands: number[]): Promise<number[][]>
  close(): Promise<void>
}

/** The whole page but its views, with simulated devices and a database of its own. */
export async function openStores(models: string[], services?: Partial<ServiceSettings>): Promise<Stores> {
  // The page's waits are a hundredth of their length, too.
  const standIn = await startStandIn({ wakingTime: 10 })
  const connection = await openTestDesktop({ devicePort: standIn.port, addresses: services })
  const { on } = connection
  connectDesktop({
    ...connection,
    on: (event, listener) =>
      event === 'vendor'
        ? on('vendor', (report) => report[1] !== ACTIVITY && (listener as (report: Uint8Array) => void)(report))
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
      if (toastStore.state === 'busy') throw new Error(`busy: ${toastStore.senders}`)
    }, PATIENCE)
  const untilLoaded = async () => {
    await vi.waitFor(() => {
      if (!deviceStore.currentConfig.localId) throw new Error('still loading')
    }, PATIENCE)
    await untilIdle()
  }
  const meetDevices = async (count: number) => {
    await vi.waitFor(() => {
      const versions = DBService.getDeviceInstanceArr().map(({ deviceType }) => deviceType.version)
      if (versions.filter(Boolean).length !== count) throw new Error(`${versions.length} of ${count} devices`)
    }, PATIENCE)
    deviceStore.refresh()
    await untilLoaded()
  }
  await meetDevices(models.length)
  const select = async (model: string, options?: PlugOptions) => {
    const { control } = standIn
    if (!(await control.devices()).some(({ name }) => name === model)) await control.plug(model, options)
    const index = await vi.waitFor(() => {
      const found = DBService.getDeviceInstanceArr().findIndex(
        ({ deviceType }) => deviceType.name === model && deviceType.version,
      )
      if (found < 0) throw new Error(`${model} is missing`)
      return found
    }, PATIENCE)
    deviceStore.refresh()
    deviceStore.setCurrentSelectIndex(index)
    await untilLoaded()
  }

  return {
    ...storeRegistry,
    control: standIn.control,
    meetDevices,
    select,
    reselect() {
      const index = deviceStore.currentSelectIndex
      deviceStore.setCurrentSelectIndex(index ? 0 : 1)
      deviceStore.setCurrentSelectIndex(index)
      return untilLoaded()
    },
    untilLoaded,
    written: async (name, ...commands) =>
      (await standIn.control.written(name)).filter(([command = 0]) => commands.includes(command)),
    async close() {
      await untilIdle()
      await connection.close()
      await standIn.stop()
    },
  }
}
