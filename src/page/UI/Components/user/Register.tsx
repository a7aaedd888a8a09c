import { useState } from 'react'
import { desktop } from '../../../desktop.ts'
import { res } from '../../../res/index.ts'
import { wq } from '../../../wq/index.ts'
import { AccountField, AccountForm, AccountLink } from './AccountForm.tsx'
import { show, showMessage } from './accountViews.ts'
import { type Registration, registrationFault } from './registration.ts'
import { request } from './request.ts'
import { UserAgree } from './UserAgree.tsx'

const empty: Registration = { email: '', userName: '', password: '', password2: '', gender: 'male', isAgree: false }

const toLogin = () => show({ name: 'login' })

export function Register() {
  const [form, setForm] = useState(empty)
  const [readsTerms, setReadsTerms] = useState(false)
  const change = (part: Partial<Registration>) => setForm({ ...form, ...part })

  const submit = async () => {
    const fault = registrationFault(form)
    if (fault) {
      showMessage(res.text[fault]())
      return
    }
    const { userName, gender, email, password } = form
    if (!(await request(() => desktop().account.userRegister(userName, gender, email, password)))) return
    showMessage(res.text.注册成功(), 'success')
    toLogin()
  }

  if (readsTerms) {
    return (
      <UserAgree
        back={() => setReadsTerms(false)}
        agree={() => {
          change({ isAgree: true })
          setReadsTerms(false)
        }}
      />
    )
  }
  const passwordTooLong = () => showMessage(res.text.密码长度应在625个字符之间())
  return (
    <AccountForm title={res.text.注册()} action={res.text.注册()} submit={submit} back={toLogin}>
      <AccountField
        label={res.text.邮箱()}
        value={form.email}
        setValue={(email) => change({ email })}
        max={50}
        tooLong={() => showMessage(res.text.邮箱过长())}
      />
      <AccountField
        label={res.text.用户名()}
        value={form.userName}
        setValue={(userName) => change({ userName })}
        max={20}
        tooLong={() => showMessage(res.text.用户名过长在20个字符以内())}
      />
      <AccountField
        label={res.text.密码长度()}
        value={form.password}
        setValue={(password) => change({ password })}
        secret
        max={25}
        tooLong={passwordTooLong}
      />
      <AccountField
        label={res.text.再次输入密码()}
        value={form.password2}
        setValue={(password2) => change({ password2 })}
        secret
        max={25}
        tooLong={passwordTooLong}
      />
      <div className="account-row">
        {res.text.性别()}
        {(['male', 'female'] as const).map((gender) => (
          <wq.RadioButton
            key={gender}
            relative
            w="auto"
            h={16}
            text={gender === 'male' ? res.text.男() : res.text.女()}
            name="gender"
            isChecked={form.gender === gender}
            clickHandle={() => change({ gender })}
          />
        ))}
      </div>
      <div className="account-row">
        <input
          type="checkbox"
          aria-label={res.text.同意用户协议()}
          checked={form.isAgree}
          onChange={() => change({ isAgree: !form.isAgree })}
        />
        <AccountLink text={res.text.同意用户协议()} press={() => setReadsTerms(true)} />
      </div>
    </AccountForm>
  )
}
