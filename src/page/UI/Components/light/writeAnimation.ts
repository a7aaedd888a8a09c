import type { UserPicItem } from '../../../../contract/profile.ts'
import { res } from '../../../res/index.ts'
import { storeRegistry } from '../../../store/registry.ts'
import { sleep } from '../../../unitys/timeFunc.ts'

export const MAX_FRAMES = 255

/** Sends an animation to the keyboard, frame by frame, under the page's progress bar. */
export async function writeAnimation(
  getFrames: () => Promise<{ frames: readonly UserPicItem[][]; delays: readonly number[] }>,
): Promise<void> {
  const { deviceStore, drawStore, toastStore } = storeRegistry
  if (deviceStore.currentDev?.deviceType.is24) return toastStore.setInfo(res.text.动态灯效提示())
  drawStore.setIsUp(true)
  try {
    const { frames, delays } = await getFrames()
    if (frames.length > MAX_FRAMES) {
      return toastStore.setInfo(`${res.text.最大只能添加()}${MAX_FRAMES}${res.text.张图片()}`)
    }
    if (!(await deviceStore.setUserGifStart())) return
    await sleep(500)
    drawStore.setPercentage(0)
    for (const [currentFrame, picArr] of frames.entries()) {
      const frameDelay = delays[currentFrame] ?? 0
      await deviceStore.setUserGif({ picArr, currentFrame, frameNum: frames.length, frameDelay })
      drawStore.setPercentage((currentFrame + 1) / frames.length)
    }
  } finally {
    drawStore.setPercentage(0)
    drawStore.setIsUp(false)
  }
}
