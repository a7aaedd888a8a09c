/*
 * Presses real keys on a display with a German layout and checks what a macro and the key dialog
 * make of them. The display is started and given its layout first, then the application on it, and
 * a German keyboard is selected before the tests run. Keys go through the display and not through
 * the page's own key events, so dead keys behave as the system makes them. The block is skipped
 * where withoutDisplay is true.
 */
import { afterAll, beforeAll, describe, expect, test } from 'vitest'
import { Application } from './application.ts'
import { Display, withoutDisplay } from './display.ts'
import { keyEntries } from './keyEntries.ts'
import { eventually } from './user.ts'

describe.skipIf(withoutDisplay)('real keys under a German system layout, with a German board', () => {
  const KEYBOARD = 'qv500_k68de_2007'
  /** The display's numbers of the places where a German keyboard has these keys. */
  const [Z, OE, MINUS, HASH, ACCENT, SHIFT] = ['29', '47', '61', '51', '21', '50']

  let display: Display
  let application: Application
  // The devices are passed as a function because the application doesn't exist until beforeAll has
  // run.
  const { positionOf, entryAt } = keyEntries(() => application.devices)
  const button = (name: string) => application.page.getByRole('button', { name, exact: true })
  const tab = (name: string) => application.page.getByRole('tab', { name })
  const dialog = () => application.page.getByRole('dialog')

  beforeAll(async () => {
    display = await Display.start()
    await display.run('setxkbmap', 'de')
    application = await Application.start({ display })
    await application.devices.plug(KEYBOARD)
    await display.click(button('Click to enter Configuration'))
    await application.page.getByRole('button', { name: 'K68DE 2007' }).click()
    await application.page.getByRole('contentinfo').getByText('K68DE 2007').first().waitFor()
  })
  afterAll(async () => {
    // The application runs on the display, so it closes first. Either may be undefined when the
    // start failed.
    await application?.close()
    await display?.close()
  })

  test('a macro holds the keys that were pressed, and the releases that a dead key hides', async () => {
    await tab('Macro').click()
    await button('Start').click()
    // Keys pressed before the recording runs would be missing from the macro.
    await button('Stop').waitFor()
    await display.press(Z, OE, MINUS, HASH)
    // The accent waits for a further key; these two end it in different ways, and the key after
    // them shows that the recording goes on correctly.
    for (const end of ['BackSpace', 'Return']) await display.press(ACCENT, end, HASH)
    await display.run('xdotool', 'keydown', SHIFT, 'key', ACCENT, 'keyup', SHIFT)
    await display.click(button('Stop'))
    await button('Macro_1').waitFor()
    const names = await application.page.locator('.event-key').allInnerTexts()
    // Each key has to appear twice, for its press and its release, with Shift around the accent.
    expect(names.join(' ')).toBe('Z Z ; ; / / # # = = BackS BackS # # = = Enter Enter # # Shift = = Shift')
  })

  test('the key dialog takes a dead key, and writes the key that it names', async () => {
    // Looked up while F still has its plain entry, usage 09, since the search would no longer find
    // it after the change.
    const at = await positionOf(KEYBOARD, '00 00 09 00')
    await tab('Main').click()
    await button('F').click()
    await dialog().locator('label').getByText('Ctrl', { exact: true }).click()
    // The first letter ends the accent that is still waiting.
    for (const [key, name] of [
      [Z, 'Z'],
      [ACCENT, '='],
      [Z, 'Z'],
    ] as const) {
      await display.press(key)
      await eventually(() => dialog().getByRole('textbox').inputValue()).toBe(name)
    }
    await button('Choose a key').click()
    // The key that was typed must be the one marked in the list.
    expect(await dialog().getByRole('checkbox', { name: 'Z', exact: true }).isChecked()).toBe(true)
    await button('Confirm').click()
    // e0 is the left Ctrl key. 1c is the usage of the place that has Y on an American board and Z
    // on a German one, so the place is stored and not the letter.
    await eventually(() => entryAt(KEYBOARD, at)).toBe('00 e0 1c 00')
    await eventually(() => button('F').getAttribute('aria-description')).toBe('Ctrl + Z')
  })
})
