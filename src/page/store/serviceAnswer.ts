import type { ServiceError, ServiceFailure } from '../../contract/cloud.ts'
import { res } from '../res/index.ts'
import type { MessageKey } from '../res/string/texts/zh-CN.ts'
import { webService } from '../sdk/webService.ts'
import { showError } from './baseStore.ts'
import { storeRegistry } from './registry.ts'

const texts: Record<ServiceError, MessageKey> = {
  noAnswer: '网络连接失败',
  badAnswer: '服务器返回的数据无法使用',
  refused: '无法完成请求',
  notFound: '无法完成请求',
  tooManyRequests: '请求过于频繁请稍候重试',
  noLogin: '请登录后尝试',
  mailboxTaken: '邮箱已被注册',
  nameTaken: '用户名已被注册',
  wrongLogin: '用户名或密码错误',
  wrongCode: '验证码错误',
  noAccount: '帐户不存在',
  noMailbox: '该邮箱不存在',
  wrongOldPassword: '原密码错误',
  notVerified: '验证失败',
  wrongParameters: '参数错误',
  passwordLength: '密码长度应在625个字符之间',
  otherModel: '该方案不匹配当前设备',
  knownPicture: '图片已存在',
  badPicture: '图片无效',
  damagedUpgrade: '升级文件已损坏',
  unsignedUpgrade: '升级文件没有厂商签名',
  notInstalled: '无法安装升级',
}

export const failureText = ({ errCode, errMsg }: ServiceFailure): string => errMsg ?? res.text[texts[errCode]]()

const isFailure = (result: unknown): result is ServiceFailure =>
  typeof result === 'object' && result !== null && 'errCode' in result && result.errCode !== 0

/** Tells the user why a service did not do what was asked; for every result of `doAsync`. */
export function showRefusal(result: unknown): void {
  if (!isFailure(result)) return
  const { toastStore, userStore } = storeRegistry
  const isHint = result.errCode === 'noLogin' || result.errCode === 'knownPicture'
  toastStore[isHint ? 'setInfo' : 'setErr'](failureText(result))
  if (result.errCode === 'noLogin' && userStore.user) letGoOfLogin(userStore.user.id).catch(showError)
}

async function letGoOfLogin(userId: number): Promise<void> {
  await webService.userLogout()
  // Another device may have been selected meanwhile.
  await storeRegistry.deviceStore.replaceUsersProfile(userId)
}

/** True for a logged-in user; asks anybody else to log in. */
export function checkUser(request = res.text.请登录后尝试()): boolean {
  const { toastStore, userStore } = storeRegistry
  if (!userStore.user) toastStore.setInfo(request)
  return userStore.user !== undefined
}
