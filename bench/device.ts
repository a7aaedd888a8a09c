import { defaultMatrix } from '../src/catalogue/boards/deviceBoard.ts'
import type { ConfigMacro, ConfigValue } from '../src/contract/profile.ts'
import { connectDesktop } from '../src/page/desktop.ts'
import { decodeEntry, encodeEntry } from '../src/page/sdk/DriverIO/DeviceAPI/codec/keyEntry.ts'
import { applyChanges, entryAt, keyAddresses } from '../src/page/sdk/DriverIO/DeviceAPI/codec/keyMatrix.ts'
import { decodeMacro, encodeMacro } from '../src/page/sdk/DriverIO/DeviceAPI/codec/macroBuffer.ts'
import { startStandIn } from '../src/standIn/service.ts'
import { openTestDesktop } from '../test/support/desktop.ts'

const MODEL = 'qv200_k104_0534'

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

/** Reads everything of a keyboard that was just plugged in, and adds up what the code waited for by itself. */
export async function profileRead(): Promise<{ taken: number; waits: number }> {
  const standIn = await startStandIn()
  await standIn.control.plug(MODEL)
  const connection = await openTestDesktop({ devicePort: standIn.port })
  connectDesktop(connection)
  Object.assign(globalThis, { localStorage: { getItem: () => null, setItem() {} } })
  await import('../src/page/store/store.ts')
  const { init } = await import('../src/page/init.ts')
  const { DBService } = await import('../src/page/sdk/DBService/index.ts')
  await init()
  while (DBService.getDeviceInstanceArr()[0]?.deviceType.version === undefined)
    await new Promise((next) => setTimeout(next, 100))

  const { setTimeout: wait } = globalThis
  let waits = 0
  globalThis.setTimeout = Object.assign((...call: Parameters<typeof wait>) => {
    // Longer ones only guard against a silent device.
    if ((call[1] ?? 0) < 5000) waits += call[1] ?? 0
    return wait(...call)
  }, wait)
  const began = performance.now()
  for (const device of DBService.getDeviceInstanceArr()) {
    await DBService.devToConfig(device, { isFn: false, profile: 0 }, true)
    await device.readAllLayers()
  }
  const taken = performance.now() - began
  globalThis.setTimeout = wait
  await connection.close()
  await standIn.stop()
  return { taken, waits }
}
