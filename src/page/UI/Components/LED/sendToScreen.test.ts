import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { openStores, type Stores } from '../../../../../test/support/stores.ts'
import { type Picture, pictureOf } from '../../../store/pictures/picture.ts'
import { sendAnimation, sendPicture } from './sendToScreen.ts'

vi.mock('../../../utils/timeFunc.ts', () => import('../../../../../test/support/quickTime.ts'))

const COLOUR = 'qv500_k83_2188'
const MONOCHROME = 'qv500_k104r_2169'

let stores: Stores
beforeAll(async () => {
  stores = await openStores([COLOUR, MONOCHROME])
})
afterAll(() => stores.close())

async function select(name: string) {
  const { deviceStore, toastStore } = stores
  toastStore.closeErr()
  deviceStore.setCurrentSelectIndex(deviceStore.deviceArr.findIndex(({ deviceType }) => deviceType.name === name))
  await vi.waitFor(() => expect(toastStore.state).toBe('idle'), 15_000)
}

/** A black frame of the current screen with some pixels lit. */
const frame = (...lit: [x: number, y: number, rgb: number][]): Picture =>
  pictureOf(stores.drawStore.screenSize, (x, y) => lit.find((pixel) => pixel[0] === x && pixel[1] === y)?.[2] ?? 0)

test('a monochrome screen shows a dot where the picture is lit', async () => {
  await select(MONOCHROME)
  await sendPicture(frame([3, 9, 0xffffff]), 0)
  const shown = await stores.control.picture(MONOCHROME, 'screen/0')
  expect(shown?.flatMap((byte, at) => (byte ? [[at, byte]] : []))).toEqual([[64 + 3, 1 << 1]])
})

test('the frames of a colour animation share one box', async () => {
  await select(COLOUR)
  await sendAnimation([frame([10, 2, 0xff0000]), frame([11, 2, 0x00ff00])], 50)
  const shown = await Promise.all(['screen/0', 'screen/1'].map((name) => stores.control.picture(COLOUR, name)))
  // What follows fills the report up.
  expect(shown.map((bytes) => bytes?.slice(0, 6))).toEqual([
    [255, 0, 0, 0, 0, 0],
    [0, 0, 0, 0, 255, 0],
  ])
  expect(stores.drawStore).toMatchObject({ isUp: false, percentage: 0 })
})

test('a frame that the screen refuses ends the upload with a word to the user', async () => {
  await select(MONOCHROME)
  await stores.control.fault(MONOCHROME, 'refuse', { command: 0x24 })
  await sendAnimation([frame([1, 1, 1]), frame([2, 2, 1])], 50)
  expect(stores.toastStore.errMsg).toBe('读取设备错误')
  expect(stores.drawStore.isUp).toBe(false)
})

test('a screen that is not ready gets nothing, and the page goes on', async () => {
  await select(COLOUR)
  await stores.control.screenBusy(COLOUR, 1000)
  await stores.control.written(COLOUR)
  await sendPicture(frame([0, 0, 0xffffff]), 0)
  expect(stores.toastStore.errMsg).toBe('请确认屏幕是否开启')
  expect(stores.drawStore.isUp).toBe(false)
})

test('a second upload is refused while the first one travels', async () => {
  await select(MONOCHROME)
  await stores.control.written(MONOCHROME)
  const animation = [frame([1, 1, 1]), frame([2, 2, 1])]
  const first = sendAnimation(animation, 50)
  await sendAnimation(animation, 50)
  expect(stores.drawStore.isUp).toBe(true)
  // As when the screen reports that it is cleared, which takes the progress away.
  stores.drawStore.setIsUp(false)
  await sendAnimation(animation, 50)
  await first
  const frames = (await stores.control.written(MONOCHROME)).filter(([id]) => id === 0x24).map((report) => report[3])
  expect(frames.join('')).toBe('00000001111111')
})

test('an upload ends when another keyboard is selected, which gets nothing of it', async () => {
  await select(MONOCHROME)
  await stores.control.written(COLOUR)
  const upload = sendAnimation(Array(20).fill(frame([1, 1, 1])), 50)
  await select(COLOUR)
  await upload
  expect((await stores.control.written(COLOUR)).filter(([id]) => id === 0x24)).toEqual([])
  expect(stores.toastStore.errMsg).toBe('读取设备错误')
})
