import { type MacroEvent, MouseKey } from '../../../contract/profile.ts'
import { keyUsage } from './keyUsage.ts'

export type InputEvent = KeyboardEvent | MouseEvent

/** A key or mouse button going down or up; its value is 0 when devices don't know it. */
export type Stroke = MacroEvent & Required<Pick<MacroEvent, 'action' | 'value'>>

/** By button number. */
const BUTTONS = [MouseKey.Left, MouseKey.Middle, MouseKey.Right, MouseKey.Back, MouseKey.Forward]

/** The desktop takes this key's press for itself and passes on only the release. */
export const PRINT_SCREEN = 70

/** An accent that waits for its letter. Until that comes Linux passes on no release, not even the accent's own. */
export const isDeadKey = (event: InputEvent): boolean => 'key' in event && event.key === 'Dead'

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
