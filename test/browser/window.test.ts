import type { Page } from 'playwright-core'
import { afterAll, beforeAll, describe, expect, test } from 'vitest'
import { Application } from './application.ts'
import { Display, retry, withoutDisplay } from './display.ts'
import { MAGNETIC, modesOf, openMagnetic, startTravelTest, stateOf } from './magneticKeyboard.ts'

describe.skipIf(withoutDisplay)('the window on a display, with real keys and clicks', () => {
  const TITLE = ['--name', '^Configurator$']
  const LEFT = 1
  const RIGHT = 3
  const BACK = 8

  let display: Display
  let application: Application
  beforeAll(async () => {
    display = await Display.start()
    application = await Application.start({ display })
  })
  afterAll(async () => {
    await application?.close()
    await display?.close()
  })

  const button = (name: string) => application.page.getByRole('button', { name, exact: true })
  const click = (name: string) => display.click(button(name))
  /** All that its browser has open, whichever browser that is. */
  const windowsOfBrowser = async () => {
    const [own = ''] = await display.windows(...TITLE)
    return display.windows('--pid', await display.run('xdotool', 'getwindowpid', own))
  }
  const isShown = (shown: boolean) => retry(async () => expect(await display.windows(...TITLE)).toHaveLength(+shown))
  const pageSize = () => application.page.evaluate(() => [innerWidth, innerHeight])
  const typesAgain = () => retry(() => expect(modesOf(application)).toEqual([]))

  async function chooseInTray(entry: 'show' | 'hide' | 'exit') {
    const icon = await display.windowOf('--class', '^systray$')
    await display.clickAt(icon.x + icon.width / 2, icon.y + icon.height / 2)
    const { x, y, width, height } = await display.windowOf('--class', '^tray$')
    await display.clickAt(x + width / 2, y + height * { show: 0.2, hide: 0.5, exit: 0.8 }[entry])
  }

  async function clickOnFrame(sign: 'minimise' | 'cross') {
    const { x, y, width } = await display.windowOf(...TITLE)
    await display.clickAt(x + width - { minimise: 42, cross: 10 }[sign], y - 10)
  }

  test('it opens in the middle, and the page fills it', async () => {
    await retry(async () => expect(await pageSize()).toEqual([1220, 730]))
    const { x, y, width, height } = await display.windowOf(...TITLE)
    expect([width, height]).toEqual([1220, 730])
    // The frame is thicker above than below.
    expect(Math.hypot(x + width / 2 - Display.size.width / 2, y + height / 2 - Display.size.height / 2)).toBeLessThan(
      15,
    )
  })

  test('no key and no button is the browser’s, and a macro records them', async () => {
    const { page } = application
    const opened: Page[] = []
    page.context().on('page', (other) => opened.push(other))
    await click('Click to enter Configuration')
    const tab = page.getByRole('tab', { name: 'Macro' })
    for (const mouseButton of [LEFT, RIGHT, BACK]) await display.click(tab, mouseButton)
    await display.press('F5', 'F11', 'F12', 'F7', 'ctrl+r', 'ctrl+p', 'ctrl+f', 'ctrl+shift+c', 'ctrl+plus', 'ctrl+w')
    await display.press('shift+alt+p')

    await click('Start')
    await button('Stop').waitFor()
    await display.clickAt(Display.size.width / 2, 750, RIGHT)
    await display.press('F5')
    const events = page.locator('.event-tile').filter({ has: page.getByRole('img') })
    await retry(async () => expect(await events.allInnerTexts()).toEqual(['', '', 'F5', 'F5']))
    expect(await events.locator('img[src*=right_mouse_key]').count()).toBe(2)
    await click('Stop')
    await button('Start').waitFor()
    expect(await windowsOfBrowser()).toHaveLength(1)
    expect(await pageSize()).toEqual([1220, 730])
    expect(opened).toEqual([])
  })

  test('no other page stays in its browser, which grants captures without a question', async () => {
    const browser = await application.page.context().newCDPSession(application.page)
    const { targetId } = await browser.send('Target.createTarget', { url: 'about:blank' })
    await retry(async () =>
      expect((await browser.send('Target.getTargets')).targetInfos).not.toContainEqual(
        expect.objectContaining({ targetId }),
      ),
    )
    await retry(async () => expect(await windowsOfBrowser()).toHaveLength(1))
  })

  test('hidden by the tray, the frame or the page, it ends the travel test; the tray shows it again', async () => {
    await click('K68 2057')
    await display.click(application.page.getByRole('tab', { name: 'Magnetic' }))
    for (const hide of [() => chooseInTray('hide'), () => clickOnFrame('minimise'), () => click('Minimize')]) {
      await startTravelTest(application, (target) => display.click(target))
      await hide()
      await isShown(false)
      await typesAgain()
      await chooseInTray('show')
      await isShown(true)
    }
  })

  test('the frame’s cross ends the travel test, the tray and the application', async () => {
    await startTravelTest(application, (target) => display.click(target))
    await clickOnFrame('cross')
    expect(await application.ended).toBe(0)
    expect(modesOf(application)).toEqual([])
    expect(await display.windows('--class', '^systray$')).toEqual([])
  })

  test('the tray’s exit ends the calibration and the application', async () => {
    await application.restart()
    await openMagnetic(application, 'Support')
    await click('Start calibration')
    await click('Confirm')
    await retry(() => expect(modesOf(application)).toEqual(['calibration']))
    await chooseInTray('exit')
    expect(await application.ended).toBe(0)
    expect(modesOf(application)).toEqual([])
    await isShown(false)
  })

  test('during a flash the frame’s cross asks first, and the tray’s exit waits for the keyboard', async () => {
    await application.restart()
    const { page, devices } = application
    await devices.offer('firmware', 'v106')
    // The boot loader takes its time over the first answer.
    await devices.fault(MAGNETIC, 'delay', { command: 0xba, ms: 10_000 })
    await openMagnetic(application, 'Support')
    await click('Upgrade Firmware')
    await click('Update')
    await retry(() => expect(stateOf(application)?.inBootLoader).toBe(true))

    const question = page.waitForEvent('dialog')
    await clickOnFrame('cross')
    await (await question).dismiss()
    await chooseInTray('exit')
    expect(await application.ended).toBe(0)
    expect(stateOf(application)?.inBootLoader).toBe(false)
  })
})
