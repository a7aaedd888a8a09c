/** From the lowest to the highest. Of two layers on one level the later covers the earlier. */
const LEVELS = ['dialog', 'question', 'loading', 'sleep', 'progress'] as const

export type Level = (typeof LEVELS)[number]

export const heightOf = (level: Level): number => LEVELS.indexOf(level) + 1

/** The open layers, the uppermost last. */
let layers: { element: HTMLElement; level: Level }[] = []
/** Where the focus was in the screen, and in each layer, when it was covered. */
const lastFocus = new WeakMap<Element, HTMLElement>()

/** Where the focus was last sent. While a control is being left, and writes its value, the document names none. */
let nextFocus: Element | null = null

export const followFocus = (): void =>
  window.addEventListener('focusout', ({ relatedTarget }) => (nextFocus = relatedTarget as Element | null), true)

export const placeOfFocus = (): Element | null =>
  document.activeElement === document.body ? nextFocus : document.activeElement

/** The focus is only lent: a field must not take that for the user's leaving it, and write its value. */
function focusUnnoticed(element: HTMLElement | undefined): void {
  const hush = (event: Event) => event.stopPropagation()
  window.addEventListener('focusout', hush, true)
  element?.focus({ preventScroll: true })
  window.removeEventListener('focusout', hush, true)
}

/** Leaves pointer and keyboard to the uppermost layer, or to the screen when there is none. */
function settle(): void {
  const surfaces = [document.getElementById('screen') ?? [], layers.map(({ element }) => element)].flat()
  const top = surfaces.pop()
  if (!top) return
  top.inert = false
  if (!top.contains(document.activeElement)) focusUnnoticed(lastFocus.get(top))
  lastFocus.delete(top)
  // The control may have gone meanwhile: then the layer takes the focus, or the panel that is open on the screen.
  if (!top.contains(document.activeElement)) focusUnnoticed(top.querySelector('dialog') ?? top)
  for (const surface of surfaces) surface.inert = true
}

/** Takes the place of a control that went with the focus: at once, or when the layers over the screen have gone. */
export function inheritFocus(element: HTMLElement): void {
  const covered = element.closest('[inert]')
  if (covered) {
    if (!lastFocus.get(covered)?.isConnected) lastFocus.set(covered, element)
  } else if (document.activeElement === document.body) element.focus()
}

export const isUppermost = (element: HTMLElement | null): boolean => layers.at(-1)?.element === element

/**
 * Lays the element over what is below its level; answers how to take it away. `showModal` would not do: it stacks
 * by time alone, covers the toasts, and closes at a second Escape whatever the page says.
 */
export function cover(element: HTMLElement, level: Level, focused: Element | null): () => void {
  const surface = focused?.closest('#screen, .layer')
  if (surface && focused instanceof HTMLElement) lastFocus.set(surface, focused)
  layers = [...layers, { element, level }].sort((a, b) => heightOf(a.level) - heightOf(b.level))
  settle()
  return () => {
    layers = layers.filter((layer) => layer.element !== element)
    // React is still changing the document, and would put the focus back where it found it.
    queueMicrotask(settle)
  }
}
