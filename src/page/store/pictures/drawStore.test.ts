import { beforeEach, expect, it, vi } from 'vitest'
import type { LedScreenSpec } from '../../../contract/device.ts'
import type { DeviceObject } from '../../sdk/DriverIO/DeviceAPI/DeviceInterface.ts'
import { storeRegistry } from '../store.ts'
import { readGif, writeGif } from './files.ts'
import { frameLimit } from './frameLimit.ts'
import { drawTypeArr2fbuf, fbuf2DrawTypeArr, getImgAutoSize } from './imgApi.ts'
import { blackPicture, type Picture, transparentPicture } from './picture.ts'

const { deviceStore, drawStore, toastStore } = storeRegistry
const SCREEN: LedScreenSpec = { isRgb: '16', kbW: 4, kbH: 2, size: 10 }

beforeEach(() => {
  const deviceType = { id: 1, otherSetting: { LED: SCREEN } }
  vi.spyOn(deviceStore, 'currentDev', 'get').mockReturnValue({ deviceType } as DeviceObject)
  drawStore.reeduceAllDrawArr()
  drawStore.init(4, 2)
})

const filled = (width: number, height: number, rgba: number[]): Picture => {
  const picture = transparentPicture(width, height)
  for (let at = 0; at < picture.data.length; at += 4) picture.data.set(rgba, at)
  return picture
}
const colours = (frame?: Uint8Array) => fbuf2DrawTypeArr(frame ?? new Uint8Array(), 4, 2).map(({ rgb }) => rgb)

it.each([
  [240, 135, '16', 8, 122],
  [240, 135, '16', 7, 106],
  [128, 128, '16', 8, 222],
  [160, 80, '16', 8, 250],
  [128, 64, false, 8, 25],
  [64, 48, false, 8, 50],
] as const)('a screen of %i x %i (%s, %i MB) takes %i frames', (kbW, kbH, isRgb, sevenOrEight, limit) => {
  expect(frameLimit({ kbW, kbH, isRgb, sevenOrEight, size: 1 })).toBe(limit)
})

it.each([
  [100, 50, 100, 50],
  [128, 50, 128, 50],
  [400, 100, 128, 32],
  [100, 128, 50, 64],
])('a picture of %i x %i is shown at %i x %i', (width, height, cw, ch) => {
  expect(getImgAutoSize({ width, height }, 128, 64)).toEqual({ cw, ch })
})

it('fits a picture into the middle of the black screen', () => {
  drawStore.img2DrawArr(filled(2, 1, [255, 0, 0, 255]))
  expect(colours(drawStore.currentDrawArr)).toEqual([0, 0xff0000, 0xff0000, 0, 0, 0, 0, 0])
  drawStore.img2DrawArr(filled(40, 20, [0, 0, 255, 255]))
  expect(colours(drawStore.allDrawArr[0])).toEqual(Array(8).fill(0x0000ff))
})

it('shows a dark picture in black and white, whatever it was drawn in', () => {
  vi.spyOn(deviceStore, 'currentDev', 'get').mockReturnValue({
    deviceType: { id: 1, otherSetting: { LED: { ...SCREEN, isRgb: false } } },
  } as DeviceObject)
  const picture = filled(4, 2, [0, 0, 60, 255])
  picture.data.set([120, 0, 0, 255])
  drawStore.img2DrawArr(picture)
  expect(colours(drawStore.currentDrawArr)).toEqual([0xffffff, 0, 0, 0, 0, 0, 0, 0])
})

it('adds, copies and removes frames, but never the last', () => {
  drawStore.img2DrawArr(filled(4, 2, [0, 255, 0, 255]))
  drawStore.addDrawArr(4, 2)
  expect(colours(drawStore.currentDrawArr)).toEqual(Array(8).fill(0))
  drawStore.copyPreFrame()
  expect(drawStore.allDrawArr[1]).toEqual(drawStore.allDrawArr[0])
  drawStore.reeduceDrawArr()
  expect(drawStore).toMatchObject({ selectIndex: 0, allDrawArr: [expect.anything()] })
  drawStore.reeduceDrawArr()
  expect(toastStore.errMsg).toBe('至少需要1张图')
})

it('takes back ten steps, and makes them again', () => {
  const frames = Array.from({ length: 12 }, (_, rgb) => drawTypeArr2fbuf([{ x: 0, y: 0, rgb: rgb + 1 }], 4, 2))
  for (const frame of frames) {
    drawStore.addRecallArr(drawStore.currentDrawArr)
    drawStore.draw(frame)
  }
  for (let step = 0; step < 12; step++) drawStore.recall()
  expect(colours(drawStore.currentDrawArr)[0]).toBe(2)
  for (let step = 0; step < 12; step++) drawStore.resume()
  expect(colours(drawStore.currentDrawArr)[0]).toBe(12)
})

it('knows a GIF without frames as unreadable', () => {
  expect(() => readGif(new TextEncoder().encode('GIF89a nonsense'))).toThrow('Invalid')
})

it('takes the frames of a GIF', () => {
  const gif = readGif(
    writeGif([
      { picture: filled(4, 2, [255, 0, 0, 255]), delay: 100 },
      { picture: blackPicture(4, 2), delay: 50 },
    ]),
  )
  expect(gif.frames.map(({ delay }) => delay)).toEqual([100, 50])
  drawStore.gifCut2AllDrawArr(gif)
  expect(drawStore.allDrawArr.map((frame) => colours(frame)[0])).toEqual([0xff0000, 0])
  expect(drawStore.currentDrawArr).toBe(drawStore.allDrawArr[0])
})

it('draws a small change over the frame before, but begins anew with a new picture', () => {
  const [red, green] = [
    [255, 0, 0, 255],
    [0, 255, 0, 255],
  ] as const
  const dot = transparentPicture(3, 4)
  dot.data.set(green)
  const first = filled(4, 4, [...red])
  first.data.fill(0, 60)
  const whole = { left: 0, top: 0, delay: 100 }
  const frames = drawStore.framesOf({
    width: 4,
    height: 4,
    frames: [
      { ...whole, picture: first },
      { ...whole, picture: dot },
      { ...whole, picture: filled(2, 4, [...green]) },
    ],
  })
  const left = (frames ?? []).map((frame) => colours(frame).slice(1, 3))
  expect(left.map(([, right]) => right === 0)).toEqual([false, false, true])
})
