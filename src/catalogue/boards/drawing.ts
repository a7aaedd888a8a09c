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

/** The halves of a split board lean towards each other: the nearer a key is to the split, the lower it stands. */
interface Lean {
  /** The middle of the split, in key widths from the left. */
  split: number
  /** How far from it the lean begins. */
  reach: number
  slope: number
}

export interface Look {
  /** Absent: the board fills the picture. */
  measures?: Measures
  legends?: Legends
  lean?: Lean
}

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

/** How far a key stands below the line of its row, in key heights. */
function drop({ left, units, drop }: Box, lean?: Lean): number {
  if (!lean) return drop
  const away = Math.max(left - lean.split, lean.split - left - units, 0)
  return drop + lean.slope * Math.max(0, lean.reach - away)
}

function entries(box: Box, { pitch, key, tops }: Measures, { legends, lean }: Look): KeyLayoutEntry[] {
  const left = Math.round(box.left * pitch)
  const x = box.x ?? left
  const w = box.w ?? Math.round((box.left + box.units) * pitch - pitch + key[0]) - left
  const step = Math.floor((w + STRIP_GAP) / box.parts.length)
  return box.parts.flatMap((part, i) =>
    part
      ? {
          keyName: legend(part.name, legends),
          value: keyValue(part.name),
          x: x + i * step,
          y: 0 - (tops[box.line] ?? 0) - Math.round(drop(box, lean) * pitch),
          w: box.parts.length > 1 ? step - STRIP_GAP : w,
          h: box.h ?? Math.round((box.rows - 1) * pitch + key[1]),
          ...(box.kind !== 'key' && !part.ordinary && { knob: true }),
          ...(box.kind === 'button' && { btn: true }),
          ...(part.fixed && { ban: true }),
          ...(LIGHT_OF_ITS_OWN.has(part.name) && { userColor: true }),
          ...(box.index && { index: box.index }),
        }
      : [],
  )
}

/** The layout that a drawing shows. */
export function drawn(drawing: string, look: Look = {}): DeviceLayout {
  const { boxes, tops } = parseDrawing(drawing)
  const width = Math.max(...boxes.map((box) => box.left + box.units))
  const height = Math.max(...boxes.map((box) => (tops[box.line] ?? 0) + box.rows + drop(box, look.lean)))
  const measures = look.measures ?? centred(width, height, tops)
  return {
    layout: boxes.flatMap((box) => entries(box, measures, look)),
    delt: { deltX: measures.deltX, deltY: measures.deltY },
  }
}
