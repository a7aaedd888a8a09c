import type { ServiceResult } from '../../../../contract/cloud.ts'
import { res } from '../../../res/index.ts'
import type { MessageKey } from '../../../res/string/texts/zh-CN.ts'
import { storeRegistry } from '../../../store/registry.ts'
import { showMessage } from './accountViews.ts'

const BUSY = 'login'

/** The refusals that the account server words itself. */
const refusals = new Map<string, MessageKey>([
  ['the mailbox has been registered', '邮箱已被注册'],
  ['the user name has been registered', '用户名已被注册'],
  ['the user name or password is incorrect', '用户名或密码错误'],
  ['verification code error', '验证码错误'],
  ['account does not exist', '帐户不存在'],
  ['原密码错误', '原密码错误'],
  ['验证失败', '验证失败'],
  ['服务器session错误', '服务器session错误'],
  ['参数错误', '参数错误'],
  ['密码应大于6位小于25位', '密码应大于6位小于25位'],
  ['网络连接失败', '网络连接失败'],
])

export function refusalText(message: string): string {
  if (message.includes("dosn't exist")) return res.text.该邮箱不存在()
  const known = refusals.get(message)
  return known ? res.text[known]() : message
}

/** Asks the account server under the page's busy state. True when it agreed; else the user was told why not. */
export async function request(ask: () => Promise<ServiceResult>): Promise<boolean> {
  const { toastStore } = storeRegistry
  toastStore.setState('bussy', BUSY)
  try {
    const { errCode, errMsg = '' } = await ask()
    if (errCode !== 0) showMessage(refusalText(errMsg))
    return errCode === 0
  } finally {
    toastStore.setState('idle', BUSY)
  }
}
