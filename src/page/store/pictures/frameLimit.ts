import type { LedScreenSpec } from '../../../contract/device.ts'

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
