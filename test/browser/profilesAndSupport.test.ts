import { rename, rm, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { eventually, userOfApplication } from './user.ts'

const KEYBOARD = 'qv200_k104_0534'
const MAGNETIC = 'qv500_k68_2057'

const { application, devices, page, button, tab, view, shows, idle, toast, enter, select, press, commands } =
  userOfApplication()

const panel = () => view('Configuration')
const profileInUse = () => page().getByRole('contentinfo').getByRole('button').last()
const names = () => panel().locator('li').allInnerTexts()
const light = () => devices().memory(KEYBOARD, 'light')

test('a profile is added, renamed, left for another and deleted', async () => {
  await enter()
  await profileInUse().click()
  await eventually(names).toHaveLength(1)
  const [first = ''] = await names()

  await button('+ Add').click()
  await eventually(names).toHaveLength(2)
  await eventually(light).toBeDefined()
  await idle()
  const addedLight = await light()
  const [, added] = await names()

  await button(`Rename ${added}`).click()
  await button(`Rename ${added}`).click()
  expect(await panel().getByRole('textbox').count()).toBe(0)
  await press('Tab', 'Shift+Tab', 'Enter')
  await page().keyboard.type(' Games')
  await toast('cannot start with a space').waitFor()
  await press('Enter')
  await eventually(() => profileInUse().innerText()).toBe('Games')

  await button('Delete Games').click()
  await toast('cannot be deleted').waitFor()
  await panel().getByRole('button', { name: first, exact: true }).click()
  await panel().waitFor({ state: 'detached' })
  await eventually(light).not.toEqual(addedLight)
  await eventually(() => profileInUse().innerText()).toBe(first)

  await profileInUse().click()
  await button('Delete Games').click()
  await eventually(names).toEqual([first])
  await button(`Share ${first}`).click()
  await view('Share').getByRole('button', { name: 'Confirm' }).click()
  await toast('Please log in first').waitFor()
})

test('the panel goes at its button, at Escape and at a click beside it, which acts too', async () => {
  for (const leave of [() => profileInUse().click(), () => press('Escape'), () => tab('Support').click()]) {
    await profileInUse().click()
    await panel().click({ trial: true })
    await leave()
    await panel().waitFor({ state: 'detached' })
  }
  await shows('Support')
})

test('a setting that can’t be written says so, and stays as it was', async () => {
  const { folder } = application()
  const refusal = toast('The setting could not be saved')
  // Files stand where each system wants a folder for what starts at login.
  const obstacles = ['.config', 'Library', 'AppData'].map((name) => join(folder, name))
  for (const obstacle of obstacles) await writeFile(obstacle, '')
  await page().getByRole('switch').click()
  await refusal.waitFor()
  expect(await page().getByRole('switch').isChecked()).toBe(false)
  for (const obstacle of obstacles) await rm(obstacle)
  await refusal.waitFor({ state: 'detached' })

  const company = join(folder, 'program/company')
  await rename(company, `${company} aside`)
  await page().getByRole('combobox').selectOption('German')
  await refusal.waitFor()
  await rename(`${company} aside`, company)
  expect(await page().getByRole('combobox').inputValue()).not.toBe('German')
})

test('start at login is kept', async () => {
  const isOn = () => page().getByRole('switch').isChecked()
  for (const wanted of [true, false]) {
    await page().getByRole('switch').click()
    await eventually(isOn).toBe(wanted)
    await tab('Macro').click()
    await shows('MacroFile')
    await tab('Support').click()
    await eventually(isOn).toBe(wanted)
  }
})

test('the keys that a calibration asks for do not end it, and a refusal is told', async () => {
  const steps = async () => (await commands(MAGNETIC)).filter((command) => /^1[ce] /.test(command))
  const calibrate = async () => {
    await button('Start calibration').click()
    await button('Confirm').click()
  }
  await select('K68 2057')
  await tab('Support').click()
  await calibrate()
  const confirm = view('KeyCalibration').getByRole('button')
  await confirm.click({ trial: true })
  await press('Escape', 'Escape', 'Tab', 'Enter', ' ', 'F5')
  expect(await steps()).toEqual(['1c 01', '1c 00', '1e 01'])
  // The simulated keyboard's owner presses every key down.
  await eventually(() => view('KeyCalibration').locator('[data-done=true]').count()).toBe(68)
  await devices().fault(MAGNETIC, 'refuse', { command: 0x1e })
  await confirm.click()
  await toast('Read device error').waitFor()
  await toast('Read device error').waitFor({ state: 'detached' })
  await confirm.click()
  await confirm.waitFor({ state: 'detached' })
  await eventually(steps).toEqual(['1e 00'])

  await devices().fault(MAGNETIC, 'refuse', { command: 0x1c })
  await calibrate()
  await toast('Read device error').waitFor()
  await idle()
  expect(await view('KeyCalibration').count()).toBe(0)
})

test('the page starts again in the language that is chosen', async () => {
  await page().getByRole('combobox').selectOption('German')
  await eventually(() => page().locator('html').getAttribute('lang')).toMatch(/^de/)
  await page().getByRole('heading', { name: 'Willkommen beim' }).waitFor()
  expect(application().pageErrors).toEqual([])
})
