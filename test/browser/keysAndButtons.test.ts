import { expect, test } from 'vitest'
import { hex, keyEntries } from './keyEntries.ts'
import { eventually, userOfApplication } from './user.ts'

const KEYBOARD = 'qv500_k63s_2121'
const MOUSE = 'common_mouse'
/** The position of the mouse's button 5, which only another program can make fire rapidly. */
const RAPID_FIRE_BUTTON = 4
const PAD = 'qv500_pad23r_2047'

const { application, devices, page, button, tab, toast, idle, enter, select, press } = userOfApplication()
const key = (name: string) => page().getByRole('main').getByRole('button', { name, exact: true })
const dialog = () => page().getByRole('dialog')
const field = () => dialog().getByRole('textbox')
const box = (name: string) => dialog().getByRole('checkbox', { name, exact: true })
const slider = (name: string) => page().getByRole('slider', { name })
const tick = (name: string) => page().locator('label').getByText(name, { exact: true }).click()
const choose = (name: string) => dialog().getByRole('button', { name, exact: true }).click()
const { positionOf, entryAt } = keyEntries(devices)

async function open(name: string) {
  await key(name).click()
  await dialog().waitFor()
}

async function plugAndSelect(model: string, name: string) {
  await devices().plug(model)
  await select(name)
}

test('every key can be part of a combination, which reopens as it was chosen', async () => {
  await enter()
  await plugAndSelect(KEYBOARD, 'K63S 2121')
  const at = await positionOf(KEYBOARD, '00 00 04 00')

  await open('A')
  await press('Escape')
  expect(await field().inputValue()).toBe('Esc')
  await tick('Ctrl')
  const keys = { Tab: 'Tab', Enter: 'Enter', ArrowLeft: '←', F5: 'F5', Space: '(space)' }
  for (const [pressed, shown] of Object.entries(keys)) {
    await press(pressed)
    expect(await field().inputValue()).toBe(shown)
  }
  await choose('Confirm')
  await eventually(() => entryAt(KEYBOARD, at)).toBe('00 e0 2c 00')

  // The list takes the key away again.
  await open('A')
  await tick('Alt')
  await choose('Choose a key')
  await tick('(space)')
  await choose('Confirm')
  await eventually(() => entryAt(KEYBOARD, at)).toBe('00 e0 e2 00')

  await open('A')
  expect(await field().inputValue()).toBe('')
  await devices().written(KEYBOARD)
  await choose('Confirm')
  await idle()
  expect(await devices().written(KEYBOARD)).toEqual([])
  expect(await key('A').getAttribute('aria-description')).toBe('Ctrl + Alt')
})

test('the dialog can be worked without a mouse', async () => {
  const at = await positionOf(KEYBOARD, '00 00 16 00')
  await key('S').press('Enter')
  await dialog().waitFor()
  await press('x', 'Shift+Tab', 'Space', 'Tab', 'Tab', 'Tab', 'Tab', 'Tab', 'Enter')
  await eventually(() => entryAt(KEYBOARD, at)).toBe('00 e3 1b 00')
  await idle()
  await press('Enter')
  await dialog().waitFor()
  await press('Tab', 'Escape')
  await dialog().waitFor({ state: 'detached' })

  // The key still has the focus when the mouse opens it again.
  await open('S')
  await press('Tab')
  expect(await field().inputValue()).toBe('Tab')
  await choose('Confirm')
})

test('a key takes a function, a mouse button or nothing, and one that was refused stays as it was', async () => {
  const at = await positionOf(KEYBOARD, '00 00 07 00')
  await open('D')
  await choose('Media')
  await tick('Volume Plus')
  await choose('Confirm')
  await eventually(() => entryAt(KEYBOARD, at)).toBe('03 00 e9 00')

  await open('D')
  expect(await box('Volume Plus').isChecked()).toBe(true)
  await choose('Mouse')
  await tick('MouseRight')
  await choose('Confirm')
  await eventually(() => entryAt(KEYBOARD, at)).toBe('01 00 f1 00')

  await open('D')
  await tick('Disable Key')
  expect(await box('MouseRight').isChecked()).toBe(false)
  await devices().fault(KEYBOARD, 'refuse', { command: 0x13 })
  await choose('Confirm')
  await toast('Read device error').waitFor()

  await open('D')
  expect(await box('MouseRight').isChecked()).toBe(true)
  await tick('Disable Key')
  await choose('Confirm')
  await eventually(() => entryAt(KEYBOARD, at)).toBe('00 00 00 00')

  await open('D')
  await tick('Disable Key')
  await choose('Confirm')
  await eventually(() => entryAt(KEYBOARD, at)).toBe('00 00 07 00')
})

