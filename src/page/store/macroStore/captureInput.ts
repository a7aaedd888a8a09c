import { type InputEvent, isDeadKey, overhear, PRINT_SCREEN, type Stroke, strokeOf, swallow } from './macroEvents.ts'

export interface Capture {
  /** Gets the release of a key or button that devices know. */
  taken: (stroke: Stroke) => void
  /** Mouse buttons are taken too. */
  withButtons?: boolean
  /** Names the events that are left to the page. */
  spares?: (event: InputEvent) => boolean
}

/** Takes every key from the page and the browser until the signal ends it. Of several held at once the last counts. */
export function captureInput({ taken, withButtons, spares }: Capture, signal: AbortSignal): void {
  // What began the capture is still held, and its release is none of the captured ones.
  let pressed: number | undefined
  const hear = (event: InputEvent) => {
    const stroke = strokeOf(event)
    if (spares?.(event)) {
      pressed = undefined
      return
    }
    swallow(event)
    if (stroke.action === 'down') {
      if ('repeat' in event && event.repeat) return
      pressed = isDeadKey(event) ? undefined : stroke.value
      if (isDeadKey(event) && stroke.value) taken({ ...stroke, action: 'up' })
    } else if (stroke.value && (stroke.value === pressed || stroke.value === PRINT_SCREEN)) {
      pressed = undefined
      if (stroke.type === 'keyboard') taken(stroke)
      // The click or the menu that follows a button's release belongs to the capture too.
      else setTimeout(() => signal.aborted || taken(stroke))
    }
  }
  overhear(['keydown', 'keyup'], hear, signal)
  if (!withButtons) return
  overhear(['mousedown', 'mouseup'], hear, signal)
  overhear(['click', 'auxclick', 'contextmenu'], swallow, signal)
}
