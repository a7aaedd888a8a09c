import type { Gif } from './files.ts'
import { checkTransparent, drawOver, type Picture, transparentPicture } from './picture.ts'

/** A partial frame this empty is a change of the one before, not a picture of its own. */
const CHANGE_SHARE = 0.9

/**
 * The whole picture at each frame of a GIF. Many GIFs name no way to clear a frame, so it follows from the frames
 * themselves: those of a GIF with transparent parts start afresh, unless they only change a little.
 */
export function* composedFrames(gif: Gif, limit: number): Generator<{ picture: Picture; delay: number }> {
  const isTransparent = gif.frames[0]?.picture.data.some((value, at) => at % 4 === 3 && value === 0)
  let canvas = transparentPicture(gif.width, gif.height)
  for (const [at, { picture, left, top, delay }] of gif.frames.slice(0, limit).entries()) {
    const isWhole = picture.width === gif.width && picture.height === gif.height
    const isChange = at > 0 && !isWhole && checkTransparent(picture) >= CHANGE_SHARE
    if (isTransparent && !isChange) canvas = transparentPicture(gif.width, gif.height)
    drawOver(canvas, picture, left, top)
    yield { picture: canvas, delay }
  }
}
