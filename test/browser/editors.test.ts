import { afterAll, beforeAll, expect, test } from 'vitest'
import { Application } from './application.ts'

const MAGNETIC = 'qv500_k68_2057'
/** The key A of its matrix. */
const A = 9

let application: Application
beforeAll(async () => {
  application = await Application.start()
  await button('Click to enter Configuration').click()
})
afterAll(() => application?.close())

const eventually = <T>(read: () => Promise<T>) => expect.poll(read, { timeout: 10_000 })
const main = () => application.page.getByRole('main')
const button = (name: string) => application.page.getByRole('button', { name, exact: true })
const open = (name: string) => application.page.getByRole('tab', { name }).click()

test('the events of a recorded macro are changed one by one', async () => {
  const { keyboard } = application.page
  await open('Macro')
  await button('Start').click()
  await application.page.mouse.move(600, 600)
  for (const key of ['a', 'b', 'c']) await keyboard.press(key, { delay: 20 })
  await button('Stop').click()

  const events = main().locator('.event-tile')
  const keys = () => events.filter({ has: application.page.getByRole('img') }).allInnerTexts()
  await eventually(keys).toEqual(['A', 'A', 'B', 'B', 'C', 'C'])

  // The menu of an event reaches over its neighbours and over what stands above the first row.
  await events.first().click()
  await button('Modify').click()
  await keyboard.press('x')
  await eventually(keys).toEqual(['X', 'A', 'B', 'B', 'C', 'C'])
  await events.first().click()
  await button('Delete').click()
  await eventually(keys).toEqual(['A', 'B', 'B', 'C', 'C'])
})

test('the menu of the right mouse button opens at the pointer in a window of any size', async () => {
  const { page } = application
  const size = page.viewportSize()
  await page.setViewportSize({ width: 1900, height: 1170 })
  const macro = main().getByRole('button', { name: 'Macro_1', exact: true })
  await macro.click({ button: 'right', position: { x: 30, y: 10 } })
  const row = await macro.boundingBox()
  const menu = await page.getByRole('menu').filter({ visible: true }).boundingBox()
  if (!row || !menu) throw new Error('The menu is not there.')
  expect(Math.hypot(menu.x - row.x - 30, menu.y - row.y - 10)).toBeLessThan(30)
  await page.keyboard.press('Escape')
  if (size) await page.setViewportSize(size)
})

test('a magnetic switch carries out another function further down', async () => {
  const entryOf = async (layer: number) =>
    (await application.devices.memory(MAGNETIC, `matrix/${layer}`))?.slice(4 * A, 4 * A + 4)
  await button('K68 2057').click()
  await open('Magnetic')
  await main().getByRole('button', { name: 'A', exact: true }).first().click()

  const [, , second] = await main().locator('.dks-row').all()
  await second?.getByRole('button').first().click()
  const dialog = application.page.getByRole('dialog')
  await dialog.getByRole('textbox').press('b')
  await dialog.getByRole('button', { name: 'Confirm' }).click()
  await button('B 2').click()
  await button('Confirm').click()
  await eventually(() => entryOf(1)).toEqual([0, 0, 5, 0])
  expect(await entryOf(0)).toEqual([0, 0, 4, 0])
})

test('a key stays selected while its travel is tried out', async () => {
  const { devices, page, pageErrors } = application
  const KEY_SETTING = 0x1a
  const travels = async () => {
    const reports = await devices.written(MAGNETIC)
    return reports.filter(([command]) => command === KEY_SETTING).map((report) => report[4])
  }
  await button('StrokeSetting').click()
  await button('Customize').click()
  await main().getByRole('button', { name: 'S', exact: true }).click()
  await travels()
  for (const travel of [18, 17]) {
    await main().getByRole('slider', { name: 'Press' }).press('ArrowUp')
    await button('Confirm').click()
    await eventually(travels).toEqual([travel])
    await page.locator('[aria-busy]').waitFor({ state: 'detached' })
  }
  expect(pageErrors).toEqual([])
})
