import { ada } from '../support/account.ts'
import type { userOfApplication } from './user.ts'

/** The account dialog, as a user fills it in. */
export function accountDialog({ button, view }: ReturnType<typeof userOfApplication>) {
  const dialog = () => view('User')
  const says = (text: string) => dialog().getByRole('status').filter({ hasText: text })
  async function send(action: string, fields: Record<string, string>) {
    for (const [label, text] of Object.entries(fields)) await dialog().getByLabel(label, { exact: true }).fill(text)
    await dialog().getByRole('button', { name: action, exact: true }).click()
  }
  return {
    says,
    send,
    async register() {
      await button('Login/Registration').click()
      await button('Register').click()
      await button('I agree to the user agreement').click()
      await button('Agree').click()
      await send('Register', {
        Email: ada.email,
        Username: ada.name,
        'Password (6-25 character length)': ada.password,
        'Enter the password again': ada.password,
      })
      await says('Registered successfully').waitFor()
    },
    async logIn(password = ada.password) {
      await send('Log in', { Email: ada.email, Password: password })
      await dialog().waitFor({ state: 'detached' })
    },
  }
}
