import { res } from '../../res/index.ts'
import { storeRegistry } from '../registry.ts'

/** A frame's delay travels in one byte. */
export const MAX_DELAY = 255

/** What viewers show a frame for that names no time. */
const USUAL_DELAY = 100

/** The delay of a GIF's frame as a keyboard takes it. */
export const deviceDelay = (delay = 0): number => Math.min(MAX_DELAY, delay || USUAL_DELAY)

/** True, with a word to the user, for a delay that a GIF can't hold: it counts in hundredths of a second. */
export function isTooFast(delay: number): boolean {
  if (delay < 10) storeRegistry.toastStore.setErr(res.text.延迟低于10ms无法生成动画())
  return delay < 10
}
