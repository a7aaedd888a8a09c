import { expect, test } from 'vitest'
import { hex, keyEntries } from './keyEntries.ts'
import { eventually, userOfApplication } from './user.ts'

const KEYBOARD = 'qv500_k68_2057'
const SETTING = 0x1a
const SINGLE_KEY = 0x13

const { application, devices, page, button, tab, view, toast, idle, enter, select, press, commands } =
  userOfApplication()
const { positionOf, entryAt } = keyEntries(devices)
const dialog = () => page().getByRole('dialog')
const pick = (name: string) => page().locator('.hall-key').and(button(name)).click()
const slider = (name: string) => page().getByRole('main').getByRole('slider', { name, exact: true })
const shown = (name: string) => slider(name).getAttribute('aria-valuetext')
const toggle = (name: string) => page().getByRole('switch', { name })
const confirm = () => page().getByRole('main').getByRole('button', { name: 'Confirm' })
const reset = () => page().getByRole('main').getByRole('button', { name: 'Reset' })
const nav = (name: string) => page().locator('.nav-title').getByRole('button', { name, exact: true }).click()
const slot = (number: number) => page().locator('.dks-row:has(.dks-strip) .button, .slot .button').nth(number)

async function slide(name: string, to: string) {
  await idle()
  await slider(name).fill(to)
  await slider(name).blur()
}

async function bind(number: number, key: string) {
  await slot(number).click()
  await dialog().waitFor()
  await press(key)
  await dialog().getByRole('button', { name: 'Confirm' }).click()
}

/** The one switch setting that a click sends. The keyboard never gives settings back, so its reports tell. */
async function sentBy(target: { click(): Promise<void> }) {
  await devices().written(KEYBOARD)
  await target.click()
  const reports: number[][] = []
  await eventually(async () => {
    reports.push(...(await devices().written(KEYBOARD)).filter(([command]) => command === SETTING))
    return reports.length
  }).toBe(1)
  await idle()
  const [, profile, , kind, press, all, position, , lift, firePress, fireLift, travel, ...rest] = reports[0] ?? []
  const [points, holdTime, deadZone] = [hex(rest.slice(0, 4)), rest[4], rest[13]]
  return { profile, kind, press, all, position, lift, firePress, fireLift, travel, points, holdTime, deadZone }
}

const functionsAt = (position: number, profile = 0) =>
  Promise.all([0, 1, 2, 3].map((layer) => entryAt(KEYBOARD, position, `matrix/${profile + layer}`)))

test('the ready modes fix the travels, and the test of the travel ends with its tab', async () => {
  await enter()
  await select('K68 2057')
  await tab('Magnetic').click()
  await nav('StrokeSetting')
  for (const [name, preset, travel] of [
    ['Sensitive', 1, '0.5mm'],
    ['GAME', 2, '0.5mm'],
    ['Comfort', 0, '2mm'],
  ] as const) {
    await button(name).click()
    await eventually(() => devices().memory(KEYBOARD, 'preset')).toEqual([preset, 0])
    await idle()
    expect([await shown('Press'), await slider('Press').isDisabled()]).toEqual([travel, true])
  }
  await toggle('rapid trigger').click()
  await toast('Please switch to custom mode first').waitFor()
  await button('Customize').click()

  await button('Start simulation testing').click()
  await button('Stop simulation testing').waitFor()
  await commands(KEYBOARD)
  await nav('DKS')
  await eventually(() => commands(KEYBOARD)).toContain('1b 00')
})

test('travel and dead zone are written as they are shown', async () => {
  const position = await positionOf(KEYBOARD, '00 00 16 00')
  await nav('StrokeSetting')
  await pick('S')
  await slide('Press', '3')
  const editDeadZone = async (answer: string) => {
    await button('Dead zone setting').click()
    await dialog().getByRole('slider', { name: 'Press' }).fill('2')
    await dialog().getByRole('button', { name: answer }).click()
  }
  await editDeadZone('Cancel')
  expect(await shown('Press')).toBe('3mm')
  await editDeadZone('Confirm')
  expect(await shown('Press')).toBe('2mm')
  expect(await sentBy(confirm())).toMatchObject({ position, kind: 0, press: 19, lift: 19, deadZone: 19 })

  await slide('Press', '0.5')
  await confirm().click()
  expect(await sentBy(dialog().getByRole('button', { name: 'Confirm' }))).toMatchObject({ position, press: 4 })

  await slide('Press', '1.5')
  await devices().fault(KEYBOARD, 'refuse', { command: SETTING })
  await confirm().click()
  await eventually(() => shown('Press')).toBe('0.5mm')

  // Nothing was touched on the other tab, nor in the key's dialog.
  await nav('DKS')
  expect(await confirm().isDisabled()).toBe(true)
  await tab('Main').click()
  await button('S').click()
  await dialog().getByRole('button', { name: 'Confirm' }).click()
  await tab('Magnetic').click()
  await nav('StrokeSetting')
  await pick('S')
  expect(await shown('Press')).toBe('0.5mm')
})

