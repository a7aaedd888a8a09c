import type { DeviceTypeRecord } from '../../../contract/device.ts'
import type { ConfigContent, ConfigRecord } from '../../../contract/profile.ts'
import { desktop, startInfo } from '../../desktop.ts'
import type { Layer } from '../DriverIO/DeviceAPI/DeviceInterface.ts'
import { getCurrentUser } from '../webService.ts'
import { copyOf, type DeviceProfile, type Profile } from './profile.ts'
import { checkConfigValueEqual, isPainted } from './sameConfig.ts'

const FN = ' Fn '

/** A keyboard has the same layers on all its connections. */
const nameOf = ({ name }: DeviceTypeRecord, { isFn, profile }: Layer): string => `${name}${isFn ? FN : ' '}${profile}`

/** The name of a profile that the user didn't ask for. */
export const defaultName = ({ displayName }: DeviceTypeRecord, isFn: boolean): string =>
  isFn ? `${displayName}_Fn` : displayName

/** The profiles of a model's kind, of nobody and of the user. */
export async function getConfigs({ type }: Pick<DeviceTypeRecord, 'type'>): Promise<ConfigRecord[]> {
  const user = await getCurrentUser()
  return desktop().database.getConfigs({ type, company: startInfo().kCompany, userId: user?.id })
}

/** Links the profile to the user. The account server doesn't know this state yet. */
export async function saveConfig(config: Profile): Promise<ConfigRecord> {
  const { light = { type: 'LightOff' } } = config
  return desktop().database.saveConfig({ ...config, user: await getCurrentUser(), light, hasUpload: false })
}

/** Saves what the user edited, and nothing else that the page's copy of the profile holds. */
export async function changeConfig({ localId }: Profile, change: Partial<ConfigContent>): Promise<void> {
  if (localId !== undefined) await desktop().database.changeConfig(localId, change)
}

export async function deleteConfig(config: Profile): Promise<void> {
  if (config.localId !== undefined) await desktop().database.deleteConfig(config.localId)
}

/** Remembers the profile as the one in use on a layer of a model. */
export async function setCurrentConfig(model: DeviceTypeRecord, layer: Layer, { localId }: Profile): Promise<void> {
  if (localId !== undefined) await desktop().database.setCurrentConfig(nameOf(model, layer), localId)
}

/** The profile last used on a layer of a model. */
export async function loadCurrentConfig(model: DeviceTypeRecord, layer: Layer): Promise<ConfigRecord | undefined> {
  const localId = (await desktop().database.getCurrentConfigs())[nameOf(model, layer)]?.at(-1)
  return (await getConfigs(model)).find((config) => config.localId === localId)
}

/** The names of the layers that use a profile. */
async function layersUsing({ localId }: Profile): Promise<string[]> {
  const layers = Object.entries(await desktop().database.getCurrentConfigs())
  return layers.filter(([, ids]) => ids.at(-1) === localId).map(([name]) => name)
}

export const isUsedElsewhere = async (model: DeviceTypeRecord, layer: Layer, config: Profile): Promise<boolean> =>
  (await layersUsing(config)).some((name) => name !== nameOf(model, layer))

/** The profiles that were last in use on a layer of a model: the only ones that the program may put on it. */
export async function getConfigsOfLayer(model: DeviceTypeRecord, layer: Layer): Promise<ConfigRecord[]> {
  const ids = (await desktop().database.getCurrentConfigs())[nameOf(model, layer)] ?? []
  return (await getConfigs(model)).filter(({ localId = 0 }) => ids.includes(localId))
}

/**
 * A stored profile that a layer read from the device holds: one of that layer, or one of the model that none has used
 * yet; among several the last used. Default keys are no sign of one that the layer has not had, nor of any after a reset:
 * there it must have the painted picture, too, or the name that a new profile would get.
 */
export async function findSameConfig(
  model: DeviceTypeRecord,
  layer: Layer,
  state: DeviceProfile,
  wasReset: boolean,
): Promise<ConfigRecord | undefined> {
  const { [nameOf(model, layer)]: used = [], ...otherLayers } = await desktop().database.getCurrentConfigs()
  const taken = Object.values(otherLayers).flat()
  const hasSign = ({ localId = 0, name, lightPic }: ConfigRecord) =>
    (!wasReset && used.includes(localId)) ||
    name === defaultName(model, layer.isFn) ||
    state.value.length > 0 ||
    (isPainted(state.lightPic) && isPainted(lightPic))
  const lastUse = ({ localId = 0 }: ConfigRecord) => used.indexOf(localId)
  return (await getConfigs(model))
    .filter(
      (config) =>
        config.deviceType?.name === model.name &&
        !taken.includes(config.localId ?? 0) &&
        hasSign(config) &&
        checkConfigValueEqual(config, state),
    )
    .toSorted((a, b) => lastUse(b) - lastUse(a))[0]
}

/** Where a profile is in use, a new one with the same content takes its place. Answers that one. */
export async function replaceByCopy(config: ConfigRecord): Promise<ConfigRecord | undefined> {
  const [layer] = await layersUsing(config)
  if (!layer || !config.deviceType) return undefined
  const copy = await saveConfig({ ...copyOf(config), name: defaultName(config.deviceType, layer.includes(FN)) })
  if (copy.localId !== undefined) await desktop().database.setCurrentConfig(layer, copy.localId)
  return copy
}
