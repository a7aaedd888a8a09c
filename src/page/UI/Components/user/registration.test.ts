import { expect, test } from 'vitest'
import { passwordFault, registrationFault } from './registration.ts'

const form = {
  email: 'some.one@example.org',
  userName: 'someone',
  password: 'secret1',
  password2: 'secret1',
  gender: 'male',
  isAgree: true,
} as const

test.each([
  [{}, undefined],
  [{ isAgree: false, email: '' }, '请您同意用户协议后再进行注册'],
  [{ password2: '' }, '请将所有的内容填满噢'],
  [{ password2: 'secret2', email: 'x' }, '您两次输入的密码不一致'],
  [{ email: 'x@y' }, '请输入正确的邮箱'],
  [{ password: 'short', password2: 'short' }, '密码长度应在625个字符之间'],
  [{ userName: 'abc' }, '用户名至少需要4个字符'],
])('registering with %o: %s', (part, fault) => {
  expect(registrationFault({ ...form, ...part })).toBe(fault)
})

test.each([
  ['old', '', '', '请将所有的内容填满噢'],
  ['secret1', 'short', 'short', '密码长度应在625个字符之间'],
  ['secret1', 'secret1', 'secret2', '您两次输入的密码不一致'],
  ['secret1', 'secret1', 'secret1', '新旧密码一致无法进行修改'],
  ['secret1', 'secret2', 'secret2', undefined],
])('changing the password %s to %s, %s: %s', (old, fresh, repeated, fault) => {
  expect(passwordFault(old, fresh, repeated)).toBe(fault)
})
