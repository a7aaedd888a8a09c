import { expect, test } from 'vitest'
import { eventually, userOfApplication } from './user.ts'

const KEYBOARD = 'qv200_k104_0534'
const MOUSE = 'common_mouse'

const { application, devices, page, button, tab, view, shows, idle, enter, select, press, commands, choose } =
  userOfApplication()

const profileButton = () => page().getByRole('contentinfo').getByRole('button').last()
const focused = () => page().evaluate<string>('document.activeElement.innerText')
const macros = () => page().locator('.tree-name')
const tile = (position: number) => page().locator('.event-tile').nth(position)

const KEY_CODES = { ArrowRight: 39, End: 35, Tab: 9 }

/** Taps keys as fast as a hand does, also where the test is held up between them. */
async function tap(...keys: (keyof typeof KEY_CODES)[]) {
  const session = await page().context().newCDPSession(page())
  const send = (type: 'rawKeyDown' | 'keyUp', key: keyof typeof KEY_CODES) =>
    session.send('Input.dispatchKeyEvent', { type, key, code: key, windowsVirtualKeyCode: KEY_CODES[key] })
  await Promise.all(keys.flatMap((key) => [send('rawKeyDown', key), send('keyUp', key)]))
  await session.detach()
}

/** Types as one does to try the keyboard out; nothing may reach it. */
async function tryOut(...keys: string[]) {
  await idle()
  await commands(KEYBOARD)
  await press(...keys)
  await idle()
  expect(await commands(KEYBOARD), keys.join()).toEqual([])
}

test('typing does not work the control that the pointer used last, but one that was reached by Tab', async () => {
  await enter()
  const layer = page().getByRole('combobox', { name: 'Layer' })
  await layer.click()
  await press('ArrowDown', 'Enter')
  await eventually(() => layer.inputValue()).toBe('Layer_2')
  await tryOut(...'layer')
  await layer.click()
  await press('Escape')
  await tryOut('End', 'ArrowDown')
  const opened = page().locator('select:open')
  expect(await opened.count()).toBe(0)
  await press('Shift+Tab', 'Tab', 'ArrowUp')
  await opened.waitFor({ state: 'attached' })
  await press('Escape')

  await button('Reset').click()
  await shows('Loading')
  await tryOut('Space', 'Enter')

  await tab('Lighting').click()
  await choose('Model', 'Drift')
  const brightness = page().getByRole('slider', { name: 'Brightness' })
  await brightness.click()
  await tryOut('Home')
  expect(await brightness.inputValue()).toBe('2')

  const dazzle = page().getByRole('checkbox', { name: 'Dazzle' })
  await page().getByText('Dazzle').last().click()
  await tryOut('Space', ...'hi yo')
  const wasOn = await dazzle.isChecked()
  await press('Shift+Tab', 'Tab')
  for (const isOn of [!wasOn, wasOn]) {
    await press('Space')
    await eventually(() => dazzle.isChecked()).toBe(isOn)
    await idle()
  }
})

test('a click acts that follows one on the loading layer', async () => {
  const { x = 0, y = 0 } = (await tab('Macro').boundingBox()) ?? {}
  const click = async (clickCount: number) => {
    await page().mouse.move(x + 20, y + 20)
    await page().mouse.down({ clickCount })
    await page().mouse.up({ clickCount })
  }
  await page().getByRole('combobox', { name: 'Model' }).selectOption({ label: 'Always On' })
  await shows('Loading')
  await click(1)
  await idle()
  await click(2)
  await eventually(() => tab('Macro').getAttribute('aria-selected')).toBe('true')
})

test('a double click on a bin deletes one row', async () => {
  // The second click comes when the next row has moved up.
  const doubleClick = async (name: string) => {
    await button(name).click()
    await button(name).waitFor({ state: 'detached' })
    await idle()
    await page().mouse.down({ clickCount: 2 })
    await page().mouse.up({ clickCount: 2 })
    await idle()
  }
  await profileButton().click()
  for (const number of [1, 2, 3]) {
    await button('+ Add').click()
    await button(`Configuration_${number}`).first().waitFor()
  }
  await doubleClick('Delete Configuration_1')
  expect.soft(await button('Delete Configuration_2').count()).toBe(1)

  await tab('Macro').click()
  for (const number of [1, 2, 3]) {
    await button('New Macro').click()
    await button(`Macro_${number}`).waitFor()
  }
  await doubleClick('Delete Macro_1')
  expect(await macros().allInnerTexts()).toEqual(['Macro_2', 'Macro_3'])
})