test('each layer and each part of a split space bar has its own assignment; Fn has none', async () => {
  const matrix = () => devices().memory(KEYBOARD, 'matrix/0')
  const before = await matrix()
  const at = await positionOf(KEYBOARD, '00 00 2c 00', 2)
  const assign = async (pressed: string) => {
    await key('(space)').nth(2).click()
    await dialog().waitFor()
    await press(pressed)
    await choose('Confirm')
  }
  const tips = () => key('(space)').evaluateAll((keys) => keys.map((one) => one.getAttribute('aria-description')))

  await page().getByRole('combobox', { name: 'Layer' }).selectOption('Layer_2')
  await assign('b')
  await eventually(() => entryAt(KEYBOARD, at, 'matrix/1')).toBe('00 00 05 00')
  await eventually(tips).toEqual([null, null, 'B', null])
  expect(await key('A').getAttribute('aria-description')).toBeNull()

  await page().getByRole('switch', { name: 'FnLayer' }).click()
  await assign('c')
  await eventually(() => entryAt(KEYBOARD, at, 'fn/0')).toBe('00 00 06 00')
  await page().getByRole('switch', { name: 'FnLayer' }).click()
  await eventually(tips).toEqual([null, null, 'B', null])
  expect(await matrix()).toEqual(before)

  await key('FN').click()
  await toast('The system key cannot be modified').waitFor()
  expect(await dialog().count()).toBe(0)
})

test('a sensitivity that the keyboard refused leaves the slider', async () => {
  const sensitivity = slider('Key Sensitivity')
  await idle()
  await sensitivity.press('End')
  await eventually(() => devices().memory(KEYBOARD, 'deBounce')).toEqual([10])
  await idle()
  await devices().fault(KEYBOARD, 'refuse', { command: 0x11 })
  await sensitivity.click({ position: { x: 10, y: 10 } })
  await eventually(() => sensitivity.inputValue()).toBe('10')
  await idle()
  await press('Shift+Tab', 'Tab', 'ArrowLeft')
  await eventually(() => devices().memory(KEYBOARD, 'deBounce')).toEqual([9])
})

test('the keyboard is told to find out its system by itself, and to stop that', async () => {
  for (const held of [1, 0]) {
    await page().getByRole('switch', { name: 'Automatic identification system', checked: !held }).click()
    await eventually(() => devices().memory(KEYBOARD, 'autoSystem')).toEqual([held])
  }
})

test('a knob takes no macro that plays while a key is held', async () => {
  await tab('Macro').click()
  await button('+ New Macro').click()
  await button('Macro_1').waitFor()
  await tab('Main').click()
  await plugAndSelect(PAD, 'PAD23R 2047')
  const at = await positionOf(PAD, '03 00 e9 00')

  await open('U+')
  await choose('Macro')
  await tick('Macro_1')
  await toast('The knob disables').waitFor()
  await choose('Combination')
  await press('ArrowUp')
  await choose('Confirm')
  await eventually(() => entryAt(PAD, at)).toBe('00 00 52 00')
})

test('the dialog and its capture go with their device', async () => {
  await open('U+')
  await devices().unplug(PAD)
  await dialog().waitFor({ state: 'detached' })
  await idle()
  await tab('Macro').press('Enter')
  await button('Macro_1').waitFor()
})

