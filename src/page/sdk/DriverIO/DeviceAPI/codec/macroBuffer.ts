import { MAX_MACRO_DELAY, type MacroEvent } from '../../../../../contract/profile.ts'
import type { SlotMacro } from '../DeviceInterface.ts'
import { word, wordBytes } from './bytes.ts'
import { mouseActionTable, mouseKeyOf } from './keyEntry.ts'

/**
 * A macro slot: the repeat count, then the events, then zeros. A key or button takes two bytes when a delay of up to
 * 127 ms follows it, else four with a 16-bit delay; the first four zero bytes end the macro.
 */
export const MACRO_LENGTH = 256
/** A macro that reaches this length is full, so that it ends in zeros. */
const FULL_LENGTH = 248

const MOVE = 0xf9
const DOWN = 0x80
/** What a slot holds that was never written. */
const ERASED = 0xff
const MAX_SHORT_DELAY = 0x7f

const signed = (byte = 0): number => (byte << 24) >> 24

/** Code, attribute and, for a move, the way; nothing for a button that the firmware has no code for. */
function eventBytes(event: MacroEvent, delay: number): number[] | undefined {
  if (event.type === 'mouse_move') return [MOVE, delay, (event.dx ?? 0) & 0xff, (event.dy ?? 0) & 0xff]
  const value = event.value ?? 0
  const code = event.type === 'keyboard' ? value : mouseActionTable[value as keyof typeof mouseActionTable]?.[0]
  return code ? [code, (event.action === 'down' ? DOWN : 0) | delay] : undefined
}

function encodeEvents(events: MacroEvent[]): number[] {
  const known = events.filter((event) => event.type === 'delay' || eventBytes(event, 0))
  const bytes: number[] = []
  /** The last event still lacks its 16-bit delay. */
  let open = false
  let folded = false
  for (const [i, event] of known.entries()) {
    if (event.type === 'delay') {
      const delay = Math.min(event.value ?? 0, MAX_MACRO_DELAY)
      if (open) bytes.push(...wordBytes(delay))
      else if (delay && !folded) bytes.push(0, 0, ...wordBytes(delay))
      open = folded = false
      continue
    }
    if (open) bytes.push(0, 0)
    const next = known[i + 1]
    const delay = next?.type === 'delay' && (next.value ?? 0) <= MAX_SHORT_DELAY ? (next.value ?? 0) : 0
    bytes.push(...(eventBytes(event, delay) ?? []))
    folded = delay > 0
    open = !folded
  }
  return bytes
}

export const isMacroFull = (events: MacroEvent[]): boolean => 2 + encodeEvents(events).length >= FULL_LENGTH

/** Nothing when the events don't fit into a slot. */
export function encodeMacro({ macroEvents, repeatCount }: SlotMacro): Uint8Array | undefined {
  const bytes = [...wordBytes(repeatCount), ...encodeEvents(macroEvents)]
  if (bytes.length > MACRO_LENGTH) return undefined
  const buffer = new Uint8Array(MACRO_LENGTH)
  buffer.set(bytes)
  return buffer
}

export function decodeMacro(buffer: ArrayLike<number>): SlotMacro {
  const byte = (offset: number) => buffer[offset] ?? 0
  const macroEvents: MacroEvent[] = []
  let at = 2
  while (at + 4 <= buffer.length && (word(buffer, at) || word(buffer, at + 2))) {
    const code = byte(at)
    if (code === ERASED) break
    const shortDelay = byte(at + 1) & MAX_SHORT_DELAY
    const isMove = code === MOVE
    if (isMove) macroEvents.push({ type: 'mouse_move', dx: signed(byte(at + 2)), dy: signed(byte(at + 3)) })
    else macroEvents.push(...pressEvent(code, byte(at + 1) & DOWN ? 'down' : 'up'))
    const size = isMove ? 4 : 2
    const delay = shortDelay || word(buffer, at + size)
    if (delay) macroEvents.push({ type: 'delay', value: delay })
    at += shortDelay ? size : size + 2
  }
  return { macroEvents, repeatCount: word(buffer, 0) }
}

function pressEvent(code: number, action: 'down' | 'up'): MacroEvent[] {
  if (code >= 4 && code <= 239) return [{ type: 'keyboard', action, value: code }]
  const button = mouseKeyOf(code)
  return button === undefined ? [] : [{ type: 'mouse_button', action, value: button }]
}
