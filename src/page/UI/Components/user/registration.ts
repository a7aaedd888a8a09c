import { res } from '../../../res/index.ts'

export interface Registration {
  email: string
  userName: string
  password: string
  password2: string
  gender: 'male' | 'female'
  /** To the terms of use. */
  isAgree: boolean
}

const isPasswordLong = ({ length }: string): boolean => length >= 6 && length <= 25

/** The first thing that is wrong with a filled-in form. */
export function registrationFault({ email, userName, password, password2, isAgree }: Registration) {
  if (!isAgree) return '请您同意用户协议后再进行注册'
  if (!email || !userName || !password || !password2) return '请将所有的内容填满噢'
  if (password !== password2) return '您两次输入的密码不一致'
  if (!res.regexp.register_email.test(email)) return '请输入正确的邮箱'
  if (!isPasswordLong(password)) return '密码长度应在625个字符之间'
  return res.regexp.usernameReg(userName) ? undefined : '用户名至少需要4个字符'
}

/** The same for a change of the password. */
export function passwordFault(old: string, fresh: string, repeated: string) {
  if (!old || !fresh || !repeated) return '请将所有的内容填满噢'
  if (!isPasswordLong(fresh)) return '密码长度应在625个字符之间'
  if (fresh !== repeated) return '您两次输入的密码不一致'
  return fresh === old ? '新旧密码一致无法进行修改' : undefined
}
