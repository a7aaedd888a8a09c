import { afterAll, beforeAll, expect, it, vi } from 'vitest'
import { openTestDesktop } from '../../test/support/desktop.ts'
import type { DesktopConnection } from '../contract/desktop.ts'
import { type StandIn, startStandIn } from '../standIn/service.ts'

vi.mock('./utils/timeFunc.ts', async (original) => ({
  ...(await original<object>()),
  sleep: () => new Promise((resolve) => setTimeout(resolve)),
  timeOutFUNC: <T>(operation: T) => operation,
}))

const MODEL = 'qv200_k104_0534'
const A = 4
const B = 5

let standIn: StandIn
let connection: DesktopConnection & { close(): Promise<void> }

beforeAll(async () => {
  standIn = await startStandIn()
  connection = await openTestDesktop({ devicePort: standIn.port })
  const stored = new Map<string, string>()
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => stored.set(key, value),
    removeItem: (key: string) => stored.delete(key),
  })
})

afterAll(async () => {
  await connection.close()
  await standIn.stop()
})

/** A page that was just loaded, with nothing in its memory. */
async function loadPage() {
  vi.resetModules()
  const { connectDesktop } = await import('./desktop.ts')
  connectDesktop(connection)
  const { storeRegistry } = await import('./store/store.ts')
  const { DBService } = await import('./sdk/DBService/index.ts')
  const { init } = await import('./init.ts')
  await init()
  const { deviceStore, toastStore } = storeRegistry
  // The store itself would look 2 s after the plug.
  await vi.waitFor(() => expect(DBService.getDeviceInstanceArr()[0]?.deviceType.version).toBeDefined(), {
    timeout: 15_000,
  })
  deviceStore.refresh()
  await vi.waitFor(() => expect(deviceStore.currentConfig.localId).toBeDefined(), { timeout: 15_000 })
  return { deviceStore, toastStore }
}

it('keeps a reassigned key over a restart, until the reset', async () => {
  const keyboard = await standIn.control.plug(MODEL)
  const matrixEntryOfA = async () => {
    const matrix = (await standIn.control.memory(keyboard, 'matrix/0')) ?? []
    return matrix.slice(positionOfA - 2, positionOfA + 2)
  }
  const { deviceStore } = await loadPage()
  const positionOfA = deviceStore.currentDev?.defaultMatrix.findIndex((byte, at) => at % 4 === 2 && byte === A) ?? 0
  expect(deviceStore.currentConfig).toMatchObject({ name: 'K104 0534', value: [] })

  await deviceStore.setKeyConfig({ type: 'combo', original: A, skey: 'none', key: B, key2: 0 })
  expect(await matrixEntryOfA()).toEqual([0, 0, B, 0])

  const next = await loadPage()
  const reassigned = [expect.objectContaining({ type: 'combo', original: A, key: B })]
  expect(next.deviceStore.currentConfig).toMatchObject({
    localId: deviceStore.currentConfig.localId,
    value: reassigned,
  })
  expect(next.deviceStore.devConfigList[0]?.value).toEqual(reassigned)

  await next.deviceStore.setReset()
  expect(await matrixEntryOfA()).toEqual([0, 0, A, 0])
  expect(next.deviceStore.currentConfig.value).toEqual([])
  expect(next.deviceStore.devConfigList).toMatchObject(Array(5).fill({ value: [] }))
  await vi.waitFor(() => expect(next.toastStore).toMatchObject({ errMsg: '', state: 'idle' }), 15_000)
})
