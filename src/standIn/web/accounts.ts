import { createHash, randomBytes, randomInt, scryptSync } from 'node:crypto'
import { simulatedPaths } from '../../contract/simulation.ts'
import type { Asked, Keep, Reply, Routes } from './route.ts'

export interface AccountControl {
  /** The verification code that was last mailed to an address, while it is valid. */
  mail(email: string): Promise<string | undefined>
}

export interface User {
  id: number
  name: string
  gender: string
  email: string
  company: string
  deviceTypes: object[]
}

interface Account {
  user: User
  salt: string
  hash: string
}

/** Rows keep the ids of their owners and of their copies on a server: these are none that a real one gives later. */
export const FIRST_ID = 2_000_000_000

/** The user whom a session cookie names. */
export type UserOf = (cookie: string | undefined) => User | undefined

export const agreed = (data?: object): Reply => ({ body: { errCode: 0, data } })
const refused = (message: string): Reply => ({ body: { errCode: 1, errMsg: { message } } })

/** A route for logged-in users only. */
export const asUser =
  <Body>(userOf: UserOf, route: (user: User, body: Body, asked: Asked) => Reply) =>
  (asked: Asked): Reply => {
    const user = userOf(asked.headers.cookie)
    return user ? route(user, asked.json(), asked) : refused('服务器session错误')
  }

const hashOf = (password: string, salt: string) => scryptSync(password, salt, 32).toString('hex')
const fingerprint = (cookie = '') => createHash('sha256').update(cookie).digest('hex')

function secretOf(password: string) {
  const salt = randomBytes(16).toString('hex')
  return { salt, hash: hashOf(password, salt) }
}

const passwordFault = ({ length }: string) => (length < 6 || length > 25 ? refused('密码应大于6位小于25位') : undefined)

/** The account server's users and their logins. */
export function accountService(keep: Keep) {
  const { accounts, sessions } = keep('accounts', () => ({
    accounts: [] as Account[],
    /** Users' ids by the fingerprints of their cookies. */
    sessions: {} as Record<string, number>,
  }))
  const codes = new Map<string, string>()
  const accountOf = (email: string) => accounts.find(({ user }) => user.email === email)
  const withPassword = (email: string, password: string) => {
    const account = accountOf(email)
    return account && account.hash === hashOf(password, account.salt) ? account : undefined
  }
  const userOf: UserOf = (cookie) => accounts.find(({ user }) => user.id === sessions[fingerprint(cookie)])?.user
  const setPassword = (account: Account, password: string) => {
    const fault = passwordFault(password)
    if (!fault) Object.assign(account, secretOf(password))
    return fault ?? agreed()
  }

  const post = `POST ${simulatedPaths.account}`
  const routes: Routes = {
    [`${post}/register`]({ json }) {
      const { userName: name, gender, email, password, company } = json<User & { userName: string; password: string }>()
      if (accountOf(email)) return refused('the mailbox has been registered')
      if (accounts.some(({ user }) => user.name === name)) return refused('the user name has been registered')
      const fault = passwordFault(password)
      const user = { id: FIRST_ID + accounts.length, name, gender, email, company, deviceTypes: [] }
      if (!fault) accounts.push({ user, ...secretOf(password) })
      return fault ?? agreed()
    },
    [`${post}/login`]({ json }) {
      const { email, password } = json<{ email: string; password: string }>()
      const user = withPassword(email, password)?.user
      if (!user) return refused('the user name or password is incorrect')
      const cookie = `session=${randomBytes(24).toString('hex')}`
      sessions[fingerprint(cookie)] = user.id
      return { ...agreed({ user }), headers: { 'Set-Cookie': `${cookie}; Path=/; HttpOnly` } }
    },
    [`${post}/logout`]: asUser(userOf, (_user, _body, { headers }) => {
      delete sessions[fingerprint(headers.cookie)]
      return agreed()
    }),
    [`${post}/change_password`]: asUser(userOf, ({ email }, body: { oldPassword: string; newPassword: string }) => {
      const account = withPassword(email, body.oldPassword)
      return account ? setPassword(account, body.newPassword) : refused('原密码错误')
    }),
    [`${post}/req_find_password_verify_code`]({ json }) {
      const { email } = json<{ email: string }>()
      if (!accountOf(email)) return refused('account does not exist')
      codes.set(email, String(randomInt(100_000, 1_000_000)))
      return agreed()
    },
    [`${post}/find_password`]({ json }) {
      const { email, verifyCode, password } = json<{ email: string; verifyCode: string; password: string }>()
      const account = accountOf(email)
      if (!account || !verifyCode || codes.get(email) !== verifyCode) return refused('verification code error')
      if (!passwordFault(password)) codes.delete(email)
      return setPassword(account, password)
    },
    [`${post}/upload_user_devices`]: asUser(userOf, (user, { devices }: { devices: Record<string, unknown>[] }) => {
      user.deviceTypes = devices.map(({ id, vid, pid }) => ({ id, vid, pid }))
      return agreed()
    }),
  }
  const control: AccountControl = { mail: async (email) => codes.get(email) }
  return { routes, control, userOf }
}
