/** A double click to most systems: milliseconds from the first click to the second press, and pixels between them. */
const DOUBLE_TIME = 500
const DOUBLE_WAY = 5

const isGone = (element: Element | null): boolean => element?.isConnected === false || !!element?.closest('[inert]')

/**
 * Where the first half of a double click took its control away, or laid a dialog over it, the second is not meant for
 * what came in its place.
 */
export function dropStrayClicks(): void {
  let control: Element | null = null
  let group: Element | null = null
  let [time, x, y] = [0, 0, 0]
  const hear = (event: MouseEvent) => {
    // A layer of waiting goes by itself: whoever clicks on after it means what lies there by then.
    if (event.target instanceof Element && event.target.closest('[role=alertdialog]')) {
      control = null
      group = null
      return
    }
    const isStray =
      event.type === 'pointerdown'
        ? // The browser has not counted it yet. Where the control alone was replaced, it may begin to drag the new one.
          isGone(group) &&
          event.timeStamp - time < DOUBLE_TIME &&
          Math.hypot(event.clientX - x, event.clientY - y) < DOUBLE_WAY
        : isGone(control) && event.detail > 1
    if (isStray) {
      event.stopPropagation()
      if (event.type !== 'pointerdown') event.preventDefault()
    } else if (event.type === 'click' && event.target instanceof Element) {
      control = event.target.closest('button, label') ?? event.target
      group = control.parentElement
      ;[time, x, y] = [event.timeStamp, event.clientX, event.clientY]
    }
  }
  for (const type of ['pointerdown', 'mousedown', 'click'] as const) window.addEventListener(type, hear, true)
}
