import { afterAll, beforeAll, describe, expect, test } from 'vitest'
import { LightType } from '../../src/contract/driver.ts'
import { Application } from './application.ts'
import { Display, retry, withoutDisplay } from './display.ts'

describe.skipIf(withoutDisplay)('lights that follow the real sound and screen, on a page that runs on Windows', () => {
  const KEYBOARD = 'qv200_k104_0534'
  const [MUSIC_FRAME, SCREEN_COLOUR] = [13, 14]
  const MUSIC = 'Music Follow(EDM)'
  const TITLE = ['--name', '^Configurator$']
  const NOTICE = ['--name', 'is sharing your screen']

  let display: Display
  let application: Application
  beforeAll(async () => {
    display = await Display.start()
    display.launch('pulseaudio', '-n --exit-idle-time=-1 -L module-native-protocol-unix -L module-null-sink')
    await retry(() => display.run('pactl', 'load-module', 'module-sine', 'frequency=1000'))
    application = await Application.start({ display, platform: 'win32' })
    await application.page.getByRole('button', { name: 'Click to enter Configuration' }).click()
    await application.page.getByRole('tab', { name: 'Lighting' }).click()
  })
  afterAll(async () => {
    await application?.close()
    await display?.close()
  })

  const list = (name: string) => application.page.getByRole('combobox', { name, exact: true })
  async function choose(name: string, label: string) {
    await list(name).click({ trial: true })
    await list(name).selectOption(label === (await effect()) ? { value: label } : { label })
  }
  const effect = () => list('Model').locator('option:checked').textContent()
  const told = (text: string) => application.page.getByText(text).first().waitFor()
  const sharesNothing = () => retry(async () => expect(await display.windows(...NOTICE)).toEqual([]))

  /** Waits for a report of this kind that passes the check. */
  const arrives = (command: number, check: (report: number[]) => void) =>
    retry(async () => {
      const report = (await application.devices.written(KEYBOARD)).findLast(([first]) => first === command)
      if (!report) throw new Error(`No report ${command} has come.`)
      check(report)
    })
  /** 1000 Hz lie in the middle of the 32 levels, which begin at byte 8. */
  const hearsTheTone = () =>
    arrives(MUSIC_FRAME, (frame) => expect([frame[8], Math.max(...frame.slice(20, 30)), frame[39]]).toEqual([0, 6, 0]))
  const sees = (...colour: number[]) =>
    arrives(SCREEN_COLOUR, ([, ...sent]) => {
      for (const [at, part] of colour.entries()) expect(Math.abs((sent[at] ?? 0) - part), `${sent}`).toBeLessThan(20)
    })

  test('music flows without a question; ended from outside, it starts again', async () => {
    await choose('Model', MUSIC)
    await hearsTheTone()

    await retry(async () => {
      const { x, y, width, height } = await display.windowOf(...NOTICE)
      // "Stop sharing", which takes no click in its first moments.
      await display.clickAt(x + width - 110, y + height / 2)
      await application.page.getByText('Screen or sound is not shared').waitFor({ timeout: 6000 })
    })
    await application.devices.written(KEYBOARD)
    await choose('Model', MUSIC)
    await hearsTheTone()
  })

  test('a spectrum that stands still is captured anew, and a hidden window stays hidden', async () => {
    const { page } = application
    const [window = ''] = await display.windows(...TITLE)
    const raise = () => display.run('xdotool', 'windowactivate', '--sync', window)
    // The browser raises the window for a capture, but the window manager doesn't always let it.
    let isRaised = false
    await page.exposeFunction('raise', () => raise().then(() => (isRaised = true)))
    await display.run('xdotool', 'windowminimize', '--sync', window)
    await page.evaluate(`{
      AnalyserNode.prototype.getByteFrequencyData = (bytes) => bytes.fill(1)
      const { mediaDevices } = navigator
      mediaDevices.getDisplayMedia = (options) => {
        delete mediaDevices.getDisplayMedia
        return raise().then(() => mediaDevices.getDisplayMedia(options))
      }
    }`)
    await retry(async () => expect([isRaised, await display.windows(...TITLE)]).toEqual([true, []]))
    await application.devices.written(KEYBOARD)
    await arrives(MUSIC_FRAME, () => {})
    await raise()
  })

  test('the device service streams the screen, and the capture of the music ends', async () => {
    await choose('Model', 'Light Shadow')
    await sharesNothing()
    await retry(async () =>
      expect(await application.devices.devices()).toContainEqual(
        expect.objectContaining({ name: KEYBOARD, lightStream: LightType.SCREEN }),
      ),
    )
  })

  test('the page sends the mean colour of the screen', async () => {
    await display.run('xsetroot', '-solid', 'white')
    await choose('Light shadow drive', 'LT Native')
    // The dark window covers more than half of it.
    await sees(130, 130, 130)
    await choose('Model', 'Always On')
    await sharesNothing()
  })

  test('of several screens it follows the chosen one, after a question that it explains', async () => {
    // A virtual display is one screen to the browser. Here it counts as two: the strip above the window, and the rest.
    await application.page.evaluate(({ width, height }) => {
      const screens = [
        { left: 0, top: 100, width, height: height - 100 },
        { left: 0, top: 0, width, height: 100 },
      ]
      Object.defineProperty(screen, 'isExtended', { value: true })
      Object.assign(window, { getScreenDetails: async () => ({ screens }) })
    }, Display.size)
    await display.run('xsetroot', '-solid', 'red')
    await choose('Model', 'Light Shadow')
    await told('When the browser asks')
    await retry(async () => {
      await display.press('Return')
      expect(await display.windows(...NOTICE)).toHaveLength(1)
    })
    await sees(110, 20, 20)
    await choose('Options', 'Screen2')
    await sees(255, 0, 0)
  })

  test('a refused capture leaves the effect alone; without a speaker it is given up', async () => {
    const { page } = application
    await page.evaluate(() => {
      navigator.mediaDevices.getDisplayMedia = () => {
        Reflect.deleteProperty(navigator.mediaDevices, 'getDisplayMedia')
        return Promise.reject(new DOMException('Permission denied', 'NotAllowedError'))
      }
    })
    await choose('Model', MUSIC)
    await told('Screen or sound is not shared')
    expect(await effect()).toBe(MUSIC)

    await display.run('pactl', 'unload-module', 'module-null-sink')
    await choose('Model', MUSIC)
    await told('No speaker detected')
    expect(await effect()).toBe('Always On')
    expect(application.pageErrors).toEqual([])
  })

  test('the page’s cross ends the application', async () => {
    await display.click(application.page.getByRole('banner').getByRole('button', { name: 'Close' }))
    expect(await application.ended).toBe(0)
    expect(await display.windows(...TITLE)).toEqual([])
  })
})
