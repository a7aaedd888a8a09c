import { webService } from '../../../sdk/webService.ts'
import { storeRegistry } from '../../../store/registry.ts'

/** Nothing of the user who left stays in the macro editor, or in use on the layer shown. */
export async function logOut(): Promise<void> {
  const { configStore, deviceStore, macroStore } = storeRegistry
  if ((await configStore.doAsync(webService.userLogout))?.errCode !== 0) return
  macroStore.clearEditor()
  await deviceStore.leaveUsersProfile()
}
