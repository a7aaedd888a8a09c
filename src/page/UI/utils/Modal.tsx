import { type ReactNode, useEffectEvent, useLayoutEffect, useRef, useState } from 'react'
import { createPortal } from 'react-dom'
import { cover, heightOf, isUppermost, type Level, placeOfFocus } from './layers.ts'

interface ModalProps {
  /** Name of the component, for tests. */
  view: string
  /** The accessible name. */
  label: string
  /** Without it Escape does nothing. A control that needs the key itself prevents its default. */
  onEscape?: () => void
  /** No key acts: neither in the layer, nor on a listener of the page, nor in the browser. */
  deaf?: boolean
  level?: Level
  children: ReactNode
}

/** A layer over the whole page. What lies under it is inert, and gets its focus back when the layer goes. */
export function Modal({ view, label, onEscape, deaf, level = 'dialog', children }: ModalProps) {
  const layer = useRef<HTMLDialogElement>(null)
  // Taken before a field of the layer can ask for the focus.
  const [focused] = useState(placeOfFocus)
  useLayoutEffect(() => (layer.current ? cover(layer.current, level, focused) : undefined), [level, focused])

  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    const isEscape =
      onEscape && event.key === 'Escape' && !event.repeat && !event.defaultPrevented && !event.isComposing
    if (!isUppermost(layer.current) || !(deaf || isEscape)) return
    event.preventDefault()
    event.stopPropagation()
    if (isEscape) onEscape()
  })
  // On the document, since the focus is nowhere after a pressed control went with its view.
  useLayoutEffect(() => {
    const listener = (event: KeyboardEvent) => onKeyDown(event)
    document.addEventListener('keydown', listener, deaf)
    return () => document.removeEventListener('keydown', listener, deaf)
  }, [deaf])

  return createPortal(
    <dialog
      ref={layer}
      open
      role={heightOf(level) > heightOf('question') ? 'alertdialog' : undefined}
      aria-label={label}
      data-view={view}
      tabIndex={-1}
      className="layer"
      style={{ zIndex: heightOf(level) }}
    >
      {children}
    </dialog>,
    document.getElementById('root') as HTMLElement,
  )
}
