import { gifOutline } from '../../contract/gifBlocks.ts'
import { declaredSize, isGif } from '../../contract/pictureSize.ts'

/** Pixels of a side: several times any keyboard's screen. */
const longestSide = 2048
/** Of all frames: ten times what the largest film on a keyboard has. */
const mostPixels = 64e6
const mostBytes = 16 * 1024 * 1024

/** Whether a file is a PNG or GIF that can be shown. A few bytes can describe a picture that fills the memory. */
export function isShowable(file: Uint8Array): boolean {
  if (file.length > mostBytes) return false
  const gif = isGif(file) ? gifOutline(file) : undefined
  const size = isGif(file) ? gif : declaredSize(file)
  if (!size || Math.max(size.width, size.height) > longestSide) return false
  return size.width * size.height * (gif?.delays.length ?? 1) <= mostPixels
}
