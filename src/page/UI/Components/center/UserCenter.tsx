import { observer } from 'mobx-react-lite'
import { type ReactNode, useState } from 'react'
import { desktop } from '../../../desktop.ts'
import { res } from '../../../res/index.ts'
import { showRefusal } from '../../../store/serviceAnswer.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { toToast } from '../../utils/Toast.ts'
import { Card } from '../support/Card.tsx'
import { AccountField } from '../user/AccountForm.tsx'
import { openLogin } from '../user/openLogin.ts'
import { passwordFault } from '../user/registration.ts'
import { logOut } from './logOut.ts'
import './userCenter.css'

/** Without `press` it sends the form that it stands in. */
const Action = ({ text, press }: { text: string; press?: () => void }): ReactNode => (
  <wq.Button relative w={230} h={34} mode="BorderBackground" text={text} submits={!press} clickHandle={press} />
)

/** What a logged-in user keeps on the server, and the account itself. */
export const UserCenter = observer(() => {
  const { configStore, deviceStore, userStore } = useStore()
  if (!userStore.user) {
    return (
      <section data-view="UserCenter" className="logged-out">
        <wq.Text relative h="auto" type="启动页主标题" text={res.text.请您登录后再进入个人中心()} />
        <wq.Button relative w={190} h={38} mode="Sparker" text={res.text.登录()} clickHandle={openLogin} />
      </section>
    )
  }
  return (
    <div className="support scroll-y" data-view="UserCenter">
      <Card title={res.text.云同步()}>
        <p>{res.text.上传该设置将保存到我的云共享()}</p>
        <Action text={res.text.上传当前设置()} press={configStore.uploadConfigs} />
      </Card>
      <Card title={res.text.云同步()}>
        <p>{res.text.下载云端设置将覆盖当前设置()}</p>
        <Action text={res.text.下载云端设置()} press={configStore.downloadConfigs} />
      </Card>
      <Card title={res.text.修改密码()}>
        <PasswordChange />
      </Card>
      <Card title={res.text.我的设备()}>
        <p>{deviceStore.currentDev?.deviceType.displayName}</p>
        <Action text={res.text.退出登录()} press={logOut} />
      </Card>
    </div>
  )
})

const empty = { old: '', fresh: '', repeated: '' }

function PasswordChange() {
  const [form, setForm] = useState(empty)
  const tell = (text: string, type = 'error') => toToast(type, text)
  const submit = async () => {
    const { old, fresh, repeated } = form
    setForm(empty)
    const fault = passwordFault(old, fresh, repeated)
    if (fault) {
      tell(res.text[fault]())
      return
    }
    const result = await desktop().account.userChangePassword(old, fresh)
    if (result.errCode === 0) tell(res.text.密码修改成功(), 'info')
    else if (result.errCode === 'noLogin') showRefusal(result)
    else tell(res.text.密码修改失败())
  }
  const field = (name: keyof typeof empty, label: string) => (
    <AccountField
      label={label}
      value={form[name]}
      setValue={(value) => setForm({ ...form, [name]: value })}
      secret
      max={25}
      tooLong={() => tell(res.text.密码长度应在625个字符之间())}
    />
  )
  return (
    <form
      className="password-change"
      onSubmit={(event) => {
        event.preventDefault()
        void submit()
      }}
    >
      {field('old', res.text.请输入旧密码())}
      {field('fresh', res.text.请输入新密码())}
      {field('repeated', res.text.再次输入新密码())}
      <Action text={res.text.修改密码()} />
    </form>
  )
}
