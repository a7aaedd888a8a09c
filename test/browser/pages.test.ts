import { readFile, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { companyConfigPath } from '../../src/desktop/appConfig.ts'
import { eventually, userOfApplication } from './user.ts'

const { application, devices, page, button, tab, view, shows, idle, toast, enter, select, press } = userOfApplication()

const shared = ['ConfigScheme', 'MacroScheme']
const last = [['UserCenter'], ['Support']]
const withScreen = [['MacroFile'], ['KeyboardLed', 'LedList'], shared, ['PNGSchemes'], ...last]
/** The views of each tab's sub pages. */
const pagesOf: Record<string, string[][]> = {
  'K68 2057': [['KeyboardHome'], ['MagnetismSetting'], ['RGBLight', 'KeyboardSleep'], ...withScreen],
  'K98D 2061': [['KeyboardHome'], ['RGBLight', 'LEDRGBLight', 'KeyboardSleep'], ...withScreen],
  'K61C 2167': [
    ['KeyboardHome'],
    ['RGBLight', 'KeyboardSleep', 'UserLightList'],
    ['MacroFile'],
    shared,
    ['LightImgSchemes'],
    ...last,
  ],
  commonMouse: [['MouseHome', 'Sensor'], ['WheelLight'], ['MacroFile'], shared, ...last],
}

test('a page whose code does not come, or that throws, says so in its place', async () => {
  for (const model of [2061, 2167]) await devices().plug(model)
  await enter()
  await page().route('**/MacroFile-*.js', (route) => route.abort(), { times: 1 })
  await tab('Macro').click()
  await page().getByRole('main').getByText('This page could not be shown').waitFor()
  await button('Try again').click()
  await application().connectDevices()
  await enter()
  await tab('Macro').click()
  await shows('MacroFile')

  // The list of lighting effects can't be drawn without this.
  await page().evaluate('window.createElement = document.createElement')
  await page().evaluate(`document.createElement = function (name) {
    if (name === 'select') throw new Error('Broken on purpose')
    return window.createElement.call(this, name)
  }`)
  await tab('Lighting').click()
  await shows('Failure')
  await tab('Macro').click()
  await shows('MacroFile')
  await tab('Lighting').click()
  await shows('Failure')
  await page().evaluate('delete document.createElement')
  await button('Try again').click()
  await shows('RGBLight')

  await page().evaluate('void Promise.reject(new Error("Dropped on purpose"))')
  await toast('Unable to complete the request!').waitFor()
  application().pageErrors.length = 0
})

test('every sub page of every tab opens', async () => {
  for (const [device, pages] of Object.entries(pagesOf)) {
    await select(device)
    expect(await page().getByRole('tab').count(), device).toBe(pages.length)
    for (const [place, views] of pages.entries()) {
      await page().getByRole('tab').nth(place).click()
      const subTabs = page().locator('.sub-tabs button')
      expect(Math.max(await subTabs.count(), 1), `${device} ${views}`).toBe(views.length)
      for (const [subPlace, name] of views.entries()) {
        if (views.length > 1) await subTabs.nth(subPlace).click()
        await shows(name)
      }
    }
  }
  expect(application().pageErrors).toEqual([])
})

test('the arrows move among the tabs', async () => {
  await tab('Main').click()
  await idle()
  await press('ArrowLeft', 'Enter')
  await shows('Support')
})

test.runIf(process.platform === 'linux')('the shop of a company turns its slides and opens their pages', async () => {
  const { folder } = application()
  const config = companyConfigPath(join(folder, 'program'))
  const shopSlides = [
    { img: 'default_logo.png', url: 'example.com/a' },
    { img: new URL('/company/icon.png', page().url()).href, url: 'example.com/b' },
    { img: 'gone.png', url: 'example.com/c' },
  ]
  await writeFile(config, JSON.stringify({ ...JSON.parse(await readFile(config, 'utf8')), shop: true, shopSlides }))
  await writeFile(join(folder, 'xdg-open'), '#!/bin/sh\necho "$1" > ~/opened', { mode: 0o755 })
  for (const { name } of (await devices().devices()).slice(1)) await devices().unplug(name)
  await page().clock.install()
  await page().reload()
  await enter()
  await tab('shop').click()

  await button('Mouse').click()
  expect(await view('Shop').getByRole('button', { pressed: true }).allInnerTexts()).toEqual(['Mouse'])
  const hasPicture =
    'document.querySelectorAll(".shop-slide").values().map((slide) => slide.firstChild.naturalWidth > 0)'
  await eventually(() => page().evaluate(`[...${hasPicture}]`)).toEqual([true, true, false])

  const shown = () => page().locator('.shop-slide:not([inert])')
  const shownAfter = async (time: number) => {
    await page().clock.runFor(time)
    return shown().getAttribute('aria-label')
  }
  await page().clock.pauseAt(Date.now() + 60_000)
  await button('2').click()
  await button('1').click()
  expect(await shownAfter(2900)).toBe('example.com/a')
  await page().clock.runFor(100)
  await eventually(() => shown().getAttribute('aria-label')).toBe('example.com/b')
  await button('2').click()
  await page().locator('.shop-slides[aria-live="polite"]').waitFor()
  expect(await shownAfter(10_000)).toBe('example.com/b')
  await shown().click()
  await eventually(() => readFile(join(folder, 'opened'), 'utf8').catch(() => '')).toBe('https://example.com/b\n')
})
