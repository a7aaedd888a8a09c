import { beforeEach, expect, it, vi } from 'vitest'
import type { LedScreenSpec } from '../../../contract/device.ts'
import type { DeviceObject } from '../../sdk/DriverIO/DeviceAPI/DeviceInterface.ts'
import { storeRegistry } from '../store.ts'
import { frameLimit } from './frameLimit.ts'
import { getImgAutoSize } from './imgApi.ts'
import { blackAndWhite, colourAt, type Picture, pictureOf } from './picture.ts'

const { deviceStore, drawStore, toastStore } = storeRegistry
const SCREEN: LedScreenSpec = { isRgb: '16', kbW: 4, kbH: 2, size: 10 }

function select(LED: LedScreenSpec) {
  const deviceType = { id: 1, otherSetting: { LED } }
  vi.spyOn(deviceStore, 'currentDev', 'get').mockReturnValue({ deviceType } as DeviceObject)
}

beforeEach(() => {
  select(SCREEN)
  drawStore.reduceAllDrawArr()
})

const filled = (rgb: number, width = 4, height = 2): Picture => pictureOf({ width, height }, () => rgb)
const colours = (frame: Picture) => Array.from({ length: 8 }, (_, at) => colourAt(frame, at % 4, Math.floor(at / 4)))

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
  expect(getImgAutoSize({ width, height }, { width: 128, height: 64 })).toEqual({ width: cw, height: ch })
})

it('shows a dark picture in black and white, whatever it was drawn in', () => {
  const picture = pictureOf({ width: 4, height: 2 }, (x, y) => (x + y ? 0x00003c : 0x780000))
  const area = { left: 0, top: 0, right: 4, bottom: 2 }
  expect(blackAndWhite([picture], area).map(colours)).toEqual([[0xffffff, 0, 0, 0, 0, 0, 0, 0]])
})

it('inverts the whole screen, also where a frame of a smaller one has nothing', () => {
  drawStore.draw(filled(0xff0000, 2, 1))
  drawStore.invertAllFrames()
  expect(colours(drawStore.currentDrawArr)).toEqual([0, 0, ...Array(6).fill(0xffffff)])
})

it('shows, and so saves, a frame of colours as a screen of dots lights it', () => {
  select({ ...SCREEN, isRgb: false })
  expect(colours(drawStore.onScreen(filled(0x000010, 2, 1)))).toEqual([0xffffff, 0xffffff, ...Array(6).fill(0)])
})

it('adds, copies and removes frames, but never the last', () => {
  drawStore.draw(filled(0x00ff00))
  drawStore.addDrawArr()
  expect(colours(drawStore.currentDrawArr)).toEqual(Array(8).fill(0))
  drawStore.copyPreFrame()
  expect(drawStore.allDrawArr[1]).toEqual(drawStore.allDrawArr[0])
  drawStore.reduceDrawArr()
  expect(drawStore).toMatchObject({ selectIndex: 0, allDrawArr: [expect.anything()] })
  drawStore.reduceDrawArr()
  expect(toastStore.errMsg).toBe('至少需要1张图')
})

it('inverts and clears the selected frame alone', () => {
  const corners = () => drawStore.allDrawArr.map((frame) => colours(frame)[0])
  drawStore.draw(filled(0x00ff00))
  drawStore.addDrawArr()
  drawStore.invertFrame()
  expect(corners()).toEqual([0x00ff00, 0xffffff])
  drawStore.clearFrame()
  expect(corners()).toEqual([0x00ff00, 0])
})

it('takes back ten steps, and makes them again', () => {
  const frames = Array.from({ length: 12 }, (_, rgb) => filled(rgb + 1))
  for (const frame of frames) {
    drawStore.addRecallArr(drawStore.currentDrawArr)
    drawStore.draw(frame)
  }
  for (let step = 0; step < 12; step++) drawStore.recall()
  expect(colours(drawStore.currentDrawArr)[0]).toBe(2)
  for (let step = 0; step < 12; step++) drawStore.resume()
  expect(colours(drawStore.currentDrawArr)[0]).toBe(12)
})
