import fontFile from '@fontsource/fusion-pixel-8px-proportional-sc/files/fusion-pixel-8px-proportional-sc-latin-400-normal.woff2'
import { res } from '../../../res/index.ts'
import { BLACK, type Picture, pictureOf } from '../../../store/pictures/picture.ts'
import { ownGlyph } from './pixelFont.ts'

const HEIGHT = 7
/** The font is drawn at this many times its size, and then read at the middle of each dot. */
const SCALE = 10
/** It has Chinese letters of seven by seven dots. */
const FAMILY = 'Fusion Pixel'
const FONT = `${8 * SCALE}px "${FAMILY}", sans-serif`
const FONT_ADVANCE = 8

/** From the start of a letter to the next, in pixels. */
function advance(letter: string, own: string[] | undefined): number {
  if (letter.trim() && !own) return FONT_ADVANCE
  if (own?.[0] && letter > '~') return own[0].length + 1
  if (letter === 'i' || letter === 'l') return 3
  if (!Number.isNaN(Number(letter))) return 5
  if (res.regexp.charLarge.test(letter) || letter === 'm') return 6
  return res.regexp.charSmall.test(letter) ? 5 : 7
}

let face: FontFace | undefined

/** The rows of a letter that is not among our own. */
async function fontGlyph(letter: string): Promise<string[]> {
  face ??= await new FontFace(FAMILY, `url("${fontFile}")`).load()
  document.fonts.add(face)
  const side = HEIGHT * SCALE
  const surface = new OffscreenCanvas(side, side).getContext('2d')
  if (!surface) return []
  surface.font = FONT
  surface.fillText(letter, 0, side - SCALE)
  const { data } = surface.getImageData(0, 0, side, side)
  const isLit = (x: number, y: number) => (data[4 * SCALE * ((y + 0.5) * side + x + 0.5) + 3] ?? 0) > 127
  return Array.from({ length: HEIGHT }, (_, y) =>
    Array.from({ length: HEIGHT }, (_, x) => (isLit(x, y) ? '#' : '.')).join(''),
  )
}

/** A text on one line, seven pixels high. */
export async function textPicture(text: string, colour: number): Promise<Picture> {
  let rows = Array<string>(HEIGHT).fill('.')
  for (const letter of text.normalize()) {
    const own = ownGlyph(letter)
    const glyph = own ?? (letter.trim() ? await fontGlyph(letter) : [])
    const width = advance(letter, own)
    rows = rows.map((row, y) => row + (glyph[y] ?? '').padEnd(width).slice(0, width))
  }
  return pictureOf({ width: rows[0]?.length ?? 1, height: HEIGHT }, (x, y) => (rows[y]?.[x] === '#' ? colour : BLACK))
}
