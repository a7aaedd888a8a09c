import { expect, test } from 'vitest'
import { CheckSumType, DangleDevType } from '../../src/contract/driver.ts'
import { openTestDesktop } from '../support/desktop.ts'
import { eventually, userOfApplication } from './user.ts'

/** A keyboard with a light strip, sleep times and a screen that plays effects. */
const MODEL = 2061
const WITHOUT_METEOR = 2173

const { application, devices, page, button, tab, view, shows, idle, toast, enter, select, press, commands, choose } =
  userOfApplication()

let keyboard: string
const list = (name: string) => page().getByRole('combobox', { name, exact: true })
const shown = (name: string) => list(name).locator('option:checked').textContent()
const slider = (name: string) => page().getByRole('slider', { name })
const typedColour = () => page().getByRole('textbox', { name: 'Choose a colour' })

async function slide(name: string, key: 'ArrowLeft' | 'ArrowRight') {
  await idle()
  await slider(name).press(key)
  // Left, it writes without waiting for another tap.
  await slider(name).blur()
}
/** Mode, speed, brightness, option and colour of a light, or the sleep times. */
const holds = (block: string, length = 7, device = keyboard) =>
  eventually(async () => Buffer.from((await devices().memory(device, block)) ?? []).toString('hex', 0, length))

test('an effect goes to the keys with each of its controls, and comes back as it was left', async () => {
  keyboard = await devices().plug(MODEL)
  await devices().plug(WITHOUT_METEOR)
  await enter()
  await select(String(MODEL))
  await tab('Lighting').click()
  await shows('RGBLight')
  await choose('Model', 'Drift')
  await holds('light').toBe('04020408bcbcbc')
  await slide('Brightness', 'ArrowLeft')
  await slide('Speed', 'ArrowRight')
  await idle()
  await choose('Options', 'left')
  await holds('light').toBe('04010318bcbcbc')

  await button('Current Color').click()
  await typedColour().fill('#1234ff')
  await press('Enter')
  await holds('light').toBe('040103171234ff')
  await idle()
  expect(await typedColour().inputValue()).toBe('#1234ff')
  await press('Escape')

  await choose('Model', 'Always On')
  await holds('light', 1).toBe('01')
  // The screen runs Drift, too, with values of its own.
  await tab('Sketchpad').click()
  await eventually(() => shown('Screen mode')).toBe('Drift')
  await tab('Lighting').click()
  await shows('RGBLight')
  await choose('Model', 'Drift')
  await holds('light').toBe('040103171234ff')
  await button('Current Color').click()
  expect(await typedColour().inputValue()).toBe('#1234ff')
})

test('the picker sends one colour for a gesture, and goes back from one that is refused', async () => {
  await commands(keyboard)
  const field = page().locator('.picker-field')
  await field.hover()
  await page().mouse.down()
  await page().mouse.move(0, 0, { steps: 5 })
  // While the page is busy, the last movement and the release queue up and come together.
  const session = await page().context().newCDPSession(page())
  const corner = { x: 1250, y: 770, button: 'left', buttons: 1 } as const
  await Promise.all([
    page().evaluate(() => {
      for (const end = performance.now() + 200; performance.now() < end; );
    }),
    session.send('Input.dispatchMouseEvent', { type: 'mouseMoved', ...corner }),
    session.send('Input.dispatchMouseEvent', { type: 'mouseReleased', ...corner }),
  ])
  await page().mouse.up()
  await holds('light').toMatch(/^0401031700..ff$/)
  await idle()
  expect((await commands(keyboard)).filter((command) => command === '07 04')).toHaveLength(1)

  const ring = page().locator('.picker-ring')
  const { width = 0 } = (await ring.boundingBox()) ?? {}
  // Cyan lies at the left of the ring.
  await ring.click({ position: { x: 4, y: width / 2 } })
  await holds('light').toMatch(/^0401031700f.f.$/)
  await idle()

  const held = await typedColour().inputValue()
  await devices().fault(keyboard, 'refuse', { command: 0x07 })
  await button('#ff0000').click()
  await toast('').waitFor()
  await eventually(() => typedColour().inputValue()).toBe(held)
  await press('Escape')
  await page().getByRole('checkbox', { name: 'Dazzle' }).click()
  await holds('light', 4).toBe('04010318')
})

