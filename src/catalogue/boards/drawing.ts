import type { HidCode } from '../keyValue.ts'
import { type Box, parseDrawing } from './boxes.ts'
import { keyValue, type Legends, legend } from './keys.ts'

/** One key drawn over the device picture, in pixels from the layout's origin; y grows upward. */
export interface KeyLayoutEntry {
  keyName: string
  /** The key's value in the board's matrix; a `MouseKey` on a mouse, -1 on a display. */
  value: HidCode
  x: number
  y: number
  w: number
  h: number
  /** A part of a rotary knob, or another control that is no key. */
  knob?: true
  /** With `knob`: a button, not a knob. */
  btn?: true
  /** Cannot be given another function. */
  ban?: true
  /** Shown on the lighting page even as a `knob`. */
  userColor?: true
  /** Which of several positions with the same value, counted in the matrix; absent for the first. */
  index?: number
  /** The number on a mouse button. */
  mark?: string
}

export interface DeviceLayout {
  layout: readonly KeyLayoutEntry[]
  /** The origin's place on the 871 x 288 picture of the device. */
  delt: { deltX: number; deltY: number }
}

/** Fixed measures in pixels, for a board whose picture has its own. */
export interface Measures {
  deltX: number
  deltY: number
  /** From one key's left edge to the next one's. */
  pitch: number
  key: readonly [w: number, h: number]
  /** Top edge of each line of the drawing. */
  tops: readonly number[]
}

const PICTURE = { width: 871, height: 288, margin: 12 }
/** Pixels between the functions of a knob. */
const STRIP_GAP = 2
const LIGHT_OF_ITS_OWN = new Set(['User1', 'User2'])
const FIXED = new Set(['KnobMode', 'LightLoop', 'OnOff', 'Microphone', ...LIGHT_OF_ITS_OWN])

/** Measures that centre a board of this many key widths and heights on the picture. */
function centred(width: number, height: number, tops: readonly number[]): Measures {
  const { margin } = PICTURE
  const pitch = Math.min((PICTURE.width - 2 * margin) / width, (PICTURE.height - 2 * margin) / height, 54)
  const gap = Math.round(pitch / 7)
  return {
    deltX: Math.round((PICTURE.width - width * pitch + gap) / 2),
    deltY: Math.round((PICTURE.height - height * pitch + gap) / 2),
    pitch,
    key: [pitch - gap, pitch - gap],
    tops: tops.map((top) => Math.round(top * pitch)),
  }
}

function entries(box: Box, { pitch, key, tops }: Measures, legends?: Legends): KeyLayoutEntry[] {
  const left = Math.round(box.left * pitch)
  const x = box.x ?? left
  const w = box.w ?? Math.round((box.left + box.units) * pitch - pitch + key[0]) - left
  const step = Math.floor((w + STRIP_GAP) / box.names.length)
  return box.names.map((name, i) => ({
    keyName: legend(name, legends),
    value: keyValue(name),
    x: x + i * step,
    y: 0 - (tops[box.line] ?? 0),
    w: box.names.length > 1 ? step - STRIP_GAP : w,
    h: box.h ?? Math.round((box.rows - 1) * pitch + key[1]),
    ...(box.kind !== 'key' && { knob: true }),
    ...(box.kind === 'button' && { btn: true }),
    ...(FIXED.has(name) && { ban: true }),
    ...(LIGHT_OF_ITS_OWN.has(name) && { userColor: true }),
    ...(box.index && { index: box.index }),
  }))
}

/** The layout that a drawing shows. Without measures the board fills the picture. */
export function drawn(drawing: string, measures?: Measures, legends?: Legends): DeviceLayout {
  const { boxes, tops, height } = parseDrawing(drawing)
  const used = measures ?? centred(Math.max(...boxes.map((box) => box.left + box.units)), height, tops)
  return {
    layout: boxes.flatMap((box) => entries(box, used, legends)),
    delt: { deltX: used.deltX, deltY: used.deltY },
  }
}
