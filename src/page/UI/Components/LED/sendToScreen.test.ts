import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { openStores, type Stores } from '../../../../../test/support/stores.ts'
import { drawTypeArr2fbuf, fbuf2DrawTypeArr } from '../../../store/pictures/imgApi.ts'
import { currentScreen } from './screen.ts'
import { sendAnimation, sendPicture } from './sendToScreen.ts'

vi.mock('../../../unitys/timeFunc.ts', () => import('../../../../../test/support/quickTime.ts'))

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
  await vi.waitFor(() => expect(toastStore.state).toBe('idle'), 5000)
}

/** A black frame of the current screen with some pixels lit. */
function frame(...lit: [x: number, y: number, rgb: number][]): Uint8Array {
  const { kbW, kbH } = currentScreen()
  const pixels = fbuf2DrawTypeArr(new Uint8Array(), kbW, kbH)
  for (const [x, y, rgb] of lit) pixels[y * kbW + x] = { x, y, rgb }
  return drawTypeArr2fbuf(pixels, kbW, kbH)
}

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
