import { res } from '../../../res/index.ts'
import { readGif, readPicture, whyUnreadable } from '../../../store/pictures/files.ts'
import { storeRegistry } from '../../../store/registry.ts'

const MAX_DELAY = 255

/** The time that an animation shows each frame: that of its first, as far as a keyboard's screen takes it. */
export const gifDelay = ({ frames }: { frames: { delay: number }[] }): number =>
  Math.min(frames[0]?.delay ?? 0, MAX_DELAY)

/** Puts a picture into the selected frame, or an animation in place of all frames. Rejects what can't be read. */
export async function loadPicture(file: Blob): Promise<void> {
  const { drawStore, toastStore } = storeRegistry
  const sender = 'file2Canvas'
  toastStore.setGIFState('bussy', sender)
  try {
    if (file.type === 'image/gif') {
      const gif = readGif(new Uint8Array(await file.arrayBuffer()))
      if (drawStore.gifCut2AllDrawArr(gif)) drawStore.setFrameDelay(gifDelay(gif))
    } else {
      drawStore.img2DrawArr(await readPicture(file))
    }
    drawStore.setZoom(1)
    drawStore.forgetSteps()
  } finally {
    toastStore.setGIFState('idle', sender)
  }
}

/** Takes a file that the user chose. */
export async function importFile(file: File): Promise<void> {
  const { toastStore } = storeRegistry
  if (!file.type.includes('image')) return toastStore.setInfo(res.text.请勿添加图片以外的文件())
  await loadPicture(file).catch((error) => toastStore.setInfo(whyUnreadable(error, file.type === 'image/gif')))
}
