import { openViews } from '../../../store/openViews.ts'
import { storeRegistry } from '../../../store/registry.ts'

/** Opens the account dialog, unless the recorder would take what the user types there. */
export function openLogin(): void {
  if (!storeRegistry.macroStore.checkIsRec('setErr')) openViews.userOpen = true
}