test('a mouse button takes the macro that the knob refused', async () => {
  await devices().overwrite(MOUSE, 'matrix/0', 4 * RAPID_FIRE_BUTTON, [11, 4, 20, 3])
  await select('commonMouse')
  await tab('Main').click()
  await open('3 MouseMiddle')
  await choose('Macro')
  await tick('Macro_1')
  await choose('Mouse')
  await choose('Macro')
  expect(await box('Macro_1').isChecked()).toBe(true)
  const middle = await positionOf(MOUSE, '00 00 f2 00')
  await choose('Confirm')
  await eventually(() => entryAt(MOUSE, middle)).toBe('09 02 00 00')
  await open('3 MouseMiddle: Macro')
  await choose('Reset')
  await eventually(() => entryAt(MOUSE, middle)).toBe('00 00 f2 00')
})

/** Once the page is at rest, it shows the levels that the mouse holds. */
async function expectLevels(levels: number[]) {
  const held = async () => {
    const bytes = Buffer.from((await devices().memory(MOUSE, 'dpi/0')) ?? [])
    return levels.map((_, level) => bytes.readUInt16LE(4 * level))
  }
  await eventually(held).toEqual(levels)
  await idle()
  await eventually(async () => (await page().locator('.dpi-value').allInnerTexts()).map(Number)).toEqual(levels)
}

test('the levels of a mouse are set, switched off, ordered and reset, and a refused one leaves its slider', async () => {
  await idle()
  await slider('DPI 1').press('End')
  await tick('2')
  await expectLevels([12400, 0, 1600, 2400, 3200, 4800, 6400, 12000])

  await devices().fault(MOUSE, 'refuse', { command: 0x0a })
  await slider('DPI 3').press('Home')
  await toast('Read device error').waitFor()
  await eventually(() => slider('DPI 3').getAttribute('aria-valuetext')).toBe('1600')

  await button('Move to top DPI 3').click()
  await expectLevels([1600, 12400, 0, 2400, 3200, 4800, 6400, 12000])
  await eventually(async () => hex(await devices().memory(MOUSE, 'dpiColours'))).toMatch(/^00 00 ff ff 00 00 00 ff 00/)
  await button('Choose a colour DPI 2').click()
  await button('#ffff00').click()
  await eventually(async () => hex(await devices().memory(MOUSE, 'dpiColours'))).toMatch(/^00 00 ff ff ff 00 00 ff 00/)
  await idle()
  await press('Escape')
  await button('Descending ↑').click()
  await expectLevels([12400, 12000, 6400, 4800, 3200, 2400, 1600, 0])
  await page().getByRole('main').getByRole('button', { name: 'Reset' }).click()
  await expectLevels(Array(8).fill(6300))

  await tick('250Hz')
  await eventually(() => devices().memory(MOUSE, 'reportRate/0')).toEqual([4])
})

test('a mouse button becomes a key', async () => {
  const at = await positionOf(MOUSE, '00 00 f1 00')
  await open('2 MouseRight')
  await press('q')
  await choose('Confirm')
  await eventually(() => entryAt(MOUSE, at)).toBe('00 00 14 00')
})

test('rapid fire takes another key, and keeps its pace and count', async () => {
  await open('5: System Key')
  expect(await field().inputValue()).toBe('A')
  expect(await dialog().innerText()).not.toMatch(/\p{Script=Han}/u)
  // The other tab's field takes keys as this one does.
  await choose('Combination')
  await press('Tab')
  expect(await field().inputValue()).toBe('Tab')
  await choose('Media')
  await press('b')
  await choose('Confirm')
  await eventually(() => entryAt(MOUSE, RAPID_FIRE_BUTTON)).toBe('0b 05 14 03')
})

test('the sensor keeps its other settings when one changes', async () => {
  const sensor = async () => (await devices().memory(MOUSE, 'sensor'))?.slice(0, 7)
  await button('SENSOR').click()
  await idle()
  await slider('Y Sensitivity').press('ArrowRight')
  await tick('AngleSnap')
  await eventually(sensor).toEqual([50, 51, 10, 10, 10, 1, 1])

  await button('CPI').click()
  await button('SENSOR').click()
  await eventually(() => slider('Y Sensitivity').getAttribute('aria-valuetext')).toBe('51')
  expect(await page().getByRole('checkbox', { name: 'AngleSnap' }).isChecked()).toBe(true)
  expect(application().pageErrors).toEqual([])
})
