import { gifOutline } from '../../contract/gifBlocks.ts'
import { declaredSize, isGif } from '../../contract/pictureSize.ts'

/** Pixels of a side: several times any keyboard's screen. */
const longestSide = 2048

/** Whether a file is a PNG or GIF that can be shown. A few bytes can describe a picture that fills the memory. */
export function isShowable(file: Uint8Array): boolean {
  const size = isGif(file) ? gifOutline(file) : declaredSize(file)
  return !!size && Math.max(size.width, size.height) <= longestSide
}
