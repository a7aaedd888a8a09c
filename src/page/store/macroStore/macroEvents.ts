import { MAX_MACRO_DELAY, type MacroEvent, MouseKey } from '../../../contract/profile.ts'
import { res } from '../../res/index.ts'

/** By button number. */
const BUTTONS = [MouseKey.Left, MouseKey.Middle, MouseKey.Right, MouseKey.Back, MouseKey.Forward]

/** Usages that the key code alone does not tell apart, by the name of the physical key. */
const PHYSICAL_KEYS: Readonly<Record<string, number>> = {
  ShiftRight: 229,
  ControlRight: 228,
  AltRight: 230,
  NumpadEnter: 88,
}

function keyUsage({ code, keyCode }: KeyboardEvent): number {
  return PHYSICAL_KEYS[code] ?? res.映射.keyCodeMapHIDCode(keyCode) ?? 0
}

function converted(event: KeyboardEvent | MouseEvent): MacroEvent {
  const action = event.type.endsWith('up') ? 'up' : 'down'
  return 'code' in event
    ? { type: 'keyboard', action, value: keyUsage(event) }
    : { type: 'mouse_button', action, value: BUTTONS[event.button] ?? 0 }
}

let lastEvent: Event | undefined
let lastTime: number | undefined

/** Forgets when the last event was, so that the next one gets no delay. */
export function cleanTime(): void {
  lastTime = undefined
}

/** The macro events of one event of the window: the delay since the one before, and the key or button. */
export function getMacroEvents(event: KeyboardEvent | MouseEvent): MacroEvent[] {
  if (event === lastEvent) return []
  lastEvent = event
  const now = Math.floor(performance.now())
  const delay = Math.min(MAX_MACRO_DELAY, now - (lastTime ?? now))
  lastTime = now
  const action = converted(event)
  return delay ? [{ type: 'delay', value: delay }, action] : [action]
}
