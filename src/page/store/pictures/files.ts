import { decode, encode } from 'fast-png'
import { applyPalette, GIFEncoder, quantize } from 'gifenc'
import { decompressFrame, parseGIF } from 'gifuct-js'
import { res } from '../../res/index.ts'
import { type Picture, transparentPicture } from './picture.ts'

interface GifFrame {
  left: number
  top: number
  picture: Picture
  /** Milliseconds. */
  delay: number
}

export interface Gif {
  width: number
  height: number
  frames: GifFrame[]
}

const MAX_COLOURS = 256
/** Hundredths of a second that browsers show a frame for when it names no time. */
const NO_DELAY = 10

export const toPng = ({ width, height, data }: Picture): Uint8Array => encode({ width, height, data, channels: 4 })

/** Reads a PNG of eight bits a channel, as this application and the browser's canvas write them. */
export function fromPng(png: Uint8Array): Picture {
  const { width, height, data, channels } = decode(png)
  const picture = transparentPicture(width, height)
  const isGrey = channels < 3
  for (let pixel = 0; pixel < width * height; pixel++) {
    const from = pixel * channels
    const colour = [0, 1, 2].map((channel) => data[from + (isGrey ? 0 : channel)] ?? 0)
    const alpha = channels % 2 ? 255 : (data[from + channels - 1] ?? 0)
    picture.data.set([...colour, alpha], pixel * 4)
  }
  return picture
}

/** Reads a picture of any kind that the browser knows; rejects for another file. */
export async function readPicture(file: Blob): Promise<Picture> {
  const bitmap = await createImageBitmap(file)
  const surface = new OffscreenCanvas(bitmap.width, bitmap.height).getContext('2d')
  if (!surface) throw new Error('Invalid surface')
  surface.drawImage(bitmap, 0, 0)
  const { width, height, data } = surface.getImageData(0, 0, bitmap.width, bitmap.height)
  return { width, height, data: new Uint8ClampedArray(data) }
}

/**
 * Raises for a file that is no GIF. Each picture is decoded when it is asked for: all of a long animation would fill the
 * memory.
 */
export function readGif(bytes: Uint8Array): Gif {
  const parsed = parseGIF(Uint8Array.from(bytes).buffer)
  const { width, height } = parsed.lsd
  const frames = parsed.frames.flatMap((frame) => {
    if (!('image' in frame)) return []
    const { left, top, width, height } = frame.image.descriptor
    return {
      left,
      top,
      delay: 10 * (frame.gce?.delay || NO_DELAY),
      get picture() {
        return { width, height, data: decompressFrame(frame, parsed.gct, true).patch }
      },
    }
  })
  if (frames.length === 0) throw new Error('Invalid GIF')
  return { width, height, frames }
}

/** What the user is told about a file that can't be read. */
export function whyUnreadable(error: unknown, isGif: boolean): string {
  console.warn('picture: ', error)
  const reason = String(error)
  if (reason.includes('Invalid')) return res.text.图片无效()
  if (!isGif) return res.text.不支持该图片格式()
  return reason.includes('RangeError') ? res.text.图片限制() : res.text.无法完成请求()
}

/** The colours of a picture; nothing when they are too many for a GIF. */
function exactPalette({ data }: Picture): number[][] | undefined {
  const colours = new Map<number, number[]>()
  for (let at = 0; at < data.length; at += 4) {
    const colour = Array.from(data.subarray(at, at + 3))
    const [red = 0, green = 0, blue = 0] = colour
    colours.set((red << 16) | (green << 8) | blue, colour)
    if (colours.size > MAX_COLOURS) return undefined
  }
  return [...colours.values()]
}

export function writeGif(frames: { picture: Picture; delay: number }[]): Uint8Array {
  const gif = GIFEncoder()
  for (const { picture, delay } of frames) {
    const palette = exactPalette(picture) ?? quantize(picture.data, MAX_COLOURS)
    gif.writeFrame(applyPalette(picture.data, palette), picture.width, picture.height, { palette, delay })
  }
  gif.finish()
  return gif.bytes()
}
