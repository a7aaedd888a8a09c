import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { createClient } from '@libsql/client/sqlite3'
import { expect, test } from 'vitest'
import { ada } from '../support/account.ts'
import { accountDialog } from './account.ts'
import { eventually, userOfApplication } from './user.ts'

const KEYBOARD = 'qv200_k104_0534'
const [CAPS_LOCK, ESCAPE] = [0x39, 0x29]

const user = userOfApplication()
const { application, devices, page, button, tab, view, shows, idle, toast, enter, press } = user
const { register, logIn, says, send } = accountDialog(user)

const profileInUse = () => page().getByRole('contentinfo').getByRole('button').last()
const profiles = () => view('Configuration').getByRole('listitem')
const row = (text: string) => page().getByRole('row').filter({ hasText: text })
const macro = (name: string) => page().getByRole('main').getByRole('button', { name, exact: true })
const colourOf = (text: string) => says(text).evaluate((line) => getComputedStyle(line).color)

test('a user registers, forgets the password and gets a new one', async () => {
  await enter()
  await register()
  await send('Log in', { Email: ada.email, Password: 'forgotten' })
  const refusal = await colourOf('password is incorrect')

  await view('User')
    .getByRole('button', { name: /Password\?/ })
    .click()
  await send('Send', { 'Enter your email': ada.email })
  expect(await colourOf('The code has been sent')).not.toBe(refusal)
  const passwords = { Password: 'second secret', 'Enter the password again': 'second secret' }
  await send('Confirm', { 'Enter the code from the email': '000000' })
  await send('Send', passwords)
  await says('verification code error').waitFor()
  await button('Back').click()
  await send('Confirm', { 'Enter the code from the email': ` ${await devices().mail(ada.email)} ` })
  await send('Send', passwords)
  await says('changed successfully').waitFor()
  await logIn('second secret')
  await page().getByRole('banner').getByText(ada.name).waitFor()
})

test('the password is changed, given the old one', async () => {
  await tab('Personal').click()
  for (const [old, answer] of [
    ['forgotten', 'Password change failed'],
    ['second secret', 'Password changed successfully'],
  ] as const) {
    await page().getByLabel('Please enter the old password').fill(old)
    for (const field of await page().getByLabel('new password').all()) await field.fill(ada.password)
    await button('Change password').click()
    await toast(answer).waitFor()
  }
})

test('a shared profile is downloaded and applied, and is shared again under the name of the user', async () => {
  await tab('Share').click()
  await row('Caps Lock is Esc').getByRole('button', { name: 'Download' }).click()
  await row('Caps Lock is Esc').getByRole('cell', { name: '12', exact: true }).waitFor()
  await profileInUse().click()
  await button('Writing').click()
  const codes = async () => (await devices().memory(KEYBOARD, 'matrix/0'))?.filter((_, at) => at % 4 === 2)
  await eventually(async () => (await codes())?.filter((code) => code === ESCAPE)).toHaveLength(2)
  expect(await codes()).not.toContain(CAPS_LOCK)

  await profileInUse().click()
  await button('Share Writing').click()
  await view('Share').getByRole('textbox').fill('As I use it')
  await button('Confirm').click()
  await row('As I use it').getByText(ada.name).waitFor()

  await profileInUse().click()
  await button('Share K104 0534').click()
  await view('Share').getByRole('textbox').fill('Not in use')
  await button('Confirm').click()
  await row('Not in use').waitFor()
  expect(await row('Writing').allInnerTexts()).not.toContainEqual(expect.stringContaining('Not in use'))
  expect(await row('As I use it').innerText()).toContain('Writing')
})

test('a shared macro is downloaded; shared twice, it is published once', async () => {
  await macro('Macro').click()
  await row('Hello').getByRole('button', { name: 'Download' }).click()
  await row('Hello').getByRole('cell', { name: '86', exact: true }).waitFor()
  await tab('Macro').click()
  await macro('Hello').click()
  for (const answer of ['Share Success', 'Sharing has been updated']) {
    await macro('Hello').hover()
    await button('Share Hello').click()
    await view('Share').getByRole('textbox').fill(answer)
    await button('Confirm').click()
    await toast(answer).waitFor()
  }
  await button('Hot').click()
  await eventually(() => row(ada.name).allInnerTexts()).toEqual([expect.stringContaining('has been updated')])
})

test('a server that is away or answers nonsense leaves the list as it is', async () => {
  await devices().webFault('/account', 'proxy')
  await button('New').click()
  await toast('Network connection failed').waitFor()
  await devices().webFault('/account', 'answer', { body: { errCode: 0, data: { macros: 'none' } } })
  await button('New').click()
  await toast('cannot be used').waitFor()
  expect(await row('Hello').count()).toBe(2)
})

test('a list with more items than a page holds is turned by its pager', async () => {
  await devices().webFault('/account', 'answer', {
    times: 2,
    body: { errCode: 0, data: { macros: [], macrosCount: 25 } },
  })
  await button('New').click()
  await button('3').click()
  await page().locator('.pager [aria-current]', { hasText: '3' }).waitFor()
  expect(await button('>').isDisabled()).toBe(true)
  await button('1').click()
  await row(ada.name).waitFor()
})

test('when the server has ended the login, the user’s profile is back after the next', async () => {
  await profileInUse().click()
  await button('+ Add').click()
  await eventually(() => profileInUse().innerText()).toContain('Configuration_')
  await idle()
  const before = await profiles().allInnerTexts()
  await press('Escape')

  await devices().webFault('/account', 'answer', { times: 2, body: { errCode: 3, errMsg: '服务器session错误' } })
  await tab('Personal').click()
  await button('Upload current settings').click()
  await eventually(() => profileInUse().innerText()).toContain('K104 0534')
  await idle()
  await button('Login/Registration').click()
  await logIn()
  await eventually(() => profileInUse().innerText()).toContain('Configuration_')
  await idle()
  await profileInUse().click()
  expect(await profiles().allInnerTexts()).toEqual(before)
  await press('Escape')
})

test('damaged rows are told of and deleted, and the backup brings them back', async () => {
  await tab('Personal').click()
  await devices().webAsked()
  await button('Upload current settings').click()
  await eventually(devices().webAsked).toContain('/account/upload_configs')
  await idle()

  const database = createClient({ url: pathToFileURL(join(application().folder, 'data/db')).href, timeout: 5000 })
  await database.batch([`update Config set value = '[{"ty' where name = 'Writing'`, `update Macro set value = '{}'`])
  database.close()
  await page().reload()
  await view('PopFunBox').getByText('"Writing", "Hello"').waitFor()
  await button('Confirm').click()
  await enter()
  await profileInUse().click()
  await eventually(() => profiles().allInnerTexts()).toContain('K104 0534')
  expect(await profiles().allInnerTexts()).not.toContain('Writing')

  await tab('Personal').click()
  await button('Download cloud settings').click()
  await toast('Saved').waitFor()
  await tab('Macro').click()
  await macro('Hello').waitFor()
  await profileInUse().click()
  await eventually(() => profiles().allInnerTexts()).toContain('Writing')
  await press('Escape')
})

test('after a logout nothing of the user is shown, until the next login', async () => {
  await tab('Personal').click()
  await button('Log out').click()
  await tab('Macro').click()
  await shows('MacroFile')
  await macro('Hello').waitFor({ state: 'detached' })
  await button('Login/Registration').click()
  await logIn()
  await macro('Hello').waitFor()
  expect(application().pageErrors).toEqual([])
})
