import { expect, test } from 'vitest'
import { eventually, userOfApplication } from './user.ts'

const PLAIN = 'qv200_k104_0534'
/** With a screen and magnetic switches, which have firmware of their own. */
const SEVERAL = 'qv500_k68_2057'
const WIRELESS = 'zu3016v_k61_1199'
const FILES = '/upgrade/files'

const { application, devices, page, button, tab, view, shows, idle, toast, enter, select, press, commands } =
  userOfApplication()

const asked = async () => (await devices().webAsked()).filter((path) => path.startsWith('/upgrade'))
const dots = () => view('Support').locator('.red-dot').count()
const showsVersion = (version: string) => view('Support').getByText(version, { exact: true }).waitFor()

test('firmware is offered only on a cable, and with no keyboard behind a receiver', async () => {
  await devices().plug(WIRELESS, { by: 'receiver' })
  await enter()
  await select('K84 0538')
  await tab('Support').click()
  await button('Upgrade Firmware').click()
  await toast('only supported in wired mode').waitFor()
  await page().getByRole('button', { name: 'K61 1199' }).waitFor()
  await select('K68 2057')
  await tab('Support').click()
  await button('Upgrade Firmware').click()
  await toast('There is a 2.4G device').waitFor()
  // The silent checks, once, and not for firmware.
  expect(await asked()).toEqual(['/upgrade/get_app_version', '/upgrade/get_vex_version'])
  for (const { name } of (await devices().devices()).slice(2)) await devices().unplug(name)
})

test('the button counts down, and a damaged file leaves the keyboard alone and the upgrade on offer', async () => {
  await page().getByRole('button', { name: 'K61 1199' }).waitFor({ state: 'detached' })
  await devices().offer('firmware', 'v106_oledv105_mledv105')
  await devices().webFault(FILES, 'damage')
  await button('Upgrade Firmware').click()
  expect(
    await page()
      .getByRole('button', { name: /^Update \([123]\)$/ })
      .isDisabled(),
  ).toBe(true)
  await button('Update').click({ trial: true })
  await commands(SEVERAL)
  await button('Update').click()
  await toast('The upgrade file is damaged').waitFor()
  await shows('DevUpgrade')
  expect([await commands(SEVERAL), await view('PopFunBox').count(), await dots()]).toEqual([[], 0, 1])
})

test('no key works the page during an upgrade, after which the keyboard has the new firmware', async () => {
  await devices().webFault(FILES, 'stall')
  await asked()
  await button('Update').click()
  await eventually(asked).toContainEqual(expect.stringContaining(FILES))
  for (let time = 0; time < 15; time++) await press('Tab', 'Enter', 'Escape')
  expect([await commands(SEVERAL), await asked()]).toEqual([[], []])

  await devices().webMend()
  // While the keyboard is flashed, no loading layer helps the progress.
  await idle()
  await press('Tab', 'Tab', 'Tab')
  expect(await page().locator('button:focus:not(dialog *)').count()).toBe(0)
  await view('PopFunBox').getByText('please calibrate the keyboard').waitFor()
  await toast('Update successful').waitFor()
  await button('Confirm').click()
  await idle()
  await tab('Support').click()
  await showsVersion('ID2057_V106_OLEDV105MLEDV105')
  expect(await dots()).toBe(0)
  await button('Upgrade Firmware').click()
  await toast('The firmware is the latest version').waitFor()
})

test('a keyboard is recovered from its boot loader', async () => {
  for (const name of [PLAIN, SEVERAL]) await devices().unplug(name)
  await devices().plug(PLAIN, { inBootLoader: true })
  await view('Help').getByRole('button', { name: 'K104 0534' }).click()
  await button('Update').click()
  await toast('Update successful').waitFor()
  await tab('Support').click()
  await showsVersion('ID1400_V106')
  expect(application().pageErrors).toEqual([])
})
