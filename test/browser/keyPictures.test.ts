import { beforeAll, expect, test } from 'vitest'
import { eventually, userOfApplication } from './user.ts'

const { application, devices, page, tab, enter, select, idle, choose } = userOfApplication()
beforeAll(enter)

const key = (name: string) => page().getByRole('main').getByRole('button', { name, exact: true })

async function showPicture() {
  await tab('Lighting').click()
  await choose('Model', 'User Picture')
}

/** The keys that are lit on a keyboard that keeps one bit a key, clear for a lit one. */
const litKeys = async (keyboard: string) =>
  (await devices().memory(keyboard, 'picture/0'))?.flatMap(
    (byte) => byte.toString(2).padStart(8, '0').match(/0/g) ?? [],
  )

test.each([
  ['orvane', 'orvane'],
  ['marl_k87_0020', 'K87 0020'],
])('keys of %s, which are lit or dark, are switched by a click', async (model, shownAs) => {
  const keyboard = await devices().plug(model)
  await select(shownAs)
  await showPicture()
  await key('G').click()
  await key('H').click()
  await eventually(() => litKeys(keyboard)).toHaveLength(2)
  await key('G').click()
  await eventually(() => litKeys(keyboard)).toHaveLength(1)
  expect(application().pageErrors).toEqual([])
})

test('each picture slot keeps its own keys', async () => {
  const keyboard = await devices().plug('qv500_k97_1215')
  await select('K97 1215')
  await showPicture()
  for (const [slot, name] of [
    [1, 'A'],
    [0, 'B'],
  ] as const) {
    await choose('Options', `${slot + 1}`)
    await key(name).click()
    await key('#ff0000').click()
    await eventually(async () => (await devices().memory(keyboard, `picture/${slot}`))?.filter(Boolean)).toEqual([255])
    await idle()
    await page().keyboard.press('Escape')
  }
  await choose('Options', '2')
  const isRed = async (name: string) => (await key(name).innerHTML()).includes('rgb(255, 0, 0)')
  await eventually(async () => [await isRed('A'), await isRed('B')]).toEqual([true, false])
})
