/*
 * Reassigns one key through the page's dialog and follows the change in two places, the keyboard's
 * matrix in memory and the description of the key on the page. Both have to show it before and
 * after a restart, until Reset takes it back. The position found at the start is what the later
 * reads are compared with.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { Application } from './application.ts'
import { eventually } from './user.ts'

const KEYBOARD = 'qv200_k104_0534'
/** Usages of the HID keyboard page. */
const A = 4
const B = 5

let application: Application
beforeAll(async () => {
  application = await Application.start()
})
afterAll(() => application?.close())

const key = (name: string) => application.page.getByRole('main').getByRole('button', { name, exact: true })
const dialog = () => application.page.getByRole('dialog')
const enter = () => application.page.getByRole('button', { name: 'Click to enter Configuration' }).click()

/** Where the keyboard holds a usage as a plain key. */
async function positionsOf(usage: number) {
  const matrix = (await application.devices.memory(KEYBOARD, 'matrix/0')) ?? []
  // An entry is four bytes long, so bytes 8 to 11 reading 0,0,4,0 put usage 4 at position 2. A
  // missing matrix gives no positions.
  return [...Array(matrix.length / 4).keys()].filter(
    (at) => matrix.slice(at * 4, at * 4 + 4).join() === `0,0,${usage},0`,
  )
}

test('a reassigned key stays so until it is reset', async () => {
  // The default of -1 makes a missing key fail at the next line, and not later as an undefined
  // position.
  const [home = -1] = await positionsOf(A)
  expect(home).toBeGreaterThanOrEqual(0)

  await enter()
  await key('A').click()

  await dialog().getByRole('textbox').press('b')
  await dialog().getByRole('button', { name: 'Confirm' }).click()
  await dialog().waitFor({ state: 'hidden' })
  await eventually(() => positionsOf(B)).toContain(home)
  await eventually(() => key('A').getAttribute('aria-description')).toBe('B')

  await application.restart()
  expect(await positionsOf(B)).toContain(home)
  await enter()
  await eventually(() => key('A').getAttribute('aria-description')).toBe('B')

  await key('A').click()
  await dialog().getByRole('button', { name: 'Reset' }).click()
  // Equality with the one position also demands that the reset leaves no second A behind.
  await eventually(() => positionsOf(A)).toEqual([home])
  await eventually(() => key('A').getAttribute('aria-description')).toBeNull()
  expect(application.pageErrors).toEqual([])
})
