import { afterAll, beforeAll, describe, expect, test, vi } from 'vitest'
import { macro } from '../../../../test/support/devices.ts'
import { openStores, type Stores } from '../../../../test/support/stores.ts'
import { type ConfigValue, MouseKey } from '../../../contract/profile.ts'
import { getDevLayer } from '../../utils/getDevLayer.ts'

vi.mock('../../utils/timeFunc.ts', () => import('../../../../test/support/quickTime.ts'))

const EDITS = 50
const FN = 'Fn'
/** Few keys and few macros, so that layers often hold the same macro on the same key. The last fills three pages. */
const MACROS = [[5], [6, 7], Array(20).fill(8)]

const lines = [
  {
    model: 'qv200_k104_0534',
    operation: 'setKeyConfig',
    keys: [4, 22, 40],
    layers: [0, 1, FN],
    commands: [0x09, 0x10, 0x0b],
    pages: 9,
  },
  {
    model: 'qv500_k97_1215',
    operation: 'setKeyConfigSimple',
    keys: [4, 22, 40],
    layers: [0, 1, FN],
    commands: [0x13, 0x15, 0x16],
    pages: 2,
  },
  {
    model: 'common_mouse',
    by: 'receiver',
    operation: 'setKeyConfigSimple',
    keys: [MouseKey.Middle, MouseKey.Forward, MouseKey.Back],
    layers: [0, 1, 7],
    commands: [0x09, 0x0b],
    pages: 3,
  },
] as const

type Layer = number | typeof FN

let stores: Stores
beforeAll(async () => {
  stores = await openStores([lines[0].model])
})
afterAll(() => stores.close())

/** Whole numbers below a limit, the same ones for the same seed. */
function randomNumbers(seed: number): (limit: number) => number {
  let state = seed
  return (limit) => {
    state = (state * 48_271) % 0x7fffffff
    return Math.floor((state / 0x7fffffff) * limit)
  }
}

/** What the page says that a key types. */
function said(item?: ConfigValue): string {
  if (item?.type === 'ConfigMacro')
    return `macro ${item.macro.filter(({ action }) => action === 'down').map(({ value }) => value)}`
  return item?.type === 'combo' ? `key ${item.key}` : (item?.type ?? 'itself')
}

/** What a key types, going by the device's memory alone. */
async function typed(model: string, layer: Layer, original: number): Promise<string> {
  const { control, deviceStore } = stores
  const { keys = [], defaultMatrix = [] } = deviceStore.currentDev ?? {}
  const at = 4 * keys.findIndex((key) => key.original === original)
  const entry = (await control.memory(model, layer === FN ? 'fn/0' : `matrix/${layer}`))?.slice(at, at + 4) ?? []
  const [kind, , code] = entry
  if (`${entry}` === `${defaultMatrix.slice(at, at + 4)}`) return 'itself'
  if (kind !== 9) return code ? `key ${code}` : 'forbidden'
  const bytes = (await control.memory(model, `macro/${code}`)) ?? []
  const pressed: number[] = []
  // Behind the repeat count: key and attribute, and two more bytes where the attribute has no room for the delay.
  for (let event = 2; bytes[event]; ) {
    const [key = 0, attribute = 0] = bytes.slice(event)
    if (attribute & 0x80) pressed.push(key)
    event += attribute & 0x7f ? 2 : 4
  }
  return `macro ${pressed}`
}

describe.each(lines)('after random edits on $model', (line) => {
  const { model, operation, keys, layers, commands, pages } = line

  /** What each key of each layer types, by its name. */
  async function everyKey(read: (layer: Layer, key: number) => string | Promise<string>) {
    const all = layers.flatMap((layer) => keys.map(async (key) => [`${layer}/${key}`, await read(layer, key)] as const))
    return Object.fromEntries(await Promise.all(all))
  }

  function onPage(layer: Layer, key: number): string {
    const { currentDev, devConfigList } = stores.deviceStore
    const place = layer === FN ? getDevLayer(currentDev?.deviceType.id ?? 0) : layer
    return said(devConfigList[place]?.value?.find(({ original }) => original === key))
  }

  async function show(layer: Layer): Promise<void> {
    const { deviceStore } = stores
    if (deviceStore.isFnMode !== (layer === FN)) await deviceStore.setIsFnMode(layer === FN)
    if (layer !== FN && layer !== deviceStore.currentProfile) await deviceStore.setCurrentProfile(layer)
  }

  test.each([
    { seed: 20_261, refusals: false },
    { seed: 77_003, refusals: true },
  ])('every key types what the page says (refusals: $refusals)', async ({ seed, refusals }) => {
    const { control, deviceStore, toastStore } = stores
    const below = randomNumbers(seed)
    const oneOf = <T>(choices: readonly T[]) => choices[below(choices.length)] as T
    await stores.select(model, 'by' in line ? { by: line.by } : undefined)
    const told = vi.spyOn(toastStore, 'setErr').mockImplementation(() => {})
    let before = await everyKey((layer, key) => typed(model, layer, key))
    let layer: Layer = 0
    let refused = 0

    for (let edit = 0; edit < EDITS; edit++) {
      if (below(3) === 0) layer = oneOf<Layer>(layers)
      await show(layer)
      const original = oneOf<number>(keys)
      const item = oneOf<ConfigValue>([
        ...MACROS.map((types) => macro(original, ...types)),
        { type: 'combo', original, skey: 'none', key: 30 + below(9), key2: 0 },
        { type: 'forbidden', original },
      ])
      if (refusals && below(2)) await control.fault(model, 'refuse', { command: oneOf(commands), after: below(pages) })
      told.mockClear()
      const isTaken = await deviceStore[operation](item)
      if (!isTaken) refused++

      const step = `edit ${edit}: ${said(item)} on ${layer}/${original}`
      const now = await everyKey((layer, key) => typed(model, layer, key))
      const edited = `${layer}/${original}`
      expect(await everyKey(onPage), step).toEqual(now)
      expect(said(deviceStore.currentConfig.value.find((key) => key.original === original)), step).toBe(now[edited])
      expect({ ...now, [edited]: before[edited] }, step).toEqual(before)
      expect(isTaken ? [said(item)] : [said(item), before[edited]], step).toContain(now[edited])
      expect(told.mock.calls.length > 0, step).toBe(!isTaken)
      before = now
    }
    told.mockRestore()
    expect(refusals ? refused >= 5 : refused === 0, `${refused} edits were refused`).toBe(true)
  })
})
