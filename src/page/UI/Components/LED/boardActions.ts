import { deflateSync } from 'fflate'
import { res } from '../../../res/index.ts'
import type { MessageKey } from '../../../res/string/texts/zh-CN.ts'
import { frameLimit } from '../../../store/pictures/frameLimit.ts'
import { drawTypeArr2Gif } from '../../../store/pictures/imgApi.ts'
import { storeRegistry } from '../../../store/registry.ts'
import { currentScreen, currentSlot, refusesPictures } from './screen.ts'
import { sendAnimation, sendPicture } from './sendToScreen.ts'

/** Animations of shorter frames can't be stored. */
const MIN_STORED_DELAY = 10
/** Browsers play shorter frames slowly. */
const MIN_PREVIEW_DELAY = 20

const { text } = res

/** True, with a word to the user, when the screen does not take so many frames. */
function hasTooManyFrames(): boolean {
  const { drawStore, toastStore } = storeRegistry
  const limit = frameLimit(currentScreen())
  const tooMany = drawStore.allDrawArr.length > limit
  if (tooMany) toastStore.setInfo(`${text.最大只能添加()}${limit}${text.张图片()}`)
  return tooMany
}

/** True, with the given word to the user, when there is no second frame. */
function isSingle(message: MessageKey): boolean {
  const { drawStore, toastStore } = storeRegistry
  const single = drawStore.allDrawArr.length < 2
  if (single) toastStore.setInfo(text[message]())
  return single
}

function isTooFast(): boolean {
  const { drawStore, toastStore } = storeRegistry
  const tooFast = drawStore.frameDelay < MIN_STORED_DELAY
  if (tooFast) toastStore.setErr(text.延迟低于10ms无法生成动画())
  return tooFast
}

/** All frames as one GIF; it is kept until a frame or the delay changes. */
async function animation(delay = storeRegistry.drawStore.frameDelay): Promise<Uint8Array | undefined> {
  const { drawStore } = storeRegistry
  const gif = drawStore.gifPathBuf ?? (await drawTypeArr2Gif(drawStore.allDrawArr, delay))
  drawStore.setGifPathBuf(gif)
  return gif
}

export async function uploadFrame(): Promise<void> {
  const { drawStore } = storeRegistry
  if (!refusesPictures()) await sendPicture(drawStore.currentDrawArr, currentSlot())
}

export async function uploadGif(): Promise<void> {
  const { drawStore } = storeRegistry
  if (refusesPictures() || isSingle('一张不能上传gif') || hasTooManyFrames()) return
  await sendAnimation(drawStore.allDrawArr, drawStore.frameDelay)
}

export function previewFrame(): void {
  const { drawStore } = storeRegistry
  drawStore.setPngPathBuf(drawStore.currentDrawArr)
  drawStore.setIsPreview(true, { data: drawStore.currentDrawArr })
}

export async function previewGif(): Promise<void> {
  const { drawStore } = storeRegistry
  if (isSingle('只有一张图片')) return
  const data = await animation(Math.max(MIN_PREVIEW_DELAY, drawStore.frameDelay))
  if (data) drawStore.setIsPreview(true, { data })
}

/** Keeps a picture or animation among the user's own works. */
async function save(bytes: Uint8Array, isGif: boolean): Promise<void> {
  const kind = isGif ? 'gif' : 'png'
  await storeRegistry.shareImageStore.saveWork(deflateSync(bytes), currentScreen().isdot ? `dot_${kind}` : kind)
}

export const saveFrame = () => save(storeRegistry.drawStore.currentDrawArr, false)

export async function saveGif(): Promise<void> {
  if (isSingle('不可保存为gif格式图片') || isTooFast()) return
  const gif = await animation()
  if (gif) await save(gif, true)
}

function share(isGif: boolean): void {
  storeRegistry.shareImageStore.setImageIsGIF(isGif)
  storeRegistry.shareImageStore.setImageIsShare(true)
}

export function shareFrame(): void {
  const { drawStore, toastStore } = storeRegistry
  if (drawStore.currentDrawArr.length === 0) {
    toastStore.setInfo(text.请先编辑一张图片())
    return
  }
  drawStore.setPngPathBuf(drawStore.currentDrawArr)
  share(false)
}

export async function shareGif(): Promise<void> {
  if (isTooFast() || isSingle('只有一张图片') || hasTooManyFrames()) return
  if (await animation()) share(true)
}
