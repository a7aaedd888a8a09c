import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { deflateRawSync } from 'node:zlib'
import { createClient } from '@libsql/client'
import { expect, test } from 'vitest'
import { eventually, userOfApplication } from './user.ts'

/** A keyboard that plays the user's own light animations, and one whose lights have one colour. */
const MODEL = 2167
const SINGLE_COLOUR = 2134

const { application, devices, page, button, tab, view, shows, idle, toast, enter, select, press, choose } =
  userOfApplication()

let keyboard: string
let board: string
const field = (name: string) => page().getByRole('textbox', { name, exact: true })
const check = (name: string) => page().getByRole('checkbox', { name }).click()

/** The colours of the keys that are lit. */
const lit = (bytes: number[] = []) =>
  (Buffer.from(bytes).toString('hex').match(/.{6}/g) ?? []).filter((colour) => colour !== '000000')
const slot = (number: number, device = keyboard) =>
  eventually(async () => lit(await devices().memory(device, `picture/${number}`)))
const frames = (count: number) =>
  eventually(() =>
    Promise.all(Array.from({ length: count }, async (_, at) => lit(await devices().picture(keyboard, `keys/${at}`)))),
  )
const delays = () =>
  page()
    .getByRole('textbox', { name: ': ms' })
    .evaluateAll((fields: HTMLInputElement[]) => fields.map(({ value }) => Number(value)))
const written = () => view('Progress').waitFor({ state: 'detached' })

test('keys take their colours slot by slot, and the profile takes a slot only when it is told to', async () => {
  keyboard = await devices().plug(MODEL)
  board = await devices().plug(SINGLE_COLOUR)
  await enter()
  await select(String(MODEL))
  await tab('Lighting').click()
  await shows('RGBLight')
  await choose('Model', 'User Picture')
  await button('G').click()
  await button('#ff0000').click()
  await slot(0).toEqual(['ff0000'])
  await idle()
  await press('Escape')

  const keep = button('Save current customization layer to configuration')
  expect(await keep.count()).toBe(0)
  await choose('Options', '2')
  await keep.waitFor()
  await choose('Options', '1')
  await keep.waitFor({ state: 'detached' })
  await choose('Options', '2')
  await keep.click()
  await keep.waitFor({ state: 'detached' })

  await button('Current Color').click()
  await button('#0000ff').click()
  await press('Escape')
  await check('Multiple')
  await button('A').click({ force: true })
  await button('S').click({ force: true })
  await button('Confirm').click()
  await slot(1).toEqual(['0000ff', '0000ff'])
  await slot(0).toEqual(['ff0000'])
})

test('a quick stroke lights every key on its way; a new frame ends the taking of colours', async () => {
  await idle()
  await choose('Model', 'Light effect editing')
  await shows('CustomLight')
  await button('Q').hover()
  await page().mouse.down()
  const to = await button('P').boundingBox()
  await page().mouse.move((to?.x ?? 0) + 5, (to?.y ?? 0) + 5, { steps: 30 })
  await page().mouse.up()
  await button('Take color').click()
  await button('+Frame').click()
  // These two are so close that a reduction of colours would make them one.
  for (const [key, colour] of Object.entries({ A: '#ff8307', S: '#f88000' })) {
    await button('colour').click()
    await field('Choose a colour').fill(colour)
    await press('Enter', 'Escape')
    await button(key).click()
  }
  await button('Write').click()
  await frames(2).toEqual([Array(10).fill('ffffff'), ['ff8307', 'f88000']])
  await written()
})

test('the delay of all frames changes only when one is typed, and is held at 255', async () => {
  await field('All frame rates:').fill('300')
  await toast('should not exceed 255ms').waitFor()
  await field('1: ms').fill('3')
  await field('2: ms').fill('120')
  await field('All frame rates:').click()
  await press('Tab')
  expect(await delays()).toEqual([3, 120])

  await button('play').click()
  await view('PlayScroll').getByRole('button', { name: 'suspend' }).click()
  await button('Save to my lighting works').click()
  await toast('Saved').waitFor()
})

test('a GIF becomes the animation, each key in the colour under it', async () => {
  await view('CustomLight')
    .locator('input[type=file]')
    .setInputFiles(join(import.meta.dirname, 'pictures/halves.gif'))
  await eventually(delays).toEqual([70, 255, 255])
  await devices().written(keyboard)
  await button('Write').click()
  const sides = (frame: number) =>
    eventually(async () => {
      // Keys on an edge of the picture or of its halves mix two colours.
      const colours = lit(await devices().picture(keyboard, `keys/${frame}`)).filter((hex) => /^(00|ff)+$/.test(hex))
      return [colours[0], colours.at(-1)]
    })
  await sides(2).toEqual(['00ff00', 'ffffff'])
  await sides(0).toEqual(['ff0000', '0000ff'])
  await sides(1).toEqual(['00ff00', '0000ff'])
  await written()
  const firstPieces = (await devices().written(keyboard)).filter(([command, piece]) => command === 0x19 && piece === 0)
  expect(firstPieces.map(([, , , , delay]) => delay)).toEqual([70, 255, 255])
})

test('a saved animation is written and opened as it was drawn, also beside damaged ones', async () => {
  const database = createClient({ url: pathToFileURL(join(application().folder, 'data/db')).href })
  for (const [title, data] of Object.entries({
    Torn: Uint8Array.of(0, 1, 2, 3),
    Junk: deflateRawSync(new Uint8Array(9)),
  })) {
    await database.execute({
      sql: 'insert into CImage (title, screen_type, create_at, company, data) select ?, screen_type, 0, company, ? from CImage limit 1',
      args: [title, data],
    })
  }
  database.close()

  await button('My lighting works').click()
  await button('Write: Junk').click()
  await toast('The picture is invalid').waitFor()
  await button('Torn').click()
  await toast('The picture format is not supported').waitFor()
  await button('Delete: Torn').click()
  await button('Torn').waitFor({ state: 'detached' })

  await button('Write: Unnamed').click()
  await frames(2).toEqual([Array(10).fill('ffffff'), ['ff8307', 'f88000']])
  await written()
  await button('Unnamed').click()
  await eventually(delays).toEqual([0, 120])
})

test('a click lights a key of a single-colour board, the next one darkens it', async () => {
  await select(String(SINGLE_COLOUR))
  await tab('Lighting').click()
  await shows('RGBLight')
  await choose('Model', 'User Picture')
  await button('G').click()
  await slot(0, board).toEqual(['c8c8c8'])
  await button('G').click()
  await slot(0, board).toEqual([])
  expect(application().pageErrors).toEqual([])
})
