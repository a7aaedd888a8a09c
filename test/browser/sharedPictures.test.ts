/*
 * Shares, likes, reports, downloads and deletes pictures and key animations through the page,
 * against what the connected keyboards can show. The order of the tests matters: the first runs
 * without an account, the second registers and logs in, and the later ones share under that login.
 * A picture counts as shown when its image has loaded with the expected width, and a key animation
 * as written when it is found in the device's memory.
 */
import { expect, test } from 'vitest'
import { ada } from '../support/account.ts'
import { accountDialog } from './account.ts'
import { eventually, userOfApplication } from './user.ts'

/** Plays animations of its key lights, and has the screen of K68 2057. */
const ANIMATED = 2239
const SMALL_SCREEN = 2203

const user = userOfApplication()
const { application, devices, page, button, tab, view, shows, toast, enter, select } = user
const { register, logIn } = accountDialog(user)

const rows = () => page().getByRole('main').locator('tbody tr')
const row = (text: string) => rows().filter({ hasText: text })
const act = (title: string, name: string) => row(title).getByRole('button', { name, exact: true }).click()
/**
 * The natural width is 0 until the image has loaded, so callers poll it. An image whose file fails
 * never gets to 240.
 */
const widthShown = (title: string) =>
  row(title)
    .getByRole('button', { name: title })
    .locator('img')
    .evaluate((image: HTMLImageElement) => image.naturalWidth)

/**
 * The dialog must have been opened by the caller; its first text box takes the name.
 */
async function shareAs(name: string) {
  await page().getByRole('dialog').getByRole('textbox').first().fill(name)
  await button('Confirm').click()
}

/**
 * Set by the first test when it plugs the keyboard in, and needed by the last to read that
 * keyboard's memory.
 */
let animated: string

test('anybody sees the shared pictures, also when the file of one does not come', async () => {
  animated = await devices().plug(ANIMATED)
  await devices().plug(SMALL_SCREEN)
  await enter()
  await select('K68 2057')
  // Set before the tab is opened, so that the failure meets the first requests for the file. Rings
  // must load all the same.
  await devices().webFault('/pictures/files/Waves', 'proxy', { times: 2 })
  await tab('Share Pictures').click()
  await eventually(() => widthShown('Rings')).toBe(240)
  await act('Waves', 'Waves')
  await toast('Network connection failed').waitFor()
  await act('Rings', 'Rings')
  await view('PreviewPic').getByRole('button').click()
  // Nobody is logged in yet, so the like has to end in the request to do so.
  await act('Rings', 'like')
  await toast('Please login and try').waitFor()
})

test('a picture is liked, reported and downloaded', async () => {
  await register()
  await logIn()
  await act('Rings', 'like')
  await eventually(() => row('Rings').locator('.vote').allInnerTexts()).toEqual(['1', '0'])
  await act('Waves', 'report')
  await button('Confirm').click()
  await toast('Report Successful').waitFor()
  await button('My Like').click()
  await eventually(() => rows().allInnerTexts()).toEqual([expect.stringContaining('Rings')])
  await act('Rings', 'Download')
  await toast('The download is successful').waitFor()
  await tab('Sketchpad').click()
  await button('My work').click()
  // The downloaded picture has become a work of the user's own, which can be shared in turn.
  await button('Share: Rings').waitFor()
})

test('a work is shared for screens of its own size, and deleted again', async () => {
  await button('Sketchpad').click()
  await button('Upload file').click()
  await button('Save the current frame to my work').click()
  await toast('Saved').waitFor()
  // The work was drawn for the screen of K68 2057 and is shared while another keyboard is
  // selected. It therefore must not be listed here, but must appear as 240x135 once the first
  // keyboard is selected again.
  await select(String(SMALL_SCREEN))
  await tab('Sketchpad').click()
  await button('My work').click()
  await button('Share: Unnamed').click()
  await shareAs('Night')
  await toast('Share Success').waitFor()
  await tab('Share Pictures').click()
  await view('PNGSchemes').getByText('Nothing here yet').waitFor()

  await select('K68 2057')
  await tab('Share Pictures').click()
  await row('Night').getByText('240x135').waitFor()
  await eventually(() => widthShown('Night')).toBe(240)
  await button('My Share').click()
  await act('Night', 'Delete')
  await view('PNGSchemes').getByText('Nothing here yet').waitFor()
})

test('the frames of the board are shared as an animation', async () => {
  await tab('Sketchpad').click()
  await button('Sketchpad').click()
  await button('Sketchpad frame').click()
  // With the added frame there are two, which are shared together as one GIF.
  await button('Add one frame').click()
  await button('Upload file').click()
  await button('Share GIF').click()
  await shareAs('Blink')
  await tab('Share Pictures').click()
  await eventually(() => widthShown('Blink')).toBe(240)
})

test('a key animation is written, downloaded, and shared again', async () => {
  await select(String(ANIMATED))
  await tab('Share Lighting').click()
  await shows('LightImgSchemes')
  await act('Rainbow', 'Write')
  // More than ten different byte values can't come from an empty or evenly filled picture, so the
  // animation has really been written.
  await eventually(async () => new Set(await devices().picture(animated, 'keys/7')).size).toBeGreaterThan(10)
  await act('Rainbow', 'Download')
  await row('Rainbow').getByRole('cell', { name: '3', exact: true }).waitFor()

  await tab('Lighting').click()
  await button('My lighting works').click()
  await shows('UserLightList')
  // The downloaded animation is opened from the user's own works, and shared from its editor under
  // a new name.
  await button('Rainbow').click()
  await shows('CustomLight')
  await view('CustomLight').getByRole('button', { name: 'Share' }).click()
  await shareAs('Mine')
  await tab('Share Lighting').click()
  // The shared copy carries the name of the account that is logged in.
  await row('Mine').getByText(ada.name).waitFor()
  await eventually(() => widthShown('Mine')).toBe(87)
  expect(application().pageErrors).toEqual([])
})
