import { expect, test } from 'vitest'
import { hex, keyEntries } from './keyEntries.ts'
import { eventually, userOfApplication } from './user.ts'

const KEYBOARD = 'qv200_k104_0534'

const { application, devices, page, button, tab, shows, toast, idle, enter, press } = userOfApplication()
const { positionOf, entryAt } = keyEntries(devices)
const tile = (position: number) => page().locator('.event-tile').nth(position)
const menuItem = (name: string) => page().getByRole('menuitem', { name }).filter({ visible: true }).click()

/** The tiles in words, with ↓ for a press and ↑ for a release. */
const tiles = () =>
  page()
    .locator('.event-tile')
    .evaluateAll((all) =>
      all.map((one) => {
        const arrow = one.querySelector('.down') ? '↓' : one.querySelector('.up') ? '↑' : ''
        return (one.querySelector('img') ? 'button' : one.textContent) + arrow
      }),
    )

/** Through the menu of a tile, or else the one over the grid. */
async function add(kind: string, after?: number) {
  if (after !== undefined) await tile(after).click()
  await button('Add').last().click()
  await button(kind).click()
}

async function modify(position: number) {
  await tile(position).click()
  await button('Modify').click()
}

async function record(input: () => Promise<void>) {
  await button('Start').click()
  await page().mouse.move(200, 500)
  await input()
}

test('keys and the right mouse button are recorded, and changed one by one', async () => {
  await enter()
  await tab('Macro').click()
  await page().getByText('Fixed').click()
  await page().getByRole('textbox', { name: 'Fixed ms' }).fill('50')
  await record(async () => {
    await page().keyboard.press('a', { delay: 5 })
    await page().mouse.move(300, 500, { steps: 5 })
    await page().mouse.click(300, 500, { button: 'right', delay: 5 })
  })
  await tab('Main').press('x', { delay: 5 })
  await button('Stop').click()
  await button('Macro_1').waitFor()
  const strokes = async () => (await tiles()).filter((text) => !text.endsWith('ms'))
  expect(await strokes()).toEqual(['A↓', 'A↑', 'button↓', 'button↑', 'X↓', 'X↑'])
  expect((await tiles())[1]).toBe('50ms')

  // The menu of an event reaches over its neighbours and over what stands above the first row.
  await modify(0)
  await press('Escape')
  // The click is taken, and does nothing else.
  await modify(2)
  await button('Clear').click()
  await eventually(strokes).toEqual(['Esc↓', 'button↑', 'button↓', 'button↑', 'X↓', 'X↑'])
  await button('Save').click()
  await toast('unfinished keypresses').waitFor()
  await tile(0).click()
  await button('Delete').click()
  expect((await tiles()).slice(0, 2)).toEqual(['50ms', 'button↑'])
  await button('Clear').click()
  await eventually(tiles).toEqual([])
})

test('a macro that is put together by hand reaches a key with its play mode', async () => {
  const typeIn = async (...keys: string[]) => {
    await page().locator('.event-tile input:focus').waitFor()
    await press(...keys)
    await page().locator('.event-tile input').first().waitFor({ state: 'detached' })
    await idle()
  }
  await add('Key')
  const isKeptFromBrowser = await page().evaluate(
    () => !document.body.dispatchEvent(new KeyboardEvent('keydown', { bubbles: true, cancelable: true, key: 'Tab' })),
  )
  expect(isKeptFromBrowser).toBe(true)
  await press('F5')
  await add('X / Y')
  await typeIn('5', 'Enter', '-', '7', 'Enter')
  await add('Delay', 2)
  await typeIn('3', '0', 'Enter')
  await modify(1)
  await typeIn('2', '0', 'Enter')
  await modify(1)
  await typeIn('Tab')
  await modify(3)
  await typeIn('-', '5', 'Enter')
  expect(await tiles()).toEqual(['F5↓', '20ms', 'F5↑', '1ms', 'X:5Y:-7'])

  await page().getByText('Loop').click()
  await idle()
  await page().getByRole('textbox', { name: 'Loop' }).fill('3')
  await press('Enter')
  await idle()

  const at = await positionOf(KEYBOARD, '00 00 04 00')
  await tab('Main').click()
  await button('A').click()
  const dialog = page().getByRole('dialog')
  await dialog.getByRole('button', { name: 'Macro', exact: true }).click()
  await dialog.getByText('Macro_1').click()
  await dialog.getByRole('button', { name: 'Confirm' }).click()
  await eventually(() => entryAt(KEYBOARD, at)).toBe('09 00 00 00')
  await idle()
  expect(hex((await devices().memory(KEYBOARD, 'macro/0'))?.slice(0, 10))).toBe('03 00 3e 94 3e 01 f9 00 05 f9')
})

