import { useEffect, useState } from 'react'
import { desktop } from '../../../desktop.ts'
import { res } from '../../../res/index.ts'
import { AccountField, AccountForm, AccountLink } from './AccountForm.tsx'
import { show, showMessage } from './accountViews.ts'
import { request } from './request.ts'

const CODE_TIME = 60_000

interface CodeProps {
  email: string
  /** When a new code can be asked for. */
  until: number
}

/** A new password begins with a code that is sent to the user's mailbox. */
export function ForgetPassword() {
  const [email, setEmail] = useState('')
  const submit = async () => {
    if (!res.regexp.email.test(email)) {
      showMessage(res.text.请输入正确的邮箱())
      return
    }
    if (!(await request(() => desktop().account.reqFindPassVerifyCode(email)))) return
    showMessage(res.text.验证码已发送请注意查收(), 'success')
    show({ name: 'verify', email, until: Date.now() + CODE_TIME })
  }
  return (
    <AccountForm
      title={res.text.忘记密码()}
      action={res.text.发送()}
      submit={submit}
      back={() => show({ name: 'login' })}
    >
      <AccountField label={res.text.输入您的邮箱()} value={email} setValue={setEmail} />
      <p>{res.text.为了您的账户安全我们将发送一条验证码至您的邮箱()}</p>
    </AccountForm>
  )
}

/** Whole seconds left, counted down. */
function useSecondsLeft(until: number): number {
  const [now, setNow] = useState(Date.now())
  useEffect(() => {
    const timer = setInterval(() => setNow(Date.now()), 1000)
    return () => clearInterval(timer)
  }, [])
  return Math.max(0, Math.ceil((until - now) / 1000))
}

export function Verify({ email, until }: CodeProps) {
  const [code, setCode] = useState('')
  const left = useSecondsLeft(until)
  const submit = () => {
    if (code.length < 6) showMessage(res.text.验证码不得少于6位())
    else show({ name: 'newPassword', email, until, code })
  }
  return (
    <AccountForm title={res.text.验证()} action={res.text.确定()} submit={submit} back={() => show({ name: 'login' })}>
      <AccountField label={res.text.请输入邮箱验证码()} value={code} setValue={(typed) => setCode(typed.trim())} />
      {left > 0 ? (
        <p>{left} s</p>
      ) : (
        <AccountLink text={res.text.没有收到验证码()} press={() => show({ name: 'verifyFailed', email, until })} />
      )}
    </AccountForm>
  )
}

export function VerifyPassword({ email, until, code }: CodeProps & { code: string }) {
  const [password, setPassword] = useState('')
  const [repeated, setRepeated] = useState('')
  const submit = async () => {
    if (!password || !repeated) showMessage(res.text.密码不能为空())
    else if (password !== repeated) showMessage(res.text.两次输入的密码不相等())
    else if (await request(() => desktop().account.findPassword(email, code, password))) {
      showMessage(res.text.修改密码成功请进行登录(), 'success')
      show({ name: 'login' })
    }
  }
  const field = { secret: true, max: 25, tooLong: () => showMessage(res.text.密码长度应在625个字符之间()) }
  return (
    <AccountForm
      title={res.text.验证()}
      action={res.text.发送()}
      submit={submit}
      back={() => show({ name: 'verify', email, until })}
    >
      <AccountField {...field} label={res.text.密码()} value={password} setValue={setPassword} />
      <AccountField {...field} label={res.text.再次输入密码()} value={repeated} setValue={setRepeated} />
    </AccountForm>
  )
}

export const VerifyFailed = ({ email, until }: CodeProps) => {
  const back = () => show({ name: 'verify', email, until })
  return (
    <AccountForm title={res.text.没有收到验证码()} action={res.text.上一步()} submit={back} back={back}>
      <p>{res.text.未收到验证码提示()}</p>
      <p>{res.text.以上方法还未解决您的问题请在验证界面点击重新发送或重新注册()}</p>
    </AccountForm>
  )
}
