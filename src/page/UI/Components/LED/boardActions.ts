import { res } from '../../../res/index.ts'
import type { MessageKey } from '../../../res/string/texts/zh-CN.ts'
import { writeGif, writePng } from '../../../store/pictures/files.ts'
import { isTooFast } from '../../../store/pictures/frameDelay.ts'
import { exceeds, frameLimit } from '../../../store/pictures/frameLimit.ts'
import { pictureWork } from '../../../store/pictures/pictureWork.ts'
import { storeRegistry } from '../../../store/registry.ts'
import { currentSlot, refusesPictures } from './screen.ts'
import { sendAnimation, sendPicture } from './sendToScreen.ts'

/** Browsers play shorter frames slowly. */
const MIN_PREVIEW_DELAY = 20

/** True, with a word to the user, when the screen does not take so many frames. */
function hasTooManyFrames(): boolean {
  const { allDrawArr, screen } = storeRegistry.drawStore
  return exceeds(frameLimit(screen), allDrawArr.length)
}

/** True, with the given word to the user, when there is no second frame. */
function isSingle(message: MessageKey): boolean {
  const { drawStore, toastStore } = storeRegistry
  const single = drawStore.allDrawArr.length < 2
  if (single) toastStore.setInfo(res.text[message]())
  return single
}

type Use = (file: Uint8Array) => unknown

/** Makes the selected frame a PNG file, for this use. */
async function asPng(use: Use): Promise<void> {
  const { currentDrawArr, onScreen } = storeRegistry.drawStore
  await pictureWork(async () => use(await writePng(onScreen(currentDrawArr))))
}

/** Makes all frames one GIF file, for this use. */
async function asGif(use: Use, delay = storeRegistry.drawStore.frameDelay): Promise<void> {
  const { allDrawArr, onScreen } = storeRegistry.drawStore
  const frames = allDrawArr.map((frame) => ({ picture: onScreen(frame), delay }))
  await pictureWork(async () => use(await writeGif(frames)), 'drawTypeArr2Gif')
}

const preview: Use = (data) => storeRegistry.drawStore.setIsPreview(true, { data })
const save: Use = (file) => storeRegistry.shareImageStore.saveWork(file, 'screen')
const share: Use = (file) => storeRegistry.shareImageStore.askToShare(file, 'screen')

export async function uploadFrame(): Promise<void> {
  if (!refusesPictures()) await sendPicture(storeRegistry.drawStore.currentDrawArr, currentSlot())
}

export async function uploadGif(): Promise<void> {
  const { drawStore } = storeRegistry
  if (refusesPictures() || isSingle('一张不能上传gif') || hasTooManyFrames()) return
  await sendAnimation(drawStore.allDrawArr, drawStore.frameDelay)
}

export const previewFrame = () => asPng(preview)

export async function previewGif(): Promise<void> {
  if (!isSingle('只有一张图片')) await asGif(preview, Math.max(MIN_PREVIEW_DELAY, storeRegistry.drawStore.frameDelay))
}

export const saveFrame = () => asPng(save)

export async function saveGif(): Promise<void> {
  if (!isSingle('不可保存为gif格式图片') && !isTooFast(storeRegistry.drawStore.frameDelay)) await asGif(save)
}

export const shareFrame = () => asPng(share)

export async function shareGif(): Promise<void> {
  if (isTooFast(storeRegistry.drawStore.frameDelay) || isSingle('只有一张图片') || hasTooManyFrames()) return
  await asGif(share)
}
