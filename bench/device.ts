import { when } from 'mobx'
import { defaultMatrix } from '../src/catalogue/boards/deviceBoard.ts'
import type { ConfigMacro, ConfigValue } from '../src/contract/profile.ts'
import { connectDesktop } from '../src/page/desktop.ts'
import { decodeEntry, encodeEntry } from '../src/page/sdk/DriverIO/DeviceAPI/codec/keyEntry.ts'
import { applyChanges, entryAt, keyAddresses } from '../src/page/sdk/DriverIO/DeviceAPI/codec/keyMatrix.ts'
import { decodeMacro, encodeMacro } from '../src/page/sdk/DriverIO/DeviceAPI/codec/macroBuffer.ts'
import type { KeyboardDevice } from '../src/page/sdk/DriverIO/DeviceAPI/DeviceInterface.ts'
import { startStandIn } from '../src/standIn/service.ts'
import { openTestDesktop } from '../test/support/desktop.ts'

const MODEL = 'qv200_k104_0534'
const MODEL_WITH_CONTROLLERS = 'qv500_k68_2057'

function stopwatch(work: () => void) {
  const began = performance.now()
  work()
  return performance.now() - began
}

/** A layer on which every key does something else, twenty of them a long macro. */
export function keyLayer() {
  const defaults = defaultMatrix(MODEL)
  const keys = keyAddresses(defaults)
  const events: ConfigMacro['macro'] = Array.from({ length: 40 }, (_, at) => ({
    type: 'keyboard',
    action: at % 2 ? 'up' : 'down',
    value: 4 + at,
  }))
  const list = keys
    .filter(({ original }) => original)
    .map((key, at): ConfigValue => {
      if (at >= 20) return { ...key, type: 'combo', skey: 'ctrl', key: 4, key2: 0 }
      return { ...key, type: 'ConfigMacro', macro: events, macroType: 'repeat_times', repeatCount: 1, macroIndex: at }
    })
  const macros = list.filter((item) => item.type === 'ConfigMacro')
  const slots = macros.map(({ macro, repeatCount }) => encodeMacro({ macroEvents: macro, repeatCount }) ?? [])
  const changes = () => list.map((item) => ({ ...item, entry: encodeEntry(item) }))
  const matrix = applyChanges(defaults, keys, changes())
  return {
    encode: () =>
      stopwatch(() => {
        for (const { macro, repeatCount } of macros) encodeMacro({ macroEvents: macro, repeatCount })
        applyChanges(defaults, keys, changes())
      }),
    decode: () =>
      stopwatch(() => {
        for (const slot of slots) decodeMacro(slot)
        keys.forEach((_, position) => {
          decodeEntry(entryAt(matrix, position))
        })
      }),
  }
}

/** How long some work takes, and how much of that it waits by its own choice. Nothing else may run meanwhile. */
async function withWaits(work: () => Promise<unknown>): Promise<{ taken: number; waits: number }> {
  const { setTimeout: wait } = globalThis
  let waits = 0
  globalThis.setTimeout = Object.assign((...call: Parameters<typeof wait>) => {
    // Longer ones only guard against a silent device.
    if ((call[1] ?? 0) < 5000) waits += call[1] ?? 0
    return wait(...call)
  }, wait)
  const began = performance.now()
  await work()
  const taken = performance.now() - began
  globalThis.setTimeout = wait
  return { taken, waits }
}

/** Reads the whole profile of a keyboard, and the versions of the one that takes longest to be listed. */
export async function deviceReads() {
  const standIn = await startStandIn()
  await standIn.control.plug(MODEL)
  const connection = await openTestDesktop({ devicePort: standIn.port })
  connectDesktop(connection)
  Object.assign(globalThis, { localStorage: { getItem: () => null, setItem() {} } })
  const { storeRegistry } = await import('../src/page/store/store.ts')
  const { init } = await import('../src/page/init.ts')
  const { DBService } = await import('../src/page/sdk/DBService/index.ts')
  const { deviceStore, configStore, toastStore } = storeRegistry
  await init()
  // The last thing that the store's own load brings.
  await when(() => configStore.configList.length > 0 && toastStore.state === 'idle')
  await standIn.control.plug(MODEL_WITH_CONTROLLERS)
  await when(() => deviceStore.deviceArr.length === 2)
  const [keyboard, slowest] = deviceStore.deviceArr as [KeyboardDevice, KeyboardDevice]

  const profile = await withWaits(async () => {
    await DBService.devToConfig(keyboard, { isFn: false, profile: 0 }, true)
    await keyboard.readAllLayers()
  })
  const versions = await withWaits(async () => {
    await slowest.getFirmwareVersion()
    await slowest.getOLEDversion()
    await slowest.getMLEDversion()
  })
  await connection.close()
  await standIn.stop()
  return { profile, versions }
}
