import { useState } from 'react'
import { res } from '../../../res/index.ts'
import { webService } from '../../../sdk/webService.ts'
import { openViews } from '../../../store/openViews.ts'
import { storeRegistry } from '../../../store/registry.ts'
import { AccountField, AccountForm, AccountLink } from './AccountForm.tsx'
import { show, showMessage } from './accountViews.ts'
import { request } from './request.ts'

export function Login() {
  const [email, setEmail] = useState('')
  const [password, setPassword] = useState('')
  const submit = async () => {
    if (!email || !password) showMessage(res.text.请将所有的内容填满噢())
    else if (!res.regexp.email.test(email)) showMessage(res.text.请输入正确的邮箱())
    else if (await request(() => webService.userLogin(email, password))) {
      openViews.userOpen = false
      await storeRegistry.deviceStore.returnToUsersProfile()
    }
  }
  const toRegistration = (
    <p>
      {res.text.尚未注册账号()} <AccountLink text={res.text.注册()} press={() => show({ name: 'register' })} />
    </p>
  )
  return (
    <AccountForm title={res.text.登录()} action={res.text.登录()} submit={submit} foot={toRegistration}>
      <AccountField label={res.text.邮箱()} value={email} setValue={setEmail} />
      <AccountField label={res.text.密码()} value={password} setValue={setPassword} secret />
      <AccountLink text={`${res.text.忘记密码()}?`} press={() => show({ name: 'forgetPassword' })} />
    </AccountForm>
  )
}
