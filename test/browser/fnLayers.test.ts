import { expect, test } from 'vitest'
import { keyEntries } from './keyEntries.ts'
import { eventually, userOfApplication } from './user.ts'

const KEYBOARD = 'qv500_k84fs_2284'

const { application, devices, page, button, toast, idle, enter, select, press } = userOfApplication()
const { positionOf, entryAt } = keyEntries(devices)

test('each of two Fn layers keeps its own keys, and a fixed knob takes none', async () => {
  await devices().plug(KEYBOARD)
  await enter()
  await select('K84FS 2284')
  const at = await positionOf(KEYBOARD, '00 00 04 00')
  const held = () => Promise.all(['matrix/0', 'fn/0', 'fn/1'].map((layer) => entryAt(KEYBOARD, at, layer)))
  const shown = () => button('A').getAttribute('aria-description')
  const show = (index: number) => page().getByRole('combobox', { name: 'FnLayer' }).selectOption({ index })
  async function assign(key: string) {
    await button('A').click()
    await page().getByRole('dialog').waitFor()
    await press(key)
    await button('Confirm').click()
    await eventually(shown).toBe(key.toUpperCase())
    await idle()
  }

  await button('Volume/Backlight').click()
  await toast('The system key cannot be modified').waitFor()

  await page().getByRole('switch', { name: 'FnLayer' }).click()
  await assign('b')
  await show(1)
  await eventually(shown).toBeNull()
  await assign('c')
  expect(await held()).toEqual(['00 00 04 00', '00 00 05 00', '00 00 06 00'])
  await show(0)
  await eventually(shown).toBe('B')
  expect(application().pageErrors).toEqual([])
})
