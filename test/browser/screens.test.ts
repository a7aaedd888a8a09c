/*
 * Checks how the page guards its controls while a dialog, a recording, a loading layer or a
 * sleeping keyboard is in the way. The tests share one application and run in order, each on the
 * page and devices that the one before left. What the page does is compared with what the device
 * received: commands returns the reports since its last call, so a call before the keys or clicks
 * discards the older ones.
 */
import { expect, test } from 'vitest'
import { eventually, userOfApplication } from './user.ts'

const WIRED = 'qv200_k104_0534'
const OTHER = 'qv500_k66_2269'
const WIRELESS = 'zu3016v_k61_1199'

const { application, devices, page, button, tab, view, shows, idle, toast, enter, select, press, commands } =
  userOfApplication()

const focused = () => page().evaluate<string>('document.activeElement.innerText')

test('the keyboard reaches nothing under a dialog, and comes back to where it was', async () => {
  await application().order('plug', WIRELESS, 'by=receiver')
  await enter()
  await button('Login/Registration').click()
  await shows('User')
  await idle()
  for (let time = 0; time < 12; time++) {
    await press('Tab')
    // Asked after every Tab, so that a focus that slips under the dialog and out again is noticed
    // too.
    expect(await page().evaluate('document.activeElement.closest("#screen")')).toBeNull()
  }
  await press('Escape')
  await eventually(focused).toBe('Login/Registration')
})

test('keys that are typed to try an effect out choose no other', async () => {
  await tab('Lighting').click()
  await shows('RGBLight')
  const effects = page().getByRole('combobox').first()
  // A trial click presses nothing, but waits until the list can be clicked, so the value read next
  // is not that of a covered page.
  await effects.click({ trial: true })
  const effect = await effects.inputValue()
  await effects.focus()
  await commands(WIRED)
  await press('d', 'ArrowDown', 'End', 's', 'w', ' ', 'Enter')
  await idle()
  expect([await effects.inputValue(), await commands(WIRED)]).toEqual([effect, []])
})

test('a recording refuses the tabs, Reset and the profiles', async () => {
  await tab('Macro').click()
  await button('Start').click()
  await commands(WIRED)
  await tab('Main').click()
  await toast('Please stop recording first').waitFor()
  // The pattern leaves out buttons without text. The list is taken once, before the first click.
  for (const control of await page().getByRole('contentinfo').getByRole('button').filter({ hasText: /./ }).all())
    await control.click()
  await button('Stop').click()
  expect([await view('Configuration').count(), await commands(WIRED)]).toEqual([0, []])
})

test('no key starts a second Reset or selects another device during the first', async () => {
  await tab('Main').click()
  await button('Reset').click()
  await shows('Loading')
  // Key presses don't wait for a control to be free, so these arrive while the first Reset is
  // under way. The test before read the reports last, so the count below starts there.
  await press('Enter', 'Escape', 'Escape', ' ', 'Shift+Tab', 'Enter')
  await idle()
  expect((await commands(WIRED)).filter((command) => command === '02 00')).toHaveLength(1)
  expect(await page().getByRole('contentinfo').innerText()).toContain('K104 0534')
  await eventually(focused).toBe('Reset')
})

test('a keyboard that sleeps can’t be selected', async () => {
  const strip = page().getByRole('group', { name: 'Device' })
  await devices().sleep(WIRELESS)
  // Once the page has heard of a later change, it knows of this one.
  await devices().unplug(OTHER)
  await strip.getByRole('button', { name: 'K66 2269' }).waitFor({ state: 'detached' })
  await strip.getByRole('button', { name: 'K61 1199' }).click()
  expect(await page().getByRole('contentinfo').innerText()).not.toContain('K61 1199')
  await devices().wake(WIRELESS)
  await devices().plug(OTHER)
  // OTHER has to be back in the strip, since the next test goes through the connected devices and
  // unplugs it.
  await strip.getByRole('button', { name: 'K66 2269' }).waitFor()
})

test('a wireless keyboard shows its charge, and covers the page while it sleeps', async () => {
  await select('K61 1199')
  // Leaves WIRELESS as the one device, so the page can't turn to another when it sleeps. The test
  // after this one then reaches the state without devices by a single unplug.
  for (const { name } of await devices().devices()) if (name !== WIRELESS) await devices().unplug(name)
  await devices().battery(WIRELESS, 15, 1)
  await page().getByRole('status', { name: 'Battery 15 %' }).waitFor({ state: 'attached' })

  await button('Login/Registration').click()
  await devices().sleep(WIRELESS)
  await page().getByRole('alertdialog', { name: 'Not connected to 2.4G keyboard' }).waitFor()
  await press('Escape', 'Escape')
  // The trial succeeds only if nothing lies over this button, which shows that two Escapes have
  // neither closed the cover nor put the dialog on top.
  await view('DevSleepLoading').getByRole('button').click({ trial: true })
  await devices().wake(WIRELESS)
  // The dialog opened before the sleep must still be there to be closed.
  await view('User').getByRole('button', { name: 'Close' }).click()
})

test('the welcome screen stands in while no device is there', async () => {
  await devices().unplug(WIRELESS)
  await page().getByRole('heading', { name: 'Welcome to' }).waitFor()
  await devices().plug(WIRED)
  await shows('KeyboardHome')
  expect(application().pageErrors).toEqual([])
})

test('a start that fails says so, and can be tried again', async () => {
  let isReachable = false
  // The handler reads the flag at each connection, so setting it later lets the next attempt
  // through without a new route. The route has to be in place before the reload opens its socket.
  await page().routeWebSocket(/token/, (socket) => (isReachable ? socket.connectToServer() : socket.close()))
  await page().reload()
  await page().getByRole('heading', { name: 'The application could not start' }).waitFor()
  isReachable = true
  await button('Try again').click()
  await page().getByRole('heading', { name: 'Welcome to' }).waitFor()
})
