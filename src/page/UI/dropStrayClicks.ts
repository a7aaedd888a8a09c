/** A double click to most systems: milliseconds from one click to the next press, and pixels between them. */
const DOUBLE_TIME = 500
const DOUBLE_WAY = 5

/** The browser counts clicks, but has not yet done so at a `pointerdown`. */
const isSecond = (event: MouseEvent, first: MouseEvent): boolean =>
  event.type === 'pointerdown'
    ? event.timeStamp - first.timeStamp < DOUBLE_TIME &&
      Math.hypot(event.clientX - first.clientX, event.clientY - first.clientY) < DOUBLE_WAY
    : event.detail > 1

/**
 * Where the first half of a double click took its control away, or laid a dialog over it, the second is not meant for
 * what came in its place.
 */
export function dropStrayClicks(): void {
  let first: MouseEvent | undefined
  let control: Element | undefined
  const hear = (event: MouseEvent) => {
    if (first && control && isSecond(event, first) && (!control.isConnected || control.closest('[inert]'))) {
      event.stopPropagation()
      if (event.type !== 'pointerdown') event.preventDefault()
    } else if (event.type === 'click' && event.target instanceof Element) {
      first = event
      control = event.target.closest('button, label') ?? event.target
    }
  }
  for (const type of ['pointerdown', 'mousedown', 'click'] as const) window.addEventListener(type, hear, true)
}
