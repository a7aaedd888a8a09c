import type { UImgRGBData } from '../../../../contract/profile.ts'
import { res } from '../../../res/index.ts'
import {
  type DrawType,
  getImgStyle,
  type ImgStyle,
  pic2DataArr,
  pic2Rgb565Arr,
  pic2Rgb888Arr,
  unitedBox,
} from '../../../store/pictures/deviceBitmaps.ts'
import { fbuf2DrawTypeArr } from '../../../store/pictures/imgApi.ts'
import { storeRegistry } from '../../../store/registry.ts'
import { sleep } from '../../../unitys/timeFunc.ts'
import { currentScreen, currentSlot } from './screen.ts'
import { underProgress } from './transfer.ts'

/** A colour screen needs this long between the announcement of a picture and its first bytes. */
const READY_AFTER = 100

const pixelsOf = (frame: Uint8Array): DrawType[] => {
  const { kbW, kbH } = currentScreen()
  return fbuf2DrawTypeArr(frame, kbW, kbH)
}

/** The part of a frame inside the box, as the colour screen takes it. */
function colourFrame(
  pixels: DrawType[],
  box: ImgStyle,
  place: Pick<UImgRGBData, 'frameNum' | 'currentFrame' | 'frameDelay'>,
): UImgRGBData {
  const bitmap = currentScreen().isRgb === '24' ? pic2Rgb888Arr : pic2Rgb565Arr
  return { ...place, imgDataArr: bitmap(pixels, box), ...box }
}

/** False, with a word to the user, when the screen is not ready for a picture. */
async function announce(frame: UImgRGBData): Promise<boolean> {
  const { deviceStore, toastStore } = storeRegistry
  const ready = await deviceStore.getTFTLCDDataRGBImg(frame)
  if (ready) await sleep(READY_AFTER)
  else toastStore.setInfo(res.text.请确认屏幕是否开启())
  return ready
}

/** Keeps the lighting streams out of the way while the pictures travel. */
const sending = (work: Parameters<typeof underProgress>[0]): Promise<void> =>
  underProgress(async (send) => {
    const { deviceStore } = storeRegistry
    try {
      await deviceStore.stopLight()
      await work(send)
    } finally {
      await deviceStore.startLight()
    }
  })

/** Sends one picture. A colour screen gets the slot that the caller names, any other the chosen one. */
export const sendPicture = (frame: Uint8Array, colourSlot: number): Promise<void> =>
  sending(async (send) => {
    const { deviceStore, drawStore } = storeRegistry
    const { isRgb, kbW, kbH } = currentScreen()
    const pixels = pixelsOf(frame)
    if (isRgb) {
      const picture = colourFrame(pixels, getImgStyle(pixels), { frameNum: 1, currentFrame: colourSlot, frameDelay: 0 })
      if (await announce(picture)) await send(() => deviceStore.setTFTLCDDataRGBImg(picture, drawStore.setPercentage))
    } else {
      const place = { frameNum: 0, currentFrame: 0, frameDelay: 0, layer: currentSlot(), isGIF: false }
      const picture = { ...place, imgDataArr: pic2DataArr(pixels, kbW, kbH) }
      await send(() => deviceStore.setTFTLCDData(picture, drawStore.setPercentage))
    }
  })

/** Sends frames that the screen plays by itself. All frames of a colour animation share one box. */
export const sendAnimation = (frames: Uint8Array[], frameDelay: number): Promise<void> =>
  sending(async (send) => {
    const { deviceStore, drawStore } = storeRegistry
    const { isRgb, kbW, kbH } = currentScreen()
    const box = isRgb ? frames.map((frame) => getImgStyle(pixelsOf(frame))).reduce(unitedBox) : undefined
    for (const [currentFrame, frame] of frames.entries()) {
      const place = { frameNum: frames.length, currentFrame, frameDelay }
      const pixels = pixelsOf(frame)
      if (box) {
        const picture = colourFrame(pixels, box, place)
        if (currentFrame === 0 && !(await announce(picture))) return
        if (!(await send(() => deviceStore.setTFTLCDDataRGBImg(picture)))) return
      } else {
        const imgDataArr = pic2DataArr(pixels, kbW, kbH)
        const picture = { ...place, layer: currentSlot(), imgDataArr, isGIF: true }
        if (!(await send(() => deviceStore.setTFTLCDData(picture)))) return
      }
      drawStore.setPercentage((currentFrame + 1) / frames.length)
    }
  })
