/** What a key or a side button does; a knob does several things, from left to right. */
interface Part {
  name: string
  /** Cannot be given another function. */
  fixed: boolean
  /** The push of a knob, when it counts as an ordinary key. */
  ordinary: boolean
}

/** One key, knob or side button of a drawing, in key widths and heights. */
export interface Box {
  kind: 'key' | 'knob' | 'button'
  /** Nothing where a knob has no push. */
  parts: (Part | undefined)[]
  line: number
  left: number
  units: number
  rows: number
  /** How far it stands below its row, as arrow keys often do. */
  drop: number
  /** Pixels, where the picture has its own. */
  w?: number
  h?: number
  x?: number
  index?: number
}

/** An empty line of a drawing, in key heights. */
const SPACE = 0.3
const DROP = 0.2

/**
 * `name:1.5x2` is a key one and a half widths wide and two rows high, `_` a gap, `<a,b,c>` a knob with its functions
 * (`_` for none, `(a)` for a push that counts as an ordinary key), `{a}` a button on the board's side. `*a` cannot be
 * given another function. `!` sets a key a little below its row. Pixels can follow: `=46x26` for the size, `@432` for
 * the left edge. `#1` names the second position with the same value in the matrix.
 */
const TOKEN =
  /^(?<name><.+>|\{.+\}|.[^:=@#!]*)(?::(?<units>[\d.]+)(?:x(?<rows>\d))?)?(?<low>!)?(?:=(?<w>\d+)(?:x(?<h>\d+))?)?(?:@(?<x>\d+))?(?:#(?<index>\d))?$/

function parsePart(text: string): Part | undefined {
  if (text === '_') return undefined
  const name = text.replace(/^\*(?=.)/, '')
  const ordinary = /^\(.+\)$/.test(name)
  return { name: ordinary ? name.slice(1, -1) : name, fixed: name !== text, ordinary }
}

function parseLine(text: string, line: number): Box[] {
  let left = 0
  return text
    .trim()
    .split(/\s+/)
    .flatMap((token) => {
      const fields = TOKEN.exec(token)?.groups
      if (!fields?.name) throw new Error(`"${token}" is no key of a drawing.`)
      const { name } = fields
      const number = (field: string) => (fields[field] === undefined ? undefined : Number(fields[field]))
      const units = number('units') ?? 1
      left += units
      if (name === '_') return []
      const kind = name.startsWith('<') ? 'knob' : name.startsWith('{') ? 'button' : 'key'
      return {
        kind,
        parts: (kind === 'key' ? [name] : name.slice(1, -1).split(',')).map(parsePart),
        line,
        left: left - units,
        units,
        rows: number('rows') ?? 1,
        drop: fields.low ? DROP : 0,
        w: number('w'),
        h: number('h'),
        x: number('x'),
        index: number('index'),
      }
    })
}

/** A drawing's boxes and the top of each of its lines: one line for each row, an empty one for a gap. */
export function parseDrawing(drawing: string): { boxes: Box[]; tops: number[] } {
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
  return { boxes, tops }
}
