import { afterAll, beforeAll, describe, expect, test, vi } from 'vitest'
import { ada, signUp } from '../../../../test/support/account.ts'
import { macro } from '../../../../test/support/devices.ts'
import { combo, openStores, type Stores } from '../../../../test/support/stores.ts'
import { type ConfigRecord, type ConfigValue, MouseKey, type UserPicItem } from '../../../contract/profile.ts'
import { desktop, startInfo } from '../../desktop.ts'
import { webService } from '../../sdk/webService.ts'
import { logOut } from '../../UI/Components/center/logOut.ts'
import { getDevLayer } from '../../utils/getDevLayer.ts'
import { painted } from '../pictures/keyColours.ts'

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

async function show(layer: Layer): Promise<void> {
  const { deviceStore } = stores
  if (deviceStore.isFnMode !== (layer === FN)) await deviceStore.setIsFnMode(layer === FN)
  if (layer !== FN && layer !== deviceStore.currentProfile) await deviceStore.setCurrentProfile(layer)
}

// These come first, as the later ones leave refusals behind that were ordered and never met.
describe.each([
  { model: 'qv200_k104_0534', layers: [0, 1, FN], seed: 4711 },
  { model: 'qv500_k68_2057', layers: [0, 4, FN], seed: 90_210 },
] as const)('whatever is done with the profiles of $model', ({ model, layers, seed }) => {
  const STEPS = 150
  const SLOTS = ['1', '2', '3']

  const contentOf = ({ name, value, reportRate, light, logoLight, lightPic }: ConfigRecord) =>
    ({ name, value, reportRate, light, logoLight, lightPic }) as Partial<ConfigRecord>
  const colours = (picture: UserPicItem[] = []) => `${picture.map(({ rgb }) => rgb).filter(Boolean)}`
  const slotsHeld = () =>
    Promise.all(
      SLOTS.map(async (_, at) => `${(await stores.control.memory(model, `picture/${at}`))?.filter(Boolean) ?? ''}`),
    )

  test('each is changed by its user alone, and stays with its layer and its slot', async () => {
    const { configStore, deviceStore, toastStore, userStore } = stores
    const below = randomNumbers(seed)
    const oneOf = <T>(choices: readonly T[]) => choices[below(choices.length)] as T
    const userId = (await signUp(desktop())).id
    await stores.select(lines[2].model, { by: lines[2].by })
    await stores.select(model)
    await show(0)
    const told = vi.spyOn(toastStore, 'setErr')
    /** Also those that a logout hides. */
    const allRows = async () => {
      const rows = await desktop().database.getConfigs({ type: 'keyboard', company: startInfo().kCompany, userId })
      return new Map(rows.map((row) => [row.localId, row]))
    }
    const showsPicture = () => deviceStore.currentConfig.light?.type === 'LightUserPicture'
    const showSlot = () => deviceStore.setLightSetting({ type: 'LightUserPicture', value: 4, option: oneOf(SLOTS) })
    const shownSlot = () => SLOTS.indexOf(deviceStore.currentConfig.light?.option ?? '')

    let layer: Layer = 0
    const inUse = new Map<Layer, number | undefined>([[layer, deviceStore.currentConfig.localId]])
    const layerOf = new Map<number | undefined, Layer>([[deviceStore.currentConfig.localId, layer]])
    /** No colour is used twice, so a picture tells where it was painted. */
    const paintedIn = new Map<string, number>()
    let colour = 0

    /** `edits` are the fields of the profile in use that a step may change; with `chooses` the user takes another. */
    const steps: Record<string, { run(): unknown; when?(): unknown; edits?: string[]; chooses?: true }> = {
      key: { run: () => deviceStore.setKeyConfig(combo(oneOf([4, 22]), oneOf([4, 22, 30]))), edits: ['value'] },
      layer: {
        run() {
          layer = oneOf<Layer>(layers)
          return show(layer)
        },
      },
      reselect: { run: () => stores.reselect().then(() => show(layer)) },
      add: { run: () => deviceStore.createNewConfigToCurrentAndSave(`Added ${colour++}`, ''), chooses: true },
      apply: {
        async run() {
          await configStore.getConfigListFromDB()
          const profile = oneOf(configStore.configList.filter(({ deviceType }) => deviceType?.name === model))
          expect(await deviceStore.setCurrentConfig(profile)).toBe(true)
          const { currentConfig, currentLightPic } = deviceStore
          if (colours(profile.lightPic)) expect(colours(currentLightPic)).toBe(colours(profile.lightPic))
          else expect(currentConfig.light).toEqual(profile.light)
        },
        chooses: true,
      },
      effect: {
        run: () => deviceStore.setLightSetting({ type: oneOf(['LightBreath', 'LightRipple']), value: 2, speed: 1 }),
        edits: ['light', 'logoLight'],
      },
      slot: {
        run: showSlot,
        edits: ['light', 'logoLight'],
      },
      paint: {
        async run() {
          if (!showsPicture()) await showSlot()
          await deviceStore.setLightPic(painted(deviceStore.currentLightPic ?? [], [{ hid: 4, rgb: ++colour }]))
          paintedIn.set(colours(deviceStore.currentLightPic), shownSlot())
        },
        edits: ['light', 'logoLight', 'lightPic'],
      },
      savePicture: { when: showsPicture, run: deviceStore.saveLightPic, edits: ['light', 'lightPic'] },
      login: { when: () => !userStore.user, run: () => webService.userLogin(ada.email, ada.password) },
      logout: { when: () => userStore.user && below(2), run: logOut },
      upload: { when: () => userStore.user, run: configStore.uploadConfigs },
      download: { when: () => userStore.user, run: configStore.downloadConfigs },
    }

    const done: string[] = []
    while (done.length < STEPS) {
      const [name, { run, when = () => true, edits = [], chooses }] = oneOf(Object.entries(steps))
      if (!when()) continue
      done.push(name)
      const [rows, slots, edited] = await Promise.all([allRows(), slotsHeld(), deviceStore.currentConfig.localId])
      await run()
      await stores.untilLoaded()
      const step = `step ${done.length}, on layer ${layer}: ${done.slice(-8).join(', ')}`
      const now = await allRows()
      const { localId, lightPic } = deviceStore.currentConfig

      for (const [id, row] of rows) {
        const [before, after] = [row, now.get(id) as ConfigRecord].map(contentOf)
        const isRestored = name === 'download' && JSON.stringify(before) !== JSON.stringify(after)
        const isHidden = name === 'logout' && row.user
        if ((isRestored || isHidden) && inUse.get(layerOf.get(id) ?? 0) === id) inUse.delete(layerOf.get(id) ?? 0)
        const free = Object.fromEntries((id === edited ? edits : []).map((field) => [field, 'edited']))
        if (!isRestored) expect({ ...after, ...free }, step).toEqual({ ...before, ...free })
        // It can be chosen, and the next edit is not saved over it.
        else if (colours(before?.lightPic) !== colours(after?.lightPic)) expect(localId, step).not.toBe(id)
      }
      if (!chooses) expect([layerOf.get(localId) ?? layer, inUse.get(layer) ?? localId], step).toEqual([layer, localId])
      layerOf.set(localId, layer)
      inUse.set(layer, localId)

      const written = ['paint', 'apply', 'logout'].includes(name) ? paintedIn.get(colours(lightPic)) : undefined
      const others = (held: string[]) => held.filter((_, slot) => slot !== written)
      expect(others(await slotsHeld()), step).toEqual(others(slots))
      expect(told.mock.calls, step).toEqual([])
    }
    told.mockRestore()
    expect(new Set(done)).toEqual(new Set(Object.keys(steps)))
  }, 180_000)
})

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
