import { beforeAll, expect, test } from 'vitest'
import { eventually, userOfApplication } from './user.ts'

const { application, devices, page, tab, enter, select, idle } = userOfApplication()
beforeAll(enter)

const key = (name: string) => page().getByRole('main').getByRole('button', { name, exact: true })

/** The keys that are lit on a keyboard that keeps one bit a key, clear for a lit one. */
const litKeys = async (keyboard: string) =>
  (await devices().memory(keyboard, 'picture/0'))?.flatMap((byte) => byte.toString(2).padStart(8, '0').match(/0/g) ?? [])

test.each([
  ['orvane', 'orvane'],
  ['marl_k87_0020', 'K87 0020'],
])('keys of %s, which are lit or dark, are switched by a click', async (model, shownAs) => {
  const keyboard = await devices().plug(model)
  await select(shownAs)
  await tab('Lighting').click()
  await page().getByRole('combobox', { name: 'Model' }).selectOption({ label: 'User Picture' })
  await idle()
  await key('G').click()
  await key('H').click()
  await eventually(() => litKeys(keyboard)).toHaveLength(2)
  await key('G').click()
  await eventually(() => litKeys(keyboard)).toHaveLength(1)
  expect(application().pageErrors).toEqual([])
})
