import { res } from '../../../res/index.ts'
import { storeRegistry } from '../../../store/registry.ts'

/** Whether a setting that lives in a file of the machine was written; the user is told when it was not. */
export async function isSaved(saving: Promise<void>): Promise<boolean> {
  try {
    await saving
    return true
  } catch {
    storeRegistry.toastStore.setErr(res.text.无法保存设置请检查写入权限())
    return false
  }
}
