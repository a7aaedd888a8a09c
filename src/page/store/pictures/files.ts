import { type BirpcReturn, createBirpc } from 'birpc'
import { gifOutline } from '../../../contract/gifBlocks.ts'
import { declaredSize, isGif, type Size } from '../../../contract/pictureSize.ts'
import { res } from '../../res/index.ts'
import type { MessageKey } from '../../res/string/texts/zh-CN.ts'
import type { GifFrame } from './gifWriter.ts'
import type { Fitting, Source } from './imgApi.ts'
import type { Box, Picture } from './picture.ts'
import type { PictureJobs } from './pictureWorker.ts'

const MAX_BYTES = 256 * 2 ** 20
/** More than a camera's photo has. */
const MAX_PIXELS = 120e6
const MAX_GIF_PIXELS = 4096 * 4096
/** Of all frames that are read: 255 of a full HD film fit. */
const MAX_ANIMATION_PIXELS = 600e6

/** A file that is refused; its message is for the user. */
export class Unreadable extends Error {
  constructor(message: MessageKey, cause?: unknown) {
    super(res.text[message](), { cause })
  }
}

/** Whether showing a picture of this size would take more memory than any real one does. */
const isTooLarge = ({ width, height }: Size, gif: boolean): boolean =>
  width * height > (gif ? MAX_GIF_PIXELS : MAX_PIXELS)

/** Whether these bytes are a PNG or GIF file that the page may hand to the browser as it is. */
export function canBeShown(bytes: Uint8Array): boolean {
  const size = isGif(bytes) ? gifOutline(bytes) : declaredSize(bytes)
  return !!size && !isTooLarge(size, isGif(bytes))
}

/** The frames of a file; the only picture of any other than a GIF, which has no delays. */
export interface Frames<Frame> {
  frames: Frame[]
  /** Milliseconds; 0 where a frame names none. */
  delays: number[]
}

export const fileOf = (bytes: Uint8Array): Blob => new Blob([bytes.slice()])

/** Each job has a thread of its own, whose memory goes with it. */
async function inWorker<R>(job: (worker: BirpcReturn<PictureJobs>) => Promise<R>): Promise<R> {
  const worker = new Worker(new URL('./pictureWorker.ts', import.meta.url), { type: 'module' })
  const jobs = createBirpc<PictureJobs>(
    {},
    {
      post: (call) => worker.postMessage(call),
      on: (take) => worker.addEventListener('message', ({ data }) => take(data)),
      timeout: -1,
    },
  )
  worker.addEventListener('error', ({ message }) => jobs.$close(new Error(message)))
  try {
    return await job(jobs)
  } finally {
    worker.terminate()
  }
}

/** The size of a picture of any kind that the browser knows. It decodes none before it is drawn. */
function sizeByBrowser(file: Blob): Promise<Size | undefined> {
  const image = new Image()
  return new Promise<Size | undefined>((resolve) => {
    image.onload = () => resolve({ width: image.naturalWidth, height: image.naturalHeight })
    image.onerror = () => resolve(undefined)
    image.src = URL.createObjectURL(file)
  }).finally(() => URL.revokeObjectURL(image.src))
}

/** The delays of the frames that will be read. Raises for a file that is not to be decoded. */
async function inspect(file: Blob, limit: number): Promise<number[]> {
  if (file.size > MAX_BYTES) throw new Unreadable('图片限制')
  const bytes = new Uint8Array(await file.arrayBuffer())
  const size = declaredSize(bytes) ?? (await sizeByBrowser(file))
  // The browser shows a drawing of shapes, but only on the page's own thread.
  if (file.type === 'image/svg+xml') throw new Unreadable('不支持该图片格式')
  if (!size) throw new Unreadable(file.type === 'image/gif' ? '图片无效' : '不支持该图片格式')
  if (isTooLarge(size, isGif(bytes))) throw new Unreadable('图片限制')
  if (!isGif(bytes)) return []

  const outline = gifOutline(bytes)
  if (!outline) throw new Unreadable('图片无效')
  const delays = outline.delays.slice(0, limit)
  const pixels = outline.width * outline.height * delays.length
  if (isTooLarge(outline, true) || pixels > MAX_ANIMATION_PIXELS) throw new Unreadable('图片限制')
  return delays
}

async function read<Frame>(
  file: Blob,
  limit: number,
  decode: (worker: BirpcReturn<PictureJobs>, source: Source) => Promise<Frame[]>,
): Promise<Frames<Frame>> {
  const delays = await inspect(file, limit)
  try {
    return { delays, frames: await inWorker((worker) => decode(worker, { file, frames: delays.length })) }
  } catch (error) {
    throw new Unreadable(delays.length > 0 ? '无法绘制该GIF图' : '图片无效', error)
  }
}

/** What a viewer shows of a file, whatever its name says, up to a number of frames. */
export const readPictures = (file: Blob, limit: number, fitting: Fitting): Promise<Frames<Picture>> =>
  read(file, limit, (worker, source) => worker.decodePictures(source, fitting))

/** The same as the mean colours of areas, in a picture that is fitted to the size. */
export const readColours = (file: Blob, limit: number, size: Size, areas: Box[]): Promise<Frames<number[]>> =>
  read(file, limit, (worker, source) => worker.decodeColours(source, size, areas))

export const writePng = (picture: Picture): Promise<Uint8Array> => inWorker((worker) => worker.encodePng(picture))

export const writeGif = (frames: GifFrame[]): Promise<Uint8Array> => inWorker((worker) => worker.encodeGif(frames))

/** The picture as the background of GIF frames that each bring this many colours of their own. */
export const asBackground = (picture: Picture, colours: number): Promise<Picture> =>
  inWorker((worker) => worker.withRoomFor(colours, picture))
