import type { LedScreenSpec } from '../../../contract/device.ts'
import { res } from '../../res/index.ts'
import { storeRegistry } from '../registry.ts'

const BLOCK = 4096
const MEBIBYTE = 1_048_576

/** How many frames of an animation a keyboard's screen takes. */
export function frameLimit({ kbW, kbH, isRgb, sevenOrEight = 8 }: LedScreenSpec): number {
  if (!isRgb) {
    const bytes = (kbW * kbH) / 8
    return bytes > 512 && bytes <= 1024 ? 25 : 50
  }
  const frame = kbW * kbH * (isRgb === '24' ? 3 : 2)
  const slot = BLOCK * (Math.floor(frame / BLOCK) + 1)
  const capacity = Math.floor((sevenOrEight * MEBIBYTE - BLOCK) / slot)
  return capacity > 250 ? 250 : capacity - 5
}

/** True, with a word to the user, when these are more frames than the limit. */
export function exceeds(limit: number, frames: number): boolean {
  if (frames > limit) storeRegistry.toastStore.setInfo(`${res.text.最大只能添加()}${limit}${res.text.张图片()}`)
  return frames > limit
}
