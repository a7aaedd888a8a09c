import type { LedScreenSpec } from '../../../../contract/device.ts'
import { isGif } from '../../../../contract/pictureSize.ts'
import type { UImgRGBData } from '../../../../contract/profile.ts'
import { res } from '../../../res/index.ts'
import {
  getImgStyle,
  pic2DataArr,
  pic2Rgb565Arr,
  pic2Rgb888Arr,
  unitedBox,
} from '../../../store/pictures/deviceBitmaps.ts'
import { fileOf, readPictures } from '../../../store/pictures/files.ts'
import { deviceDelay } from '../../../store/pictures/frameDelay.ts'
import type { Box, Picture } from '../../../store/pictures/picture.ts'
import { pictureWork } from '../../../store/pictures/pictureWork.ts'
import { type Send, underProgress } from '../../../store/pictures/transfer.ts'
import { storeRegistry } from '../../../store/registry.ts'
import { sleep } from '../../../utils/timeFunc.ts'
import { currentSlot } from './screen.ts'

/** A colour screen needs this long between the announcement of a picture and its first bytes. */
const READY_AFTER = 100

/** The part of a frame inside the box, as the colour screen takes it. */
const colourFrame = ({ isRgb }: LedScreenSpec, frame: Picture, box: Box) => ({
  imgDataArr: (isRgb === '24' ? pic2Rgb888Arr : pic2Rgb565Arr)(frame, box),
  ...box,
})

/** False, with a word to the user, when the screen is not ready for a picture. */
async function announce(send: Send, frame: UImgRGBData): Promise<boolean> {
  const { deviceStore, toastStore } = storeRegistry
  const ready = await send(
    () => deviceStore.getTFTLCDDataRGBImg(frame),
    () => toastStore.setInfo(res.text.请确认屏幕是否开启()),
  )
  if (ready) await sleep(READY_AFTER)
  return ready
}

/** Keeps the lighting streams out of the way while the pictures travel. */
const sending = (work: (send: Send) => Promise<void>): Promise<void> =>
  underProgress(async (send) => {
    const release = await storeRegistry.deviceStore.silence()
    await work(send).finally(release)
  })

/** Sends one picture. A colour screen gets the slot that the caller names, any other the chosen one. */
export function sendPicture(frame: Picture, colourSlot: number): Promise<void> {
  const { deviceStore, drawStore } = storeRegistry
  const { screen, setPercentage } = drawStore
  const shown = drawStore.onScreen(frame)
  return sending(async (send) => {
    if (screen.isRgb) {
      const place = { frameNum: 1, currentFrame: colourSlot, frameDelay: 0 }
      const picture = { ...place, ...colourFrame(screen, shown, getImgStyle(shown)) }
      if (await announce(send, picture)) await send(() => deviceStore.setTFTLCDDataRGBImg(picture, setPercentage))
    } else {
      const place = { frameNum: 0, currentFrame: 0, frameDelay: 0, layer: currentSlot(), isGIF: false }
      await send(() => deviceStore.setTFTLCDData({ ...place, imgDataArr: pic2DataArr(shown) }, setPercentage))
    }
  })
}

/** Sends frames that the screen plays by itself. All frames of a colour animation share one box. */
export function sendAnimation(frames: Picture[], frameDelay: number): Promise<void> {
  const { deviceStore, drawStore } = storeRegistry
  const { screen } = drawStore
  const shown = frames.map(drawStore.onScreen)
  return sending(async (send) => {
    const box = screen.isRgb ? shown.map(getImgStyle).reduce(unitedBox) : undefined
    for (const [currentFrame, frame] of shown.entries()) {
      const place = { frameNum: frames.length, currentFrame, frameDelay }
      if (box) {
        const picture = { ...place, ...colourFrame(screen, frame, box) }
        if (currentFrame === 0 && !(await announce(send, picture))) return
        if (!(await send(() => deviceStore.setTFTLCDDataRGBImg(picture)))) return
      } else {
        const picture = { ...place, layer: currentSlot(), imgDataArr: pic2DataArr(frame), isGIF: true }
        if (!(await send(() => deviceStore.setTFTLCDData(picture)))) return
      }
      drawStore.setPercentage((currentFrame + 1) / frames.length)
    }
  })
}

/** Sends a saved work: an animation fitted to the screen, a picture as it is. */
export async function sendFile(bytes: Uint8Array): Promise<void> {
  const { deviceStore, drawStore, toastStore } = storeRegistry
  const device = deviceStore.currentDev
  const file = fileOf(bytes)
  const read = await pictureWork(() =>
    isGif(bytes) ? drawStore.framesOf(file) : readPictures(file, 1, { ...drawStore.screenSize, mode: 'cut' }),
  )
  if (!read?.frames[0]) return
  if (deviceStore.currentDev !== device) return toastStore.setErr(res.text.读取设备错误())
  await (isGif(bytes) ? sendAnimation(read.frames, deviceDelay(read.delays[0])) : sendPicture(read.frames[0], 0))
}
