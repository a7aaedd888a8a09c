import type { UserPicItem } from '../../../../contract/profile.ts'
import { res } from '../../../res/index.ts'
import { storeRegistry } from '../../../store/registry.ts'
import { sleep } from '../../../unitys/timeFunc.ts'
import { underProgress } from '../LED/transfer.ts'

interface KeyAnimation {
  frames: readonly UserPicItem[][]
  delays: readonly number[]
}

/** Sends an animation to the keyboard, frame by frame. */
export async function writeAnimation(getAnimation: () => KeyAnimation | Promise<KeyAnimation>): Promise<void> {
  const { deviceStore, drawStore, toastStore } = storeRegistry
  if (deviceStore.currentDev?.deviceType.is24) return toastStore.setInfo(res.text.动态灯效提示())
  await underProgress(async (send) => {
    const { frames, delays } = await getAnimation()
    if (frames.length === 0 || !(await send(deviceStore.setUserGifStart))) return
    await sleep(500)
    for (const [currentFrame, picArr] of frames.entries()) {
      const frame = { picArr, currentFrame, frameNum: frames.length, frameDelay: delays[currentFrame] ?? 0 }
      if (!(await send(() => deviceStore.setUserGif(frame)))) return
      drawStore.setPercentage((currentFrame + 1) / frames.length)
    }
  })
}
