import { hasAllKeys } from '../../../store/deviceStore/profiles.ts'
import { storeRegistry } from '../../../store/registry.ts'
import { sleep } from '../../../unitys/timeFunc.ts'

/** The device must not stay on a profile of the user who left: it takes the first that belongs to nobody. */
export async function afterLogout(): Promise<void> {
  // The stores reload their lists without the user's rows.
  await sleep(500)
  const { configStore, deviceStore } = storeRegistry
  const device = deviceStore.currentDev?.deviceType
  if (!device) return
  const [first] = configStore.configList
  if (first && first.localId === deviceStore.currentConfig.localId) return
  if (first && hasAllKeys(device, first)) await deviceStore.setCurrentConfig(first)
  else await deviceStore.creatNewConfigToCurrentAndSave(device.displayName, '')
}