test('the focus comes back to the profile button, for the keyboard’s user to go on from there', async () => {
  await profileButton().click()
  await view('Configuration').getByRole('button', { name: 'K104 0534', exact: true }).first().click()
  await eventually(focused).toBe('K104 0534')
  await tryOut('Space')
  expect(await view('Configuration').count()).toBe(0)

  await press('Shift+Tab', 'Tab', 'Enter')
  await idle()
  await button('Share Configuration_3').press('Enter')
  await shows('Share')
  await press('Escape')
  await eventually(focused).toBe('K104 0534')
  await press('Enter')
  await shows('Configuration')
  await idle()
  await press('Escape')
})

test('the click that ends a field of a macro acts too', async () => {
  await button('Macro_3').click()
  await button('Add').click()
  await button('Key').click()
  await press('a')
  await tile(1).click()
  await button('Modify').click()
  await press('7')
  await button('Macro_2').click()
  await eventually(() => page().locator('.event-tile').count()).toBe(0)
  await button('Macro_3').click()
  await eventually(() => tile(1).textContent()).toBe('7ms')

  const loop = page().getByRole('textbox', { name: 'Loop' })
  await page().getByText('Loop').click()
  await idle()
  await loop.fill('4')
  await button('Macro_2').click()
  await eventually(() => loop.inputValue()).toBe('1')
  await button('Macro_2').click({ button: 'right' })
  await page().getByRole('menuitem', { name: 'Rename' }).click()
  await page().keyboard.type('Jump')
  await button('Macro_3').click({ delay: 20 })
  await eventually(() => loop.inputValue()).toBe('4')
})

test('a double click works nothing in what it opens', async () => {
  await tile(0).click()
  await button('Modify').dblclick()
  await press('b')
  await eventually(() => tile(0).textContent()).toBe('B')

  await tab('Main').click()
  await button('F5').dblclick()
  await page().getByRole('dialog').waitFor()
  expect(await page().getByRole('checkbox', { name: 'Ctrl', exact: true }).isChecked()).toBe(false)
  await press('Shift+Tab', 'Escape')
  await tab('Macro').click()
})

test('the menu of an event goes when the profiles are opened', async () => {
  for (const open of [() => profileButton().press('Enter'), () => profileButton().click()]) {
    await tile(0).click()
    await button('Modify').waitFor()
    await open()
    await shows('Configuration')
    expect(await button('Modify').count()).toBe(0)
    await idle()
    await press('Escape')
  }
})

test('the click that ends the renaming of a profile acts too', async () => {
  await profileButton().click()
  for (const [old, name] of [
    ['Configuration_2', 'Other'],
    ['Configuration_1', 'In use'],
  ] as const) {
    await idle()
    await button(`Rename ${old}`).click()
    await page().keyboard.type(name)
    const rows = await view('Configuration').getByRole('listitem').count()
    await button('+ Add').click({ delay: 20 })
    await eventually(() => view('Configuration').getByRole('listitem').count()).toBe(rows + 1)
    await button(`Rename ${name}`).waitFor()
  }
  await idle()
  await press('Escape')
})

test('the menu of the last row lies in the window', async () => {
  for (let count = await macros().count(); count < 14; count++) {
    await button('New Folder').click()
    await eventually(() => macros().count()).toBe(count + 1)
  }
  await macros().last().click({ button: 'right' })
  const { y = 0, height = Number.NaN } = (await page().getByRole('menu').boundingBox()) ?? {}
  expect(y + height).toBeLessThanOrEqual(page().viewportSize()?.height ?? 0)
  await page().getByRole('menuitem', { name: 'Delete' }).click()
  await eventually(() => macros().count()).toBe(13)
})

test('every tap on an arrow moves a slider, and Tab leads on from it', async () => {
  const level = async () => Buffer.from((await devices().memory(MOUSE, 'dpi/0')) ?? Array(8)).readUInt16LE(4)
  const slider = page().getByRole('slider', { name: 'DPI 2' })
  await select('commonMouse')
  await tab('Main').click()
  await slider.click()
  await idle()
  const from = Number(await slider.inputValue())
  await tap(...Array(10).fill('ArrowRight'))
  expect(Number(await slider.inputValue())).toBe(from + 10)
  await eventually(level).toBe(Number(await slider.getAttribute('aria-valuetext')))
  await idle()

  await tap('End', 'Tab')
  await eventually(level).toBe(12400)
  await eventually(() => page().evaluate('document.activeElement.ariaLabel')).toBe('Choose a colour DPI 2')
})

test('the profile button tells of a keyboard that was not read', async () => {
  await devices().fault(KEYBOARD, 'silence', { command: 0x85, times: 2 })
  await select('K104 0534')
  await eventually(() => profileButton().innerText()).toBe('Device not read')
  expect(application().pageErrors).toEqual([])
})
