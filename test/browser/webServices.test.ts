import { readdir } from 'node:fs/promises'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { eventually, userOfApplication } from './user.ts'

const SCREEN = 'qv500_k66_2269'

const { application, devices, page, button, tab, view, shows, toast, enter, select } = userOfApplication()

/** What the reports with this command carry from their byte 8 on. */
const sent = async (command: number, length: number) =>
  (await devices().written(SCREEN)).filter(([id]) => id === command).map((report) => report.slice(8, 8 + length))

test("the weather and the time reach a keyboard's screen", async () => {
  await enter()
  await select('K66 2269')
  await tab('Sketchpad').click()
  await button('Upload file').click()
  const weather = page().getByRole('region', { name: 'Enter the city name' })
  const ask = async (city: string) => {
    await weather.getByRole('textbox').fill(city)
    await weather.getByRole('button').click()
  }
  await ask('123')
  await toast('Please enter the correct city name').waitFor()
  await ask('Oslo')
  await toast('25℉').waitFor()
  await eventually(() => sent(0x2a, 1)).toEqual([[25]])

  await button('Adjust screen time').click()
  const year = new Date().getFullYear()
  await eventually(() => sent(0x28, 2)).toEqual([[year >> 8, year & 0xff]])
  expect(await devices().webAsked()).toContain('/clock')
})

test('a new application and device service stay on offer after a damaged download, and run after the restart', async () => {
  for (const { name } of (await devices().devices()).slice(1)) await devices().unplug(name)
  await page().getByRole('contentinfo').getByText('K104 0534').first().waitFor()
  await devices().offer('application', '260.3.0')
  await devices().offer('service', 'v188')
  await tab('Support').click()
  // With all devices on cables, the silent checks look at the firmware too.
  await eventually(() => view('Support').locator('.red-dot').count()).toBe(2)

  await devices().webFault('/upgrade/files', 'damage')
  await button('Check Update').click()
  await button('Confirm').click()
  await toast('The upgrade file is damaged').waitFor()
  await button('Confirm').click()
  await toast('will automatically restart').waitFor()
  await shows('Progress')

  await application().followRestart()
  await enter()
  await tab('Support').click()
  await view('Support').getByText('260.3.0').waitFor()
  const kept = await readdir(join(application().folder, 'data'))
  expect(kept.filter((name) => name.startsWith('vex_driver'))).toEqual(['vex_driver_v188'])
  await button('Check Update').click()
  await toast('already the latest version').waitFor()
  expect(application().pageErrors).toEqual([])
})
