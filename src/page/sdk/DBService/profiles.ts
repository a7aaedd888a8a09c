import type { ConfigRecord } from '../../../contract/profile.ts'
import { desktop, startInfo } from '../../desktop.ts'
import { getCurrentUser } from '../webService.ts'
import { getCurrentDev } from './deviceRegistry.ts'
import type { DeviceProfile, Profile } from './profile.ts'
import { checkConfigValueEqual } from './sameConfig.ts'

/** The name of the key layer in use. A keyboard has the same layers on all its connections. */
function layerInUse(isFn: boolean): string {
  const device = getCurrentDev()
  return `${device?.deviceType.name} ${isFn ? `Fn ${device?.fnIndex}` : (device?.currentProfile ?? 0)}`
}

/** The profiles of the selected device's kind, of nobody and of the user. */
export async function getConfigs(): Promise<ConfigRecord[]> {
  const type = getCurrentDev()?.deviceType.type
  const user = await getCurrentUser()
  return type ? desktop().database.getConfigs({ type, company: startInfo().kCompany, userId: user?.id }) : []
}

/** Links the profile to the user, and a new one to the selected model. The account server doesn't know this state yet. */
export async function saveConfig(config: Profile): Promise<ConfigRecord> {
  const { light = { type: 'LightOff' }, deviceType = getCurrentDev()?.deviceType } = config
  return desktop().database.saveConfig({ ...config, user: await getCurrentUser(), deviceType, light, hasUpload: false })
}

export async function deleteConfig(config: Profile): Promise<void> {
  if (config.localId !== undefined) await desktop().database.deleteConfig(config.localId)
}

/** Remembers the profile as the one in use on the selected device's layer. */
export async function setCurrentConfig({ localId }: Profile, isFn: boolean): Promise<void> {
  if (localId !== undefined) await desktop().database.setCurrentConfig(layerInUse(isFn), localId)
}

/** The profile last used on the selected device's layer. */
export async function loadCurrentConfig(isFn: boolean): Promise<ConfigRecord | undefined> {
  const inUse = await desktop().database.getCurrentConfigs()
  const localId = inUse[layerInUse(isFn)]
  return (await getConfigs()).find((config) => config.localId === localId)
}

/**
 * A stored profile that no layer uses and that a layer read from the device holds. Default keys are no sign of one: there
 * it must also have the name that a new profile would get.
 */
export async function findSameConfig(state: DeviceProfile, name: string): Promise<ConfigRecord | undefined> {
  const inUse = Object.values(await desktop().database.getCurrentConfigs())
  return (await getConfigs()).find(
    (config) =>
      !inUse.includes(config.localId ?? 0) &&
      (config.name === name || !!state.value?.length) &&
      checkConfigValueEqual(config, state),
  )
}
