import { type MacroEvent, MouseKey } from '../../../contract/profile.ts'
import { res } from '../../res/index.ts'

export type InputEvent = KeyboardEvent | MouseEvent

/** A key or mouse button going down or up; its value is 0 when devices don't know it. */
export type Stroke = MacroEvent & Required<Pick<MacroEvent, 'action' | 'value'>>

/** By button number. */
const BUTTONS = [MouseKey.Left, MouseKey.Middle, MouseKey.Right, MouseKey.Back, MouseKey.Forward]

/** Usages that the key code alone does not tell apart, by the name of the physical key. */
const PHYSICAL_KEYS: Readonly<Record<string, number>> = {
  ShiftRight: 229,
  ControlRight: 228,
  AltRight: 230,
  NumpadEnter: 88,
}

/** The desktop takes this key's press for itself and passes on only the release. */
export const PRINT_SCREEN = 70

const keyUsage = ({ code, keyCode }: KeyboardEvent): number =>
  PHYSICAL_KEYS[code] ?? res.映射.keyCodeMapHIDCode(keyCode) ?? 0

export function strokeOf(event: InputEvent): Stroke {
  const action = event.type.endsWith('up') ? 'up' : 'down'
  return 'code' in event
    ? { type: 'keyboard', action, value: keyUsage(event) }
    : { type: 'mouse_button', action, value: BUTTONS[event.button] ?? 0 }
}

/** Hears events before anything on the page does, until the signal ends it. */
export function overhear(types: readonly string[], listener: (event: InputEvent) => void, signal: AbortSignal): void {
  for (const type of types) document.addEventListener(type, listener as EventListener, { capture: true, signal })
}

/** Keeps an event from the page and from the browser. */
export function swallow(event: Event): void {
  event.preventDefault()
  event.stopPropagation()
}