test('the light strip is set by itself, and a brightness that it refuses does not stay', async () => {
  await button('Light Strip').click()
  await shows('LEDRGBLight')
  await choose('Model', 'Dynamic breathing')
  await holds('sideLight', 3).toBe('020204')
  await devices().fault(keyboard, 'refuse', { command: 0x08 })
  await slide('Brightness', 'ArrowLeft')
  await idle()
  await eventually(() => slider('Brightness').inputValue()).toBe('4')
  await slide('Brightness', 'ArrowLeft')
  await holds('sideLight', 3).toBe('020203')
  await holds('light', 1).toBe('04')
})

test('a sleep time is written with the three others as they were', async () => {
  await button('Sleep').click()
  await choose('2.4G Light off', '5Mins')
  await choose('Bluetooth Light Off', 'Unlimited')
  await holds('sleep', 8).toBe('00002c0190069006')
  expect([await shown('2.4G Light off'), await shown('Bluetooth Sleep')]).toEqual(['5Mins', '28Mins'])
})

test('the display among the keys leads to the screen, whose active effect can be chosen again', async () => {
  await tab('Main').click()
  await view('KeyboardHome').getByRole('button', { name: 'Sketchpad' }).click()
  await shows('ScreenRGBLight')
  await slide('Brightness', 'ArrowLeft')
  await holds('screenLight', 3).toBe('040203')
  await idle()
  const clockIsSet = async () => (await commands(keyboard)).some((command) => command.startsWith('28'))
  await choose('Screen mode', 'Adjust screen time')
  await eventually(clockIsSet).toBe(true)
  await idle()
  await list('Screen mode').click()
  // The clock is the ninth of twelve.
  await press('End', 'ArrowUp', 'ArrowUp', 'ArrowUp', 'Enter')
  await eventually(clockIsSet).toBe(true)
  expect(await shown('Screen mode')).toBe('Adjust screen time')
})

test('the own picture of the screen keeps its motion when its light changes', async () => {
  await idle()
  await list('Screen mode').selectOption({ index: 12 })
  await idle()
  await commands(keyboard)
  await choose('Options', 'Right shift')
  await eventually(() => shown('Options')).toBe('Right shift')
  await choose('Options2', 'Neon')
  await eventually(() => shown('Options2')).toBe('Neon')
  expect((await commands(keyboard)).filter((command) => command.startsWith('2e'))).toEqual(['2e 01', '2e 21'])
})

test('an effect that the menu lacks is shown by its name', async () => {
  await idle()
  const { path = '' } = (await devices().devices()).find(({ id }) => id === WITHOUT_METEOR) ?? {}
  const other = await openTestDesktop({ devicePort: application().devicePort })
  const meteor = Uint8Array.from({ length: 64 }, (_, at) => [0x07, 18, 2, 4, 7][at] ?? 0)
  await other.desktop.deviceService.sendMsg(path, meteor, CheckSumType.BIT8, DangleDevType.DANGLEDEVTYPENONE)
  await other.close()
  await select(String(WITHOUT_METEOR))
  await tab('Lighting').click()
  await button('Lighting').click()
  await eventually(() => shown('Model')).toBe('Meteor')
})

test('the mouse takes its effect, brightness and colour', async () => {
  const mouse = (await devices().devices()).find(({ model }) => model.includes('mouse'))?.name ?? ''
  await select('commonMouse')
  await tab('Lighting').click()
  await shows('WheelLight')
  await choose('Model', 'Breath')
  await button('#00ff00').click()
  await holds('light', 7, mouse).toMatch(/^02......00ff00$/)
  expect(application().pageErrors).toEqual([])
})
