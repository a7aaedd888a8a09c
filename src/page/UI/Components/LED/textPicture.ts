import { res } from '../../../res/index.ts'
import { blackPicture, type Picture } from '../../../store/pictures/picture.ts'
import { numToRgb } from '../../../unitys/rgbNum.ts'
import { GLYPHS } from './pixelFont.ts'

const HEIGHT = 7
/** The system's font is drawn at this many times the size, and then judged block by block. */
const SCALE = 10
/** A block with more ink than this is lit; thin strokes rarely fill half of one. */
const LIT = 0.4

/** From the start of a letter to the next, in pixels. */
function advance(letter: string): number {
  if (letter === 'i' || letter === 'l') return 3
  if (!Number.isNaN(Number(letter))) return 5
  if (res.regexp.charLarge.test(letter) || letter === 'm') return 6
  return res.regexp.charSmall.test(letter) ? 5 : 7
}

/** A letter that the pixel font lacks, Chinese ones among them, in the system's font. */
function systemGlyph(letter: string): string[] {
  const side = HEIGHT * SCALE
  const surface = new OffscreenCanvas(side, side).getContext('2d')
  if (!surface) return []
  surface.font = `bold ${side}px sans-serif`
  surface.fillText(letter, 0, side - SCALE, side)
  const isLit = (x: number, y: number) => {
    const { data } = surface.getImageData(x * SCALE, y * SCALE, SCALE, SCALE)
    const opaque = data.filter((value, at) => at % 4 === 3 && value > 127)
    return opaque.length > LIT * SCALE * SCALE
  }
  return Array.from({ length: HEIGHT }, (_, y) =>
    Array.from({ length: HEIGHT }, (_, x) => (isLit(x, y) ? '#' : '.')).join(''),
  )
}

/** A text on one line, seven pixels high. */
export function textPicture(text: string, colour: number): Picture {
  const letters = [...text]
  const picture = blackPicture(1 + letters.reduce((width, letter) => width + advance(letter), 0), HEIGHT)
  const { r, g, b } = numToRgb(colour)
  let left = 1
  for (const letter of letters) {
    const rows = GLYPHS[letter]?.split(' ') ?? (letter.trim() ? systemGlyph(letter) : [])
    for (const [y, row] of rows.entries())
      for (const [x, dot] of [...row].entries())
        if (dot === '#') picture.data.set([r, g, b], (y * picture.width + left + x) * 4)
    left += advance(letter)
  }
  return picture
}