test('a dynamic keystroke keeps the rapid trigger that the other tab gave it', async () => {
  const position = await positionOf(KEYBOARD, '00 00 04 00')
  await nav('DKS')
  await pick('A')
  await bind(1, 'b')
  await button('B 1').click()
  const grip = page().locator('.dks-bar > span')
  const { x = 0, y = 0 } = (await grip.boundingBox()) ?? {}
  await grip.hover()
  await page().mouse.down()
  await page().mouse.move(x + 190, y, { steps: 3 })
  await page().mouse.up()
  await button('0.7mm').first().click()
  await slide('DKS', '1.2')
  await page().getByRole('main').getByRole('button', { name: 'Close' }).click()
  await button('B 4').waitFor()
  expect(await sentBy(confirm())).toMatchObject({ position, kind: 2, points: '00 0b 00 00', travel: 10 })
  expect((await functionsAt(position)).slice(0, 2)).toEqual(['00 00 04 00', '00 00 05 00'])

  await nav('StrokeSetting')
  await toggle('rapid trigger').click()
  await page().getByText('When RT is turned on').waitFor()
  await slide('Press the button again to trigger the required travel', '20')
  expect(await sentBy(confirm())).toMatchObject({ kind: 0x82, firePress: 7, points: '00 0b 00 00' })

  await nav('DKS')
  await button('B 4').click()
  expect(await sentBy(confirm())).toMatchObject({ kind: 0x82, firePress: 7, points: '00 4b 00 00', travel: 10 })

  // No key has another function in the first layer, and yet this one is changed.
  await tab('Main').click()
  await view('KeyboardHome').waitFor({ state: 'attached' })
  expect(await button('A').getAttribute('aria-description')).toBe('DKS')
  await tab('Magnetic').click()
})

test('hold or click starts from its default again after Reset, and a refused function ends the write', async () => {
  const position = await positionOf(KEYBOARD, '00 00 09 00')
  await nav('DKS')
  await nav('MT')
  await pick('F')
  await slide('Button time', '51')
  await bind(0, 'Control')
  expect(await sentBy(confirm())).toMatchObject({ position, kind: 3, holdTime: 51 })
  expect((await functionsAt(position)).slice(0, 2)).toEqual(['00 00 e0 00', '00 00 09 00'])
  expect(await slot(1).innerText()).toBe('F')

  expect(await sentBy(reset())).toMatchObject({ position, kind: 0 })
  expect(await functionsAt(position)).toEqual(['00 00 09 00', '00 00 00 00', '00 00 00 00', '00 00 00 00'])
  expect(await shown('Button time')).toBe('200ms')

  await bind(1, 'g')
  await devices().written(KEYBOARD)
  await devices().fault(KEYBOARD, 'refuse', { command: SINGLE_KEY })
  await confirm().click()
  const sent: string[] = []
  await eventually(async () => sent.push(...(await commands(KEYBOARD)))).toBeGreaterThan(0)
  await idle()
  expect([...sent, ...(await commands(KEYBOARD))]).not.toContain('1a 00')
  expect([await slot(1).innerText(), await confirm().isDisabled()]).toEqual(['G', false])
})

test('a refused setting stays in the panel and can be confirmed again, for a new and for a changed key', async () => {
  const position = await positionOf(KEYBOARD, '00 00 13 00')
  await pick('P')
  await bind(0, 'x')
  for (const [key, entry] of [
    ['Y', '00 00 1c 00'],
    ['Z', '00 00 1d 00'],
  ] as const) {
    await bind(1, key.toLowerCase())
    await devices().fault(KEYBOARD, 'refuse', { command: SETTING })
    await confirm().click()
    await eventually(() => entryAt(KEYBOARD, position, 'matrix/1')).toBe(entry)
    await idle()
    expect([await slot(1).innerText(), await confirm().isDisabled()]).toEqual([key, false])
    expect(await sentBy(confirm())).toMatchObject({ position, kind: 3 })
    await eventually(() => confirm().isDisabled()).toBe(true)
  }
})

test('Reset in the key dialog makes a key with a dynamic keystroke an ordinary one', async () => {
  const position = await positionOf(KEYBOARD, '00 00 04 00')
  await tab('Main').click()
  await button('A').click()
  expect(await sentBy(dialog().getByRole('button', { name: 'Reset' }))).toMatchObject({ position, kind: 0 })
  expect(await button('A').getAttribute('aria-description')).toBeNull()
  await tab('Magnetic').click()
})

test('a travel for all keys takes the place of their own', async () => {
  await nav('StrokeSetting')
  await toggle('All buttons').click()
  await slide('Press', '1')
  expect(await sentBy(confirm())).toMatchObject({ all: 1, press: 9 })
  await pick('S')
  expect([await shown('Press'), await toggle('All buttons').isChecked()]).toEqual(['1mm', false])
})

test('a key of the second profile toggles a macro', async () => {
  const position = await positionOf(KEYBOARD, '00 00 07 00')
  await tab('Macro').click()
  await button('+ New Macro').click()
  await button('Macro_1').waitFor()
  await tab('Main').click()
  await page().getByRole('combobox', { name: 'Layer' }).selectOption('Layer_2')
  await tab('Magnetic').click()
  await nav('DKS')
  await nav('TGL')
  await pick('D')
  await page().getByRole('combobox', { name: 'TGL' }).selectOption({ index: 1 })
  await slot(0).click()
  await dialog().getByRole('button', { name: 'Macro', exact: true }).click()
  await dialog().getByText('Macro_1').click()
  await dialog().getByRole('button', { name: 'Confirm' }).click()
  expect(await sentBy(confirm())).toMatchObject({ profile: 4, position, kind: 5 })
  expect(await entryAt(KEYBOARD, position, 'matrix/4')).toMatch(/^09 02/)
  expect(await entryAt(KEYBOARD, position)).toBe('00 00 07 00')
})

test('a question goes with the keyboard that it is about', async () => {
  await nav('StrokeSetting')
  await pick('S')
  await slide('Press', '0.2')
  await confirm().click()
  await dialog().waitFor()
  await devices().unplug(KEYBOARD)
  await dialog().waitFor({ state: 'detached' })
  expect(application().pageErrors).toEqual([])
})
