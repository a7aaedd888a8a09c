import { encodeGif } from '../src/page/store/pictures/gifWriter.ts'
import { pictureOf } from '../src/page/store/pictures/picture.ts'

/** Slopes of colour under grain, which compress as badly as a photo does. */
const scene = (x: number, y: number) => (((x >> 1) & 0xff) << 16) | ((y & 0xff) << 8) | Math.floor(Math.random() * 64)

async function photo(): Promise<File> {
  const { data, width, height } = pictureOf({ width: 6000, height: 4000 }, scene)
  const canvas = new OffscreenCanvas(width, height)
  canvas.getContext('2d')?.putImageData(new ImageData(data, width, height), 0, 0)
  const type = 'image/jpeg'
  return new File([await canvas.convertToBlob({ type })], 'photo.jpg', { type })
}

function film(): File {
  const frames = Array.from({ length: 60 }, (_, frame) => ({
    picture: pictureOf({ width: 480, height: 270 }, (x, y) => scene(x + 8 * frame, y) & 0xe0e030),
    delay: 40,
  }))
  return new File([encodeGif(frames).slice()], 'film.gif', { type: 'image/gif' })
}

const nextTurn = () => new Promise((next) => setTimeout(next))

/** Runs on the drawing board: the milliseconds until an import is on show, and the longest without a turn of the page. */
async function timeImport(kind: 'photo' | 'film'): Promise<{ taken: number; silence: number }> {
  const chosen = new DataTransfer()
  chosen.items.add(await { photo, film }[kind]())
  const shown = () => document.querySelector<HTMLCanvasElement>('.drawing-view canvas')?.toDataURL()
  const before = shown()

  const began = performance.now()
  let [last, silence] = [began, 0]
  const turn = async (wait: () => Promise<unknown>) => {
    await wait()
    silence = Math.max(silence, performance.now() - last)
    last = performance.now()
  }
  document.querySelector('.drawing-view')?.dispatchEvent(new DragEvent('drop', { dataTransfer: chosen, bubbles: true }))
  do await turn(nextTurn)
  while (document.querySelector('[aria-busy]'))
  await turn(() => new Promise(requestAnimationFrame).then(nextTurn))
  if (shown() === before) throw new Error(`The ${kind} was not imported.`)
  return { taken: last - began, silence }
}

Object.assign(globalThis, { timeImport })
