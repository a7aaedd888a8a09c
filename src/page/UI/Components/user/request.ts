import type { ServiceResult } from '../../../../contract/cloud.ts'
import { storeRegistry } from '../../../store/registry.ts'
import { failureText } from '../../../store/serviceAnswer.ts'
import { showMessage } from './accountViews.ts'

const BUSY = 'login'

/** Asks the account server under the page's busy state. True when it agreed; else the user was told why not. */
export async function request(ask: () => Promise<ServiceResult>): Promise<boolean> {
  const { toastStore } = storeRegistry
  toastStore.setState('busy', BUSY)
  try {
    const result = await ask()
    if (result.errCode !== 0) showMessage(failureText(result))
    return result.errCode === 0
  } finally {
    toastStore.setState('idle', BUSY)
  }
}
