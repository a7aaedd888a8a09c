import type { ConfigRecord } from '../../../contract/profile.ts'
import { desktop, startInfo } from '../../desktop.ts'
import { getCurrentUser } from '../webService.ts'
import { getCurrentDev } from './deviceRegistry.ts'
import type { DeviceProfile, Profile } from './profile.ts'
import { checkConfigValueEqual } from './sameConfig.ts'

/** The model in use and its user, by whom the profile in use is kept. */
async function owner() {
  const deviceType = getCurrentDev()?.deviceType
  const user = await getCurrentUser()
  return { deviceType, user }
}

/** The profiles of the selected device's kind, of nobody and of the user. */
export async function getConfigs(): Promise<ConfigRecord[]> {
  const { deviceType, user } = await owner()
  if (!deviceType) return []
  return desktop().database.getConfigs({ type: deviceType.type, company: startInfo().kCompany, userId: user?.id })
}

/** Links the profile to the selected model and to the user. The account server doesn't know this state yet. */
export async function saveConfig(config: Profile): Promise<ConfigRecord> {
  const light = config.light ?? { type: 'LightOff' }
  return desktop().database.saveConfig({ ...config, ...(await owner()), light, hasUpload: false })
}

export async function deleteConfig(config: Profile): Promise<void> {
  if (config.localId !== undefined) await desktop().database.deleteConfig(config.localId)
}

export async function setCurrentConfig(config: Profile): Promise<void> {
  const { deviceType, user } = await owner()
  if (!deviceType || config.localId === undefined) return
  const { vid, pid } = deviceType
  await desktop().database.setCurrentConfig({ vid, pid, userId: user?.id }, config.localId)
}

/** The profile in use for the selected model; where none is, the first stored one comes into use. */
export async function loadCurrentConfig(): Promise<ConfigRecord | undefined> {
  const { deviceType, user } = await owner()
  if (!deviceType) return undefined
  const { vid, pid } = deviceType
  const inUse = await desktop().database.getCurrentConfig({ vid, pid, userId: user?.id })
  if (inUse) return inUse
  const [first] = await getConfigs()
  if (first) await setCurrentConfig(first)
  return first
}

export const findSameConfig = async (config: DeviceProfile): Promise<ConfigRecord | undefined> =>
  (await getConfigs()).find((stored) => checkConfigValueEqual(stored, config))
