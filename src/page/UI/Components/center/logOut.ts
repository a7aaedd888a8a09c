import { webService } from '../../../sdk/webService.ts'
import { hasAllKeys } from '../../../store/deviceStore/profiles.ts'
import { storeRegistry } from '../../../store/registry.ts'

/** The device must not stay on a profile of the user who left: it takes the first that belongs to nobody. */
export async function logOut(): Promise<void> {
  const { configStore, deviceStore, macroStore } = storeRegistry
  if ((await configStore.doAsync(webService.userLogout))?.errCode !== 0) return
  macroStore.setCurrentRecMacroArr([])
  await configStore.getConfigListFromDB()
  const { configList } = configStore
  const device = deviceStore.currentDev?.deviceType
  if (!device || configList.some(({ localId }) => localId === deviceStore.currentConfig.localId)) return
  const [first] = configList
  if (first && hasAllKeys(device, first)) await deviceStore.setCurrentConfig(first)
  else await deviceStore.createNewConfigToCurrentAndSave(device.displayName, '')
}
