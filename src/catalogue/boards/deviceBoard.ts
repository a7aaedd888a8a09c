import { entryValue } from '../keyValue.ts'
import type { Board } from './board.ts'
import { BOARDS, type BoardName } from './boards.ts'
import type { DeviceLayout } from './drawing.ts'
import type { KeyMatrix } from './wiring.ts'

/** Devices whose names do not say their board, or not its wiring. */
const NAMED = new Map<string, BoardName>([
  ['default', 'marl'],
  ['orvane', 'orvane'],
  ['marl', 'marl'],
  ['marl_pro', 'marl'],
  ['marl_k100a_0029', 'k100af'],
  ['du108', 'du108'],
  ['quor_test', 'du108'],
  ['quor_marl', 'quormarl'],
  ['quor_3098', 'quor3098'],
  ['QuorCommon', 'quorcommon'],
  ['qv200common', 'k104'],
  ['ro100common', 'ro100'],
  ['common_mouse', 'mouse'],
])

/** `<line>_<board>_<serial>`, and words that tell variants of a model apart. */
const MODEL_NAME = /^(?<line>[a-z0-9]+)_(?<board>[a-z0-9]+)_\d+(?:_[a-z0-9]+)*$/

/** The matrix of the first lines has 112 positions; their full-size models answer with the later length. */
const FIRST_LENGTH = 4 * 112
const FIRST_FULL_SIZE = [BOARDS.k108f, BOARDS.du108f]

function find(deviceName: string): { board: Board; line?: string } | undefined {
  const named = NAMED.get(deviceName)
  if (named) return { board: BOARDS[named] }
  const { line, board } = MODEL_NAME.exec(deviceName)?.groups ?? {}
  return board && Object.hasOwn(BOARDS, board) ? { board: BOARDS[board as BoardName], line } : undefined
}

/** The names of the keys that a board wires behind so many bytes of its matrix. */
function keysBehind(length: number, board: Board): string[] {
  const names: string[] = []
  for (let at = length; at < board.matrix.length; at += 4) {
    const held = entryValue(board.matrix.slice(at, at + 4))
    if (held)
      names.push(board.layout.layout.find(({ value }) => value === held)?.keyName.replace('\n', ' ') ?? `${held}`)
  }
  return names
}

/** The factory content of a device's key layers. */
export function defaultMatrix(deviceName: string): KeyMatrix {
  const found = find(deviceName)
  if (!found) throw new Error(`No board is known for "${deviceName}".`)
  const { matrix } = found.board
  if (found.line !== 'marl' || FIRST_FULL_SIZE.includes(found.board)) return matrix
  const lost = keysBehind(FIRST_LENGTH, found.board).join(', ')
  if (lost) throw new Error(`The matrix of "${deviceName}" ends before these keys of its board: ${lost}.`)
  return matrix.slice(0, FIRST_LENGTH)
}

/** The on-screen key layouts by device name. A name without a board, or none, gives the default layout. */
export const 键鼠坐标 = {
  get: (deviceName = ''): DeviceLayout => (find(deviceName)?.board ?? BOARDS.marl).layout,
}
