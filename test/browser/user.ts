import { afterAll, beforeAll, expect } from 'vitest'
import { Application } from './application.ts'
import { hex } from './keyEntries.ts'

/** Keyboards take their time. */
export const eventually = <T>(read: () => T | Promise<T>): ReturnType<typeof expect.poll<T>> =>
  expect.poll(read, { timeout: 60_000 })

/** Starts the application for the tests of a file. What is answered finds things on its page as a user does. */
export function userOfApplication() {
  let application: Application
  beforeAll(async () => {
    application = await Application.start()
  })
  afterAll(() => application?.close())

  const page = () => application.page
  const button = (name: string) => page().getByRole('button', { name, exact: true })
  const tab = (name: string) => page().getByRole('tab', { name, exact: true })
  const view = (name: string) => page().locator(`[data-view="${name}"]`)
  /** Keys don't wait for the loading layer as clicks do. */
  const idle = () => page().locator('[aria-busy]').waitFor({ state: 'detached' })
  return {
    application: () => application,
    devices: () => application.devices,
    page,
    button,
    tab,
    view,
    idle,
    shows: (name: string) => view(name).waitFor({ state: 'attached' }),
    toast: (text: string) => page().locator('.Toastify__toast', { hasText: text }).first(),
    enter: () => button('Click to enter Configuration').click(),
    async select(device: string) {
      await page().getByRole('group', { name: 'Device' }).getByRole('button', { name: device }).click()
      await page().getByRole('contentinfo').getByText(device).first().waitFor()
      await idle()
    },
    /** Takes an entry of a list, and waits for what the page does about it. */
    async choose(list: string, label: string) {
      await page().getByRole('combobox', { name: list, exact: true }).selectOption({ label })
      await idle()
    },
    async press(...keys: string[]) {
      for (const key of keys) await page().keyboard.press(key)
    },
    /** The first two bytes, as "1e 01", of the reports that reached the device since it was last asked. */
    async commands(device: string) {
      return (await application.devices.written(device)).map((report) => hex(report.slice(0, 2)))
    },
  }
}
