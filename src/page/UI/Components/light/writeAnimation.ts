import { res } from '../../../res/index.ts'
import { underProgress } from '../../../store/pictures/transfer.ts'
import type { KeyAnimation } from '../../../store/pictures/userGifStore.ts'
import { storeRegistry } from '../../../store/registry.ts'
import { sleep } from '../../../utils/timeFunc.ts'

/** Sends an animation to the keyboard, frame by frame. Who has none to give has told the user why. */
export async function writeAnimation(getAnimation: () => Promise<KeyAnimation | undefined>): Promise<void> {
  const { deviceStore, drawStore, toastStore } = storeRegistry
  if (deviceStore.currentDev?.deviceType.is24) return toastStore.setInfo(res.text.动态灯效提示())
  await underProgress(async (send) => {
    const { frames = [], delays = [] } = (await getAnimation()) ?? {}
    if (frames.length === 0 || !(await send(deviceStore.setUserGifStart))) return
    await sleep(500)
    for (const [currentFrame, picArr] of frames.entries()) {
      const frame = { picArr, currentFrame, frameNum: frames.length, frameDelay: delays[currentFrame] ?? 0 }
      if (!(await send(() => deviceStore.setUserGif(frame)))) return
      drawStore.setPercentage((currentFrame + 1) / frames.length)
    }
  })
}