test('a full macro takes no event, and no part of one', async () => {
  await tab('Macro').click()
  await button('New Macro').click()
  await button('Macro_2').waitFor()
  await record(async () => {
    for (let count = 0; count < 61; count++) {
      await page().keyboard.press('a', { delay: 2 })
      // Events of the same millisecond would have no delay between them.
      await page().waitForTimeout(2)
    }
  })
  await button('Stop').click()
  await idle()
  const full = await tiles()

  // A release follows the second tile, and the click must not become its button.
  for (const kind of ['X / Y', 'Key']) {
    await add(kind, 1)
    if (kind === 'Key') await press('y')
    await toast('Macro is full').waitFor()
    await page().mouse.click(300, 500)
    expect(await tiles()).toEqual(full)
  }
})

test('macros are kept in folders, renamed and deleted', async () => {
  const names = () => page().locator('.tree-name').allInnerTexts()
  const rename = async (name: string, to: string) => {
    await button(name).last().click({ button: 'right' })
    await menuItem('Rename')
    await page().getByRole('textbox', { name: 'Please enter the name' }).fill(to)
    await press('Enter')
  }
  await button('New Folder').click()
  await rename('Folder_1', 'Games')
  await button('Games').click()
  await rename('Macro_1', 'a/b')
  await toast('special characters').waitFor()
  await rename('Macro_1', 'Jump')
  await button('Delete Macro_2').click()
  await eventually(names).toEqual(['Macro_1', 'Games', 'Jump'])

  await button('Macro_1').click()
  expect(await tiles()).toHaveLength(5)
  expect(await page().getByRole('textbox', { name: 'Loop' }).inputValue()).toBe('3')
  await button('Games').click({ button: 'right' })
  await menuItem('Delete')
  await eventually(names).toEqual(['Macro_1'])
})

test('the menu of the right mouse button opens at the pointer in a window of any size', async () => {
  const size = page().viewportSize()
  await page().setViewportSize({ width: 1900, height: 1170 })
  await button('Macro_1').click({ button: 'right', position: { x: 30, y: 10 } })
  const row = await button('Macro_1').boundingBox()
  const menu = await page().getByRole('menu').filter({ visible: true }).boundingBox()
  if (!row || !menu) throw new Error('The menu is not there.')
  expect(Math.hypot(menu.x - row.x - 30, menu.y - row.y - 10)).toBeLessThan(30)
  await press('Escape')
  if (size) await page().setViewportSize(size)
})

test('the click on Stop is not recorded, though the pointer never left the button', async () => {
  await button('New Macro').click()
  await button('Macro_2').waitFor()
  await button('Start').hover()
  for (const key of ['Tab', 'Enter']) {
    await button('Start').click()
    await button('Stop').waitFor()
    await press(key)
    await button('Stop').click()
    await idle()
  }
  // Whoever begins it by a key may have nothing else to end it.
  await button('Start').press('Tab')
  await press('Shift+Tab', 'Enter')
  await button('Stop').waitFor()
  await press('c', 'Enter')
  await button('Start').waitFor()
  expect((await tiles()).filter((text) => /[↓↑]/.test(text))).toEqual(['Tab↓', 'Tab↑', 'Enter↓', 'Enter↑', 'C↓', 'C↑'])
})

test('a recording ends with its keyboard', async () => {
  await record(() => devices().unplug(KEYBOARD))
  await button('Stop').waitFor({ state: 'detached' })
  await tab('Support').click()
  await shows('Support')
  expect(application().pageErrors).toEqual([])
})
