import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Locator } from 'playwright-core'
import { expect } from 'vitest'
import type { State } from '../../src/standIn/bus.ts'
import type { Application } from './application.ts'
import { retry } from './display.ts'

export const MAGNETIC = 'qv500_k68_2057'

/** The state of the magnetic keyboard. It can be read after the application has ended, too. */
export const stateOf = ({ folder }: Application) =>
  (JSON.parse(readFileSync(join(folder, 'data/simulated-devices.json'), 'utf8')) as State).devices.find(
    ({ name }) => name === MAGNETIC,
  )

/** The modes that keep it from typing. */
export const modesOf = (application: Application) => stateOf(application)?.modes

/** From the welcome screen to a tab of the magnetic keyboard. */
export async function openMagnetic({ page }: Application, tab: string) {
  await page.getByRole('button', { name: 'Click to enter Configuration' }).click()
  await page.getByRole('button', { name: 'K68 2057' }).click()
  await page.getByRole('tab', { name: tab }).click()
}

export async function startTravelTest(application: Application, click = (target: Locator) => target.click()) {
  for (const name of ['StrokeSetting', 'Start simulation testing'])
    await click(application.page.getByRole('button', { name }))
  await retry(() => expect(modesOf(application)).toEqual(['travel test']))
}
