import type { ConfigValue } from '../../../contract/profile.ts'
import { DBService } from '../../sdk/DBService/index.ts'
import { readKeys, writeKeys } from '../../sdk/DBService/layerKeys.ts'
import { isSameKeyList } from '../../sdk/DBService/sameConfig.ts'
import type { Layer } from '../../sdk/DriverIO/DeviceAPI/DeviceInterface.ts'
import { sleep } from '../../utils/timeFunc.ts'
import { betweenStreams } from './colourStreams.ts'
import { assign, isDefault } from './keyAssignments.ts'
import { ensureLoaded, readDevice } from './profileLoad.ts'
import type { Session } from './session.ts'

/** Sends a layer that is to hold these assignments, of which the last is the new one. */
type Write = (list: ConfigValue[]) => Promise<boolean>

/** Gives a key another meaning by writing its whole layer. */
export const setKeyConfig = (session: Session, item: ConfigValue, profile?: number) =>
  edit(session, (seen) => {
    const layer = seen.isFn || profile === undefined ? seen : { ...seen, profile }
    return change(session, layer, item, (list) => writeKeys(session.device, layer, list))
  })

/** Writes one key alone, for the devices that can. */
export const setKeyConfigSimple = (session: Session, item: ConfigValue) =>
  edit(session, (layer) => changeAlone(session, layer, item))

export const changeAlone = (session: Session, layer: Layer, item: ConfigValue): Promise<boolean> =>
  change(session, layer, item, () =>
    layer.isFn
      ? session.device.setFnKeyConfigSimple({ ...item }, layer.profile)
      : session.device.setKeyConfigSimple({ ...item }, layer.profile),
  )

/** Runs work on the layer that the user saw, even if the device goes over to another before it is this edit's turn. */
export function edit(session: Session, work: (layer: Layer) => Promise<boolean>): Promise<boolean> {
  const seen = session.currentConfig.localId === undefined ? undefined : session.layer
  return session.inTurn('setKeyConfig', async () => {
    if (!(await ensureLoaded(session))) return false
    return betweenStreams(session, () => work(seen ?? session.layer).finally(() => sleep(100)))
  })
}

/** What a layer holds. The assignments that were there keep the names that the user chose them by. */
const namedAs = (before: ConfigValue[] | undefined, held: ConfigValue[] | undefined) =>
  before && held && isSameKeyList(before, held) ? before : held

/** Keeps what the device accepted. One that refuses may have taken a part, so its layer is read again. */
async function change(session: Session, layer: Layer, item: ConfigValue, write: Write): Promise<boolean> {
  const read = () => session.talk((device) => readKeys(device, layer, true))
  const known = session.devConfigList[session.placeOf(layer)]?.value
  const isSure = session.shows(layer) || !session.areLayersInDoubt
  const before = known && isSure ? known : namedAs(known, await read())
  if (!before) return false
  const next = assign(before, item)
  if (await session.talk(() => write(next))) {
    await keepLayer(session, layer, before, next)
    return true
  }
  const held = namedAs(before, await read())
  if (held) {
    await keepLayer(session, layer, before, held)
  } else {
    session.updateLayer(session.placeOf(layer), { value: undefined })
    if (session.shows(layer)) await readDevice(session, true)
  }
  return false
}

/** Writes down what a layer holds, in its profile too. */
async function keepLayer(session: Session, layer: Layer, before: ConfigValue[], held: ConfigValue[]): Promise<void> {
  const value = held.filter((entry) => !isDefault(entry))
  session.updateLayer(session.placeOf(layer), { value })
  if (session.shows(layer)) return session.keep({ value })
  await session.doAsync(async () => {
    const inUse = await DBService.loadCurrentConfig(session.device.deviceType, layer)
    // A reset or another program may have ended it since the layer was last shown.
    const isInUse = inUse && inUse.localId !== session.currentConfig.localId && isSameKeyList(inUse.value, before)
    if (isInUse) await DBService.changeConfig(inUse, { value })
  })
}
