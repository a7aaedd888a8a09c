import type { Size } from '../../../contract/pictureSize.ts'
import { type Box, blackAndWhite, meanColour, type Picture } from './picture.ts'

/** How a picture comes to another size. */
export interface Fitting extends Size {
  /**
   * `fit`: shrunk to fit and centred on black; `blackAndWhite`: the same in these two colours; `cut`: as it is, from
   * its top left corner; `stretch`: to fill the size.
   */
  mode: 'fit' | 'blackAndWhite' | 'cut' | 'stretch'
}

/** A file and, of a GIF, how many of its frames are wanted. */
export interface Source {
  file: Blob
  frames: number
}

/** The size at which a picture fits; it is never enlarged. */
export function getImgAutoSize({ width, height }: Size, target: Size): Size {
  if (width < target.width && height < target.height) return { width, height }
  return target.width / target.height < width / height
    ? { width: target.width, height: Math.ceil((target.width * height) / width) }
    : { width: Math.ceil((target.height * width) / height), height: target.height }
}

function surfaceOf({ width, height }: Size): OffscreenCanvasRenderingContext2D {
  const surface = new OffscreenCanvas(width, height).getContext('2d', { willReadFrequently: true })
  if (!surface) throw new Error('No surface to draw on.')
  surface.imageSmoothingQuality = 'high'
  surface.fillRect(0, 0, width, height)
  return surface
}

const imageDataOf = ({ data, width, height }: Picture) => new ImageData(data, width, height)

/** A picture at its new size, and the area of it that is no black bar. */
interface Fitted {
  picture: Picture
  area: Box
}

function areaFor(bitmap: Size, { mode, ...size }: Fitting): Box {
  if (mode === 'cut') return { left: 0, top: 0, right: bitmap.width, bottom: bitmap.height }
  const { width, height } = mode === 'stretch' ? size : getImgAutoSize(bitmap, size)
  const left = Math.floor((size.width - width) / 2)
  const top = Math.floor((size.height - height) / 2)
  return { left, top, right: left + width, bottom: top + height }
}

function fitted(bitmap: ImageBitmap, fitting: Fitting): Fitted {
  const { width, height } = fitting
  const surface = surfaceOf(fitting)
  const area = areaFor(bitmap, fitting)
  surface.drawImage(bitmap, area.left, area.top, area.right - area.left, area.bottom - area.top)
  bitmap.close()
  return { picture: { width, height, data: surface.getImageData(0, 0, width, height).data }, area }
}

/** What a viewer shows of the file, one picture after the other: all frames at their own size would fill the memory. */
async function* picturesOf({ file, frames }: Source, fitting: Fitting): AsyncGenerator<Fitted> {
  if (frames === 0) return yield fitted(await createImageBitmap(file), fitting)
  const decoder = new ImageDecoder({ data: await file.arrayBuffer(), type: 'image/gif' })
  for (let frameIndex = 0; frameIndex < frames; frameIndex++) {
    const { image } = await decoder.decode({ frameIndex })
    yield fitted(await createImageBitmap(image), fitting)
    image.close()
  }
}

export async function decodePictures(source: Source, fitting: Fitting): Promise<Picture[]> {
  const frames: Fitted[] = []
  for await (const frame of picturesOf(source, fitting)) frames.push(frame)
  const pictures = frames.map(({ picture }) => picture)
  return fitting.mode === 'blackAndWhite' && frames[0] ? blackAndWhite(pictures, frames[0].area) : pictures
}

/** For each picture, fitted to the size, the mean colour of each area. */
export async function decodeColours(source: Source, size: Size, areas: Box[]): Promise<number[][]> {
  const colours: number[][] = []
  for await (const { picture } of picturesOf(source, { ...size, mode: 'fit' })) {
    colours.push(areas.map((area) => meanColour(picture, area)))
  }
  return colours
}

export async function encodePng(picture: Picture): Promise<Uint8Array> {
  const surface = surfaceOf(picture)
  surface.putImageData(imageDataOf(picture), 0, 0)
  return new Uint8Array(await (await surface.canvas.convertToBlob()).arrayBuffer())
}
