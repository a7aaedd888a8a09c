import { res } from '../../../res/index.ts'
import { openViews } from '../../../store/openViews.ts'
import { storeRegistry } from '../../../store/registry.ts'

/** Opens the account dialog, unless the recorder would take what the user types there. */
export function openLogin(): void {
  const { macroStore, toastStore } = storeRegistry
  if (macroStore.recordingState === 'recording') toastStore.setErr(res.text.请先停止录制())
  else openViews.userOpen = true
}
