/** Tabs and menu entries only pass the focus on, and nobody types to try a mouse's sliders out. */
const CONTROLS = '#screen :is(button, select, input):not(:read-write, [role=tab], [role=menuitem], .dpi-slider *)'

let isPointerLatest = false

/** Whether the latest press was the pointer's, not a key's. */
export const isWorkedByPointer = (): boolean => isPointerLatest

/**
 * Users type to try an effect or a layer out. A control that the pointer used gives up the focus at their first key,
 * without taking it. No sooner: until then dialogs come back to the control, and Tab goes on from it.
 */
export function sparePointedControls(): void {
  let pointed = new WeakSet<Element>()
  const listen = <Type extends keyof WindowEventMap>(
    type: Type,
    hear: (event: WindowEventMap[Type], target: Element) => void,
  ) => window.addEventListener(type, (event) => event.target instanceof Element && hear(event, event.target), true)

  listen('pointerdown', (_, target) => {
    isPointerLatest = true
    const control = (target.closest('label')?.control ?? target).closest(CONTROLS)
    if (control) pointed.add(control)
  })
  // At its release Tab has arrived.
  listen('keyup', ({ key, altKey }, target) => {
    if (key === 'Tab' && !altKey && target.closest('#screen')) pointed = new WeakSet()
  })
  listen('keydown', (event, target) => {
    isPointerLatest = false
    if (!(target instanceof HTMLElement) || !pointed.has(target) || target.matches(':open')) return
    if (event.key === 'Tab' || event.key === 'Escape') return
    target.blur()
    // These two make the system's commands.
    if (!event.altKey && !event.metaKey) event.preventDefault()
  })
}
