import type { DeviceLayout } from '../../../catalogue/boards/drawing.ts'
import type { UserPicItem } from '../../../contract/profile.ts'
import { isSameKey } from './keyColours.ts'
import { BLACK, colourAt, type Picture, pictureOf } from './picture.ts'

/** An animation of the key lights is stored as a GIF of its keyboard, at a tenth of its size on the page. */
export const KEYBOARD_GIF_SIZE = { width: 87, height: 29 }
const SCALE = 10
const CASE_COLOUR = 0x5a6068

/** The keys that have a light, with the place of each on the small picture. */
const lightsOf = ({ layout, delt }: DeviceLayout) =>
  layout
    .filter(({ knob }) => !knob)
    .map(({ value, index, x, y, w, h }) => ({
      hid: value,
      index,
      left: (delt.deltX + x) / SCALE,
      top: (delt.deltY - y) / SCALE,
      right: (delt.deltX + x + w) / SCALE,
      bottom: (delt.deltY - y + h) / SCALE,
    }))

/** What lies under the key colours of a device without a picture of its own: its case, a pixel wider than its keys. */
export function drawnCase(layout: DeviceLayout): Picture {
  const lights = lightsOf(layout)
  const left = Math.min(...lights.map((key) => key.left)) - 1
  const top = Math.min(...lights.map((key) => key.top)) - 1
  const right = Math.max(...lights.map((key) => key.right)) + 1
  const bottom = Math.max(...lights.map((key) => key.bottom)) + 1
  return pictureOf(KEYBOARD_GIF_SIZE, (x, y) =>
    x >= left && x <= right && y >= top && y <= bottom ? CASE_COLOUR : BLACK,
  )
}

/** Each frame's key colours over the background. The first of two keys that overlap lies on top. */
export function drawKeyColours(background: Picture, layout: DeviceLayout, frames: UserPicItem[][]): Picture[] {
  const { width, height } = KEYBOARD_GIF_SIZE
  const lights = lightsOf(layout)
  const keyAt = Array.from({ length: width * height }, (_, at) => {
    const [x, y] = [at % width, Math.floor(at / width)]
    return lights.findIndex(({ left, top, right, bottom }) => x >= left && x <= right && y >= top && y <= bottom)
  })
  return frames.map((items) => {
    const colours = lights.map((key) => items.find((item) => isSameKey(item, key))?.rgb)
    return pictureOf(KEYBOARD_GIF_SIZE, (x, y) => colours[keyAt[y * width + x] ?? -1] ?? colourAt(background, x, y))
  })
}

/** The colours back from such a picture: each key's is that at its middle. */
export function readKeyColours(picture: Picture, layout: DeviceLayout): UserPicItem[] {
  return lightsOf(layout).map(({ hid, index, left, top, right, bottom }) => {
    const rgb = colourAt(picture, Math.round((left + right) / 2), Math.round((top + bottom) / 2))
    // The picture may be that of another model, which has no key there.
    return { hid, index, rgb: rgb === CASE_COLOUR ? BLACK : rgb }
  })
}
