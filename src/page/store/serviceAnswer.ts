import type { ServiceResult } from '../../contract/cloud.ts'
import { res } from '../res/index.ts'
import { webService } from '../sdk/webService.ts'
import { showError } from './baseStore.ts'
import { storeRegistry } from './registry.ts'

const NO_ANSWER = '网络连接失败'
/** The login is missing, or no longer valid on the server. */
const NO_LOGIN = ['session错误', '服务器session错误', 'remote auth err', 'session err']

const isRefusal = (result: unknown): result is ServiceResult =>
  typeof result === 'object' && result !== null && 'errCode' in result && result.errCode !== 0

/** Tells the user why a service did not do what was asked; for every result of `doAsync`. */
export function showRefusal(result: unknown): void {
  if (!isRefusal(result)) return
  const { toastStore, userStore } = storeRegistry
  const { errMsg = NO_ANSWER } = result
  if (NO_LOGIN.includes(errMsg)) {
    toastStore.setInfo(res.text.请登录后尝试())
    if (userStore.user) webService.userLogout().catch(showError)
  } else toastStore.setErr(errMsg === NO_ANSWER ? res.text.网络连接失败() : errMsg)
}

/** True for a logged-in user; asks anybody else to log in. */
export function checkUser(request = res.text.请登录后尝试()): boolean {
  const { toastStore, userStore } = storeRegistry
  if (!userStore.user) toastStore.setInfo(request)
  return userStore.user !== undefined
}
