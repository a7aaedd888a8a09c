import type { DeviceLayout } from '../../../catalogue/boards/drawing.ts'
import type { UserPicItem } from '../../../contract/profile.ts'
import { numToRgb, rgbToNum } from '../../unitys/rgbNum.ts'
import { readPicture } from './files.ts'
import { getKeyPath } from './getKeyPath.ts'
import { isSameKey } from './keyColours.ts'
import { blackPicture, type Picture, scaled } from './picture.ts'

/** A keyboard's picture at a tenth of its size on the page. */
const WIDTH = 87
const HEIGHT = 29
const SCALE = 10

/** The keys that have a light, with the place of each on the small picture. */
const lightsOf = ({ layout, delt }: DeviceLayout) =>
  layout
    .filter(({ knob }) => !knob)
    .map(({ value, index, x, y, w, h }) => ({
      hid: value,
      index,
      left: (delt.deltX + x) / SCALE,
      top: (delt.deltY - y) / SCALE,
      width: w / SCALE,
      height: h / SCALE,
    }))

/** What lies under the key colours: the device's own picture, where the company has one. */
export async function devicePicture(deviceName: string): Promise<Picture> {
  const address = getKeyPath(deviceName)
  if (!address) return blackPicture(WIDTH, HEIGHT)
  const picture = await readPicture(await (await fetch(address)).blob())
  return scaled(picture, WIDTH, HEIGHT)
}

export function drawKeyColours(background: Picture, layout: DeviceLayout, items: UserPicItem[]): Picture {
  const picture = { ...background, data: new Uint8ClampedArray(background.data) }
  // The first of two keys that overlap lies on top.
  for (const { hid, index, left, top, width, height } of lightsOf(layout).toReversed()) {
    const item = items.find((other) => isSameKey(other, { hid, index }))
    if (!item) continue
    const { r, g, b } = numToRgb(item.rgb)
    for (let y = Math.ceil(top); y <= Math.min(HEIGHT - 1, top + height); y++) {
      for (let x = Math.ceil(left); x <= Math.min(WIDTH - 1, left + width); x++) {
        picture.data.set([r, g, b, 255], (y * WIDTH + x) * 4)
      }
    }
  }
  return picture
}

/** The colours back from such a picture: each key's is that at its middle. */
export function readKeyColours({ width, data }: Picture, layout: DeviceLayout, items: UserPicItem[]): UserPicItem[] {
  const lights = lightsOf(layout)
  return items.map((item) => {
    const key = lights.find((light) => isSameKey(light, item))
    if (!key) return item
    const x = Math.round(key.left + key.width / 2)
    const y = Math.round(key.top + key.height / 2)
    const [red = 0, green = 0, blue = 0] = data.subarray((y * width + x) * 4)
    return { ...item, rgb: rgbToNum(red, green, blue) }
  })
}
