import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { eventually, userOfApplication } from './user.ts'

const KEYBOARD = 'qv200_k104_0534'
const MOUSE = 'common_mouse'

const { application, devices, page, button, view, idle, toast, enter, select, commands } = userOfApplication()

const key = (name: string) => page().getByRole('main').getByRole('button', { name, exact: true })
const selected = () => page().getByRole('contentinfo').innerText()

async function assign(name: string, typed: string) {
  await key(name).click()
  await view('KeySetting').getByRole('textbox').press(typed)
  await button('Confirm').click()
  await eventually(() => key(name).getAttribute('aria-description')).toBe(typed.toUpperCase())
  await idle()
}

test('a key goes to the layer that was chosen, although the keyboard does not confirm it', async () => {
  await enter()
  await assign('A', 'b')
  const first = await devices().memory(KEYBOARD, 'matrix/0')
  await devices().fault(KEYBOARD, 'silence', { command: 0x85 })
  await page().getByRole('main').getByRole('combobox').selectOption('Layer_2')
  await eventually(() => key('A').getAttribute('aria-description')).toBeNull()
  await assign('C', 'd')
  expect(await devices().memory(KEYBOARD, 'matrix/0')).toEqual(first)
  expect(await devices().memory(KEYBOARD, 'matrix/1')).not.toEqual(await devices().memory(KEYBOARD, 'matrix/2'))
})

test('a profile whose light is refused does not pass for applied', async () => {
  await devices().fault(KEYBOARD, 'refuse', { command: 7 })
  await page().getByRole('contentinfo').getByRole('button').last().click()
  await button('+ Add').click()
  await toast('Read device error').waitFor()
  await idle()
  expect(await selected()).toMatch(/Configure:\s+K104 0534/)
  await page().keyboard.press('Escape')
})

test('a keyboard that is pulled during its reset leaves the next one its settings', async () => {
  const travels = JSON.stringify([{ mode: 'normal', option: 'normal', original: 22, travel: 12, liftTravel: 12 }])
  await page().evaluate((list) => localStorage.setItem('2057_0_MAGNETISM_MODES', list), travels)
  await commands(KEYBOARD)
  await page().getByRole('contentinfo').getByRole('button', { name: 'Reset' }).click()
  await eventually(() => commands(KEYBOARD)).toContain('02 00')
  await devices().unplug(KEYBOARD)
  await eventually(selected).not.toContain('K104 0534')
  await select('K68 2057')
  expect(await page().evaluate(() => localStorage.getItem('2057_0_MAGNETISM_MODES'))).toBe(travels)
})

test('the colours of a mouse that were not answered are not written over', async () => {
  await devices().fault(MOUSE, 'silence', { command: 0x94 })
  await select('Mouse')
  const toFront = page().getByRole('button', { name: /top DPI 2$/i })
  await toast('Read device error').waitFor()
  await commands(MOUSE)
  await toFront.click()
  await eventually(() => commands(MOUSE)).toContain('94 00')
  await idle()
  expect(await devices().memory(MOUSE, 'dpiColours')).toBeUndefined()
  await toFront.click()
  await eventually(async () => (await devices().memory(MOUSE, 'dpiColours'))?.slice(0, 6)).toEqual([
    0, 255, 0, 255, 0, 0,
  ])
})

test('the first press on the levels of a mouse that was not read has it read, and changes nothing', async () => {
  const isThirdOn = () => page().getByRole('checkbox', { name: '3', exact: true }).isChecked()
  const tickThird = () => page().locator('label').getByText('3', { exact: true }).click()
  const levels = await devices().memory(MOUSE, 'dpi/0')
  await select('K68 2057')
  await devices().fault(MOUSE, 'silence', { command: 0x85, times: 2 })
  await select('Mouse')
  expect(await isThirdOn()).toBe(false)
  await tickThird()
  await eventually(isThirdOn).toBe(true)
  await idle()
  expect(await devices().memory(MOUSE, 'dpi/0')).toEqual(levels)
  await tickThird()
  await eventually(isThirdOn).toBe(false)
})

test.runIf(process.platform === 'linux')(
  'a device service that is killed is started again, and the page goes on',
  async () => {
    const { processId } = application()
    const children = readFileSync(`/proc/${processId}/task/${processId}/children`, 'utf8').trim().split(' ')
    const service = children.find((child) => readFileSync(`/proc/${child}/cmdline`, 'utf8').includes('vex_driver'))
    process.kill(Number(service), 'SIGKILL')
    await toast('The device service has stopped').waitFor()
    await application().connectDevices()
    await enter()
    await assign('A', 'b')
  },
)
