import type { UserPicItem } from '../../../contract/profile.ts'
import { res } from '../../res/index.ts'
import { numToRgb, rgbToNum } from '../../unitys/rgbNum.ts'
import { sleep } from '../../unitys/timeFunc.ts'
import { storeRegistry } from '../registry.ts'
import type { DrawType } from './deviceBitmaps.ts'
import { fromPng, toPng, writeGif } from './files.ts'
import {
  blackAndWhite,
  blackPicture,
  drawOver,
  meanColour,
  type Picture,
  scaled,
  transparentPicture,
} from './picture.ts'

/** The pixels of an editor's frame; an empty one is black. */
export function fbuf2DrawTypeArr(png: Uint8Array, width: number, height: number): DrawType[] {
  const canvas = transparentPicture(width, height)
  if (png.length > 0) drawOver(canvas, fromPng(png), 0, 0)
  return Array.from({ length: width * height }, (_, pixel) => {
    const [red = 0, green = 0, blue = 0] = canvas.data.subarray(pixel * 4)
    return { x: pixel % width, y: Math.floor(pixel / width), rgb: rgbToNum(red, green, blue) }
  })
}

export function drawTypeArr2fbuf(pixels: DrawType[], width: number, height: number): Uint8Array {
  const canvas = transparentPicture(width, height)
  for (const { x, y, rgb } of pixels) {
    const { r, g, b } = numToRgb(rgb)
    canvas.data.set([r, g, b, 255], (y * width + x) * 4)
  }
  return toPng(canvas)
}

/** Long work with pictures holds the page: this lets the loading layer appear first. */
export const untilLoadingShows = (): Promise<void> => sleep(20)

/** Writes frames as one GIF; nothing when that fails. */
export async function drawTypeArr2Gif(frames: Uint8Array[], delay: number): Promise<Uint8Array | undefined> {
  const { toastStore } = storeRegistry
  const sender = 'drawTypeArr2Gif'
  toastStore.setGIFState('bussy', sender)
  try {
    await untilLoadingShows()
    return writeGif(frames.map((png) => ({ picture: fromPng(png), delay })))
  } catch (error) {
    console.warn('GIF: ', error)
    return undefined
  } finally {
    toastStore.setGIFState('idle', sender)
  }
}

/** The size at which a picture fits; it is never enlarged. */
export function getImgAutoSize(
  { width, height }: Pick<Picture, 'width' | 'height'>,
  targetWidth: number,
  targetHeight: number,
): { cw: number; ch: number } {
  if (width < targetWidth && height < targetHeight) return { cw: width, ch: height }
  return targetWidth / targetHeight < width / height
    ? { cw: targetWidth, ch: Math.ceil((targetWidth * height) / width) }
    : { cw: Math.ceil((targetHeight * width) / height), ch: targetHeight }
}

/** The picture in that size, centred on black. */
export function setImgAuto(
  picture: Picture,
  { cw, ch }: { cw: number; ch: number },
  isGrey: boolean,
  width: number,
  height: number,
): Picture {
  const canvas = blackPicture(width, height)
  const fitting = scaled(picture, cw, ch)
  const shown = isGrey ? blackAndWhite(fitting) : fitting
  drawOver(canvas, shown, Math.floor((width - cw) / 2), Math.floor((height - ch) / 2))
  return canvas
}

/** Gives each key the mean colour of the picture where the key lies. */
export function layoutAddPicRGB(items: UserPicItem[], picture: Picture, deviceName: string): UserPicItem[] {
  const keys = res.键鼠坐标.get(deviceName).layout.filter(({ knob }) => !knob)
  return items.map((item) => {
    const key = keys.find(({ value, index }) => value === item.hid && index === item.index)
    if (!key) return item
    const top = Math.abs(key.y)
    const [red, green, blue] = meanColour(picture, key.x, top, key.x + key.w, top + key.h).map(Math.round)
    return { ...item, rgb: rgbToNum(red ?? 0, green ?? 0, blue ?? 0) }
  })
}
