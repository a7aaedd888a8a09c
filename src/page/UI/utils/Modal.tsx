import { type KeyboardEvent, type ReactNode, useEffect, useRef } from 'react'
import { createPortal } from 'react-dom'

interface ModalProps {
  /** Name of the component, for tests. */
  view: string
  /** The accessible name. */
  label: string
  close: () => void
  zIndex?: number
  children: ReactNode
}

const FOCUSABLE = ':is(button, input, select, textarea, [tabindex="0"]):not(:disabled, [tabindex="-1"])'

/** A layer over the whole page that keeps the keyboard's focus until it goes, and then gives it back. */
export function Modal({ view, label, close, zIndex = 1000, children }: ModalProps) {
  const layer = useRef<HTMLDivElement>(null)
  useEffect(() => {
    const before = document.activeElement
    if (!layer.current?.contains(before)) layer.current?.focus()
    return () => {
      if (before instanceof HTMLElement) before.focus()
    }
  }, [])
  // A pressed control can go with its view; the keyboard must not be lost with it.
  useEffect(() => {
    if (document.activeElement === document.body) layer.current?.focus()
  })

  const onKeyDown = (event: KeyboardEvent) => {
    if (event.key === 'Escape') {
      event.stopPropagation()
      close()
    }
    if (event.key !== 'Tab' || event.defaultPrevented) return
    const stops = [...(layer.current?.querySelectorAll<HTMLElement>(FOCUSABLE) ?? [])].filter((stop) =>
      stop.checkVisibility(),
    )
    const [from, to] = event.shiftKey ? [stops[0], stops.at(-1)] : [stops.at(-1), stops[0]]
    if (document.activeElement !== from && document.activeElement !== layer.current) return
    event.preventDefault()
    to?.focus()
  }

  return createPortal(
    <div
      ref={layer}
      role="dialog"
      aria-modal
      aria-label={label}
      data-view={view}
      tabIndex={-1}
      className="modal"
      style={{ zIndex }}
      onKeyDown={onKeyDown}
    >
      {children}
    </div>,
    document.getElementById('root') as HTMLElement,
  )
}
