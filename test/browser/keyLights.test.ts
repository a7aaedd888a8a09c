import { afterAll, beforeAll, expect, test } from 'vitest'
import { Application } from './application.ts'

/** The catalogue's id of a keyboard that plays the user's own light animations. */
const MODEL = 2167
const WHITE = '255,255,255'
const RED = '255,0,0'

let application: Application
let keyboard: string
beforeAll(async () => {
  application = await Application.start()
  keyboard = await application.devices.plug(MODEL)
  const { page } = application
  await page.getByRole('button', { name: 'Click to enter Configuration' }).click()
  await page
    .getByRole('group', { name: 'Device' })
    .getByRole('button', { name: String(MODEL) })
    .click()
  await page.getByRole('tab', { name: 'Lighting' }).click()
})
afterAll(() => application?.close())

const key = (name: string) => application.page.getByRole('main').getByRole('button', { name, exact: true })
const chooseEffect = (label: string) =>
  application.page.getByRole('combobox', { name: 'Model' }).selectOption({ label })

/** The colours of the keys that are lit. */
const lit = (colours: number[] = []) =>
  Array.from({ length: Math.floor(colours.length / 3) }, (_, at) => colours.slice(at * 3, at * 3 + 3).join()).filter(
    (colour) => colour !== '0,0,0',
  )

test('a key takes the colour that is chosen for it', async () => {
  await chooseEffect('User Picture')
  await key('G').click()
  await key('#ff0000').click()
  await expect.poll(async () => lit(await application.devices.memory(keyboard, 'picture/0'))).toEqual([RED])
  await application.page.keyboard.press('Escape')
})

test('a quick stroke over the keyboard lights every key on its way', async () => {
  const { page } = application
  await chooseEffect('Light effect editing')
  await page.locator('[data-view="CustomLight"]').waitFor()
  await page.locator('[aria-busy]').waitFor({ state: 'detached' })
  const from = await key('Q').boundingBox()
  const to = await key('P').boundingBox()
  if (!from || !to) throw new Error('The keyboard is not shown.')
  await page.mouse.move(from.x + 5, from.y + 5)
  await page.mouse.down()
  await page.mouse.move(to.x + 5, to.y + 5, { steps: 30 })
  await page.mouse.up()
  await key('Write').click()
  await expect
    .poll(async () => lit(await application.devices.picture(keyboard, 'keys/0')), { timeout: 10_000 })
    .toEqual(Array(10).fill(WHITE))
  expect(application.pageErrors).toEqual([])
})
