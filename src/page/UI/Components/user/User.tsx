import { observer } from 'mobx-react-lite'
import { startInfo } from '../../../desktop.ts'
import { res } from '../../../res/index.ts'
import { openViews } from '../../../store/openViews.ts'
import { wq } from '../../../wq/index.ts'
import { CloseCross } from '../../utils/CloseCross.tsx'
import { Modal } from '../../utils/Modal.tsx'
import { account, show, showMessage } from './accountViews.ts'
import { Login } from './Login.tsx'
import { ForgetPassword, Verify, VerifyFailed, VerifyPassword } from './Recovery.tsx'
import { Register } from './Register.tsx'
import './user.css'

const close = () => {
  openViews.userOpen = false
  show({ name: 'login' })
  showMessage('')
}

/** The account dialog: logging in, registering, and a new password. */
export const User = observer(() => {
  const { view, message, tone } = account
  const content = () => {
    switch (view.name) {
      case 'login':
        return <Login />
      case 'register':
        return <Register />
      case 'forgetPassword':
        return <ForgetPassword />
      case 'verify':
        return <Verify {...view} />
      case 'verifyFailed':
        return <VerifyFailed {...view} />
      case 'newPassword':
        return <VerifyPassword {...view} />
    }
  }
  return (
    <Modal view="User" label={res.text.登录注册()} onEscape={close}>
      <wq.View form="背景页" />
      <div className="account-box">
        <img src={startInfo().pictures.login_logo} alt="" height={29} />
        <CloseCross x={330} y={12} close={close} />
        {content()}
        <output className={tone}>{message}</output>
      </div>
    </Modal>
  )
})
