import type { DeviceTypeRecord } from '../../../contract/device.ts'
import type { ConfigRecord } from '../../../contract/profile.ts'
import { desktop, startInfo } from '../../desktop.ts'
import type { Layer } from '../DriverIO/DeviceAPI/DeviceInterface.ts'
import { getCurrentUser } from '../webService.ts'
import type { DeviceProfile, Profile } from './profile.ts'
import { checkConfigValueEqual } from './sameConfig.ts'

/** A keyboard has the same layers on all its connections. */
const nameOf = ({ name }: DeviceTypeRecord, { isFn, profile }: Layer): string =>
  `${name} ${isFn ? 'Fn ' : ''}${profile}`

/** The profiles of a model's kind, of nobody and of the user. */
export async function getConfigs({ type }: DeviceTypeRecord): Promise<ConfigRecord[]> {
  const user = await getCurrentUser()
  return desktop().database.getConfigs({ type, company: startInfo().kCompany, userId: user?.id })
}

/** Links the profile to the user. The account server doesn't know this state yet. */
export async function saveConfig(config: Profile): Promise<ConfigRecord> {
  const { light = { type: 'LightOff' } } = config
  return desktop().database.saveConfig({ ...config, user: await getCurrentUser(), light, hasUpload: false })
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
  const inUse = await desktop().database.getCurrentConfigs()
  const localId = inUse[nameOf(model, layer)]
  return (await getConfigs(model)).find((config) => config.localId === localId)
}

/**
 * A stored profile that no layer uses and that a layer read from the device holds. Default keys are no sign of one: there
 * it must also have the name that a new profile would get.
 */
export async function findSameConfig(
  model: DeviceTypeRecord,
  state: DeviceProfile,
  name: string,
): Promise<ConfigRecord | undefined> {
  const inUse = Object.values(await desktop().database.getCurrentConfigs())
  return (await getConfigs(model)).find(
    (config) =>
      !inUse.includes(config.localId ?? 0) &&
      (config.name === name || state.value.length > 0) &&
      checkConfigValueEqual(config, state),
  )
}
