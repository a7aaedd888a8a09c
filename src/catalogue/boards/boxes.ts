/** One key, knob or side button of a drawing, in key widths and heights. */
export interface Box {
  kind: 'key' | 'knob' | 'button'
  /** The key's name; a knob has its functions from left to right. */
  names: string[]
  line: number
  left: number
  units: number
  rows: number
  /** Pixels, where the picture has its own. */
  w?: number
  h?: number
  x?: number
  index?: number
}

/** An empty line of a drawing, in key heights. */
const SPACE = 0.3

/**
 * `name:1.5x2` is a key one and a half widths wide and two rows high, `_` a gap, `<a,b,c>` a knob with its functions,
 * `{a}` a button on the board's side. Pixels can follow: `=46x26` for the size, `@432` for the left edge. `#1` names
 * the second position with the same value in the matrix.
 */
const TOKEN =
  /^(?<name><.+>|\{.+\}|.[^:=@#]*)(?::(?<units>[\d.]+)(?:x(?<rows>\d))?)?(?:=(?<w>\d+)(?:x(?<h>\d+))?)?(?:@(?<x>\d+))?(?:#(?<index>\d))?$/

function parseLine(text: string, line: number): Box[] {
  let left = 0
  return text
    .trim()
    .split(/\s+/)
    .flatMap((token) => {
      const part = TOKEN.exec(token)?.groups
      if (!part?.name) throw new Error(`"${token}" is no key of a drawing.`)
      const number = (field: string) => (part[field] === undefined ? undefined : Number(part[field]))
      const units = number('units') ?? 1
      left += units
      if (part.name === '_') return []
      const kind = part.name.startsWith('<') ? 'knob' : part.name.startsWith('{') ? 'button' : 'key'
      return {
        kind,
        names: kind === 'key' ? [part.name] : part.name.slice(1, -1).split(','),
        line,
        left: left - units,
        units,
        rows: number('rows') ?? 1,
        w: number('w'),
        h: number('h'),
        x: number('x'),
        index: number('index'),
      }
    })
}

/** A drawing's boxes, the top of each of its lines and its whole height: one line for each row, an empty one for a gap. */
export function parseDrawing(drawing: string): { boxes: Box[]; tops: number[]; height: number } {
  const boxes: Box[] = []
  const tops: number[] = []
  let height = 0
  for (const text of drawing.trim().split('\n')) {
    if (!text.trim()) {
      height += SPACE
      continue
    }
    boxes.push(...parseLine(text, tops.length))
    tops.push(height)
    height += 1
  }
  return { boxes, tops, height }
}
