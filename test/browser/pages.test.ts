import { afterAll, beforeAll, expect, test } from 'vitest'
import { Application } from './application.ts'

let application: Application
beforeAll(async () => {
  application = await Application.start()
})
afterAll(() => application?.close())

test('every page of every connected device opens', async () => {
  const { page, pageErrors } = application
  await page.getByRole('button', { name: 'Click to enter Configuration' }).click()
  const opened: Record<string, (string | null)[]> = {}
  for (const device of await page.getByRole('group', { name: 'Device' }).getByRole('button').all()) {
    await device.click()
    const views: (string | null)[] = []
    opened[(await device.getAttribute('aria-label')) ?? ''] = views
    await page.locator('[aria-busy]').waitFor({ state: 'detached' })
    for (const tab of await page.getByRole('tab').all()) {
      await tab.click()
      await page.locator('[aria-busy]').waitFor({ state: 'detached' })
      views.push(await page.getByRole('main').locator('[data-view]').first().getAttribute('data-view'))
    }
  }
  const last = ['UserCenter', 'Support']
  const keyboard = ['KeyboardHome', 'RGBLight', 'MacroFile', 'ConfigScheme', ...last]
  expect(opened).toEqual({
    'K104 0534': keyboard,
    'K68 2057': [
      'KeyboardHome',
      'MagnetismSetting',
      'RGBLight',
      'MacroFile',
      'KeyboardLed',
      'ConfigScheme',
      'PNGSchemes',
      ...last,
    ],
    'K84 0538': keyboard,
    'K61 1199': keyboard,
    commonMouse: ['MouseHome', 'WheelLight', 'MacroFile', 'ConfigScheme', ...last],
  })
  expect(pageErrors).toEqual([])
})
