/*
 * Pins down the macro codec both by exact bytes and by round trip. Small builders make the events,
 * encodeMacro turns them into a slot, and decodeMacro reads that slot back. The last test covers
 * the size limits.
 */
import { expect, test } from 'vitest'
import { type MacroEvent, MouseKey } from '../../../../../contract/profile.ts'
import { decodeMacro, encodeMacro, isMacroFull } from './macroBuffer.ts'

const down = (value: number): MacroEvent => ({ type: 'keyboard', action: 'down', value })
const up = (value: number): MacroEvent => ({ type: 'keyboard', action: 'up', value })
const press = (value: number): MacroEvent => ({ type: 'mouse_button', action: 'down', value })
const delay = (value: number): MacroEvent => ({ type: 'delay', value })
const move = (dx: number, dy: number): MacroEvent => ({ type: 'mouse_move', dx, dy })

/**
 * Trailing zero bytes are cut, so the expected strings leave out the slot's padding.
 */
const hex = (buffer: Uint8Array | undefined) =>
  Array.from(buffer ?? [], (byte) => byte.toString(16).padStart(2, '0'))
    .join(' ')
    .replace(/( 00)+$/, '')

// A delay of 50 is 0x32 and shares its byte with the down flag 0x80, giving b2; 300 exceeds 127
// and follows as 2c 01, low byte first.
test.each<[string, MacroEvent[], string]>([
  ['delays stand in the event before them', [down(4), delay(50), up(4), delay(300)], '04 b2 04 00 2c 01'],
  ['a delay at the start', [delay(500), down(4), delay(1)], '00 00 f4 01 04 81'],
  ['two delays in a row', [down(4), delay(200), delay(5)], '04 80 c8 00 00 00 05'],
  ['a short and a long way', [move(-5, 3), delay(10), move(1, 1), delay(256)], 'f9 0a fb 03 f9 00 01 01 00 01'],
  ['buttons', [press(MouseKey.Forward), delay(127)], 'f3 ff'],
])('%s', (_, macroEvents, events) => {
  const buffer = encodeMacro({ macroEvents, repeatCount: 258 })
  expect(buffer).toHaveLength(256)
  expect(hex(buffer)).toBe(`02 01 ${events}`)
  expect(decodeMacro(buffer ?? [])).toEqual({ macroEvents, repeatCount: 258 })
})

// In the last row the button is dropped before encoding, so its delay of 9 folds into the key
// before it as 04 89.
test.each<[string, MacroEvent[], MacroEvent[]]>([
  ['no delay between two keys', [down(4), down(5), up(5)], [down(4), down(5), up(5)]],
  ['an empty delay does not end the macro', [delay(0), delay(0), down(4), up(4)], [down(4), up(4)]],
  [
    'a button without a code leaves its delay',
    [down(4), press(MouseKey.Dpi), delay(9), up(4)],
    [down(4), delay(9), up(4)],
  ],
])('%s', (_, macroEvents, read) => {
  expect(decodeMacro(encodeMacro({ macroEvents, repeatCount: 1 }) ?? []).macroEvents).toEqual(read)
})

test('a macro is full at 248 bytes, and refused where it would not fit', () => {
  // Each pair takes two bytes behind the two of the repeat count: 122 pairs make 246, 123 make
  // 248, 127 exactly 256, and 128 make 258.
  const short = (count: number) => Array.from({ length: count }, () => [down(4), delay(1)]).flat()
  expect(isMacroFull(short(122))).toBe(false)
  expect(isMacroFull(short(123))).toBe(true)
  expect(encodeMacro({ macroEvents: short(127), repeatCount: 1 })).toBeDefined()
  expect(encodeMacro({ macroEvents: short(128), repeatCount: 1 })).toBeUndefined()
})
