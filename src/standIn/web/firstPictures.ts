import { deflateRawSync } from 'node:zlib'
import { GIFEncoder } from 'gifenc'

const HUES = 32
const FRAMES = 8
const DAY = 24 * 60 * 60

const palette = Array.from({ length: HUES }, (_, hue) =>
  [0, 1, 2].map((channel) => Math.round(128 + 127 * Math.cos(2 * Math.PI * (hue / HUES + channel / 3)))),
)

/** An animation whose hues flow along a pattern, as raw DEFLATE. */
const flowing = (width: number, height: number, hueAt: (x: number, y: number) => number) => () => {
  const gif = GIFEncoder()
  for (let frame = 0; frame < FRAMES; frame++) {
    const hue = (_: unknown, at: number) => hueAt(at % width, Math.floor(at / width)) + (frame * HUES) / FRAMES
    const pixels = Uint8Array.from({ length: width * height }, hue).map((hue) => hue % HUES)
    gif.writeFrame(pixels, width, height, { palette, delay: 100 })
  }
  gif.finish()
  return deflateRawSync(gif.bytes())
}

/** The screen among the first devices, and a model with key animations: its id stands in the place of a width. */
const screen = { screen_type: 'GIF', width: 240, height: 135 }
const keys = { screen_type: 'keyboard_gif', width: 2239, height: 0 }

const drawn = [
  ['Rings', 'Marta', screen, flowing(240, 135, (x, y) => Math.hypot(x - 120, y - 67) / 3)],
  ['Waves', 'Jonas', screen, flowing(240, 135, (x, y) => y / 4 + 4 + 4 * Math.sin(x / 20))],
  ['Rainbow', 'Ines', keys, flowing(87, 29, (x) => x / 3)],
] as const

/** The pictures that are shared at the very first start. They have no stored file: it is drawn when it is asked for. */
export const firstPictures = () =>
  drawn.map(([title, user_name, kind], place) => ({
    userId: 0,
    user_name,
    scores: {},
    bit_image: {
      ...kind,
      id: place + 1,
      md5: title,
      title,
      description: '',
      download_times: 12 - 5 * place,
      create_at: { secs_since_epoch: Math.floor(Date.now() / 1000) - (9 - 4 * place) * DAY },
    },
  }))

export const firstPictureFile = (name: string): Uint8Array | undefined => drawn.find(([title]) => title === name)?.[3]()
