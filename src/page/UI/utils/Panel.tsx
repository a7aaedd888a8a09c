import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react'
import { OutsideAlerter } from '../../wq/outsideAlerter.tsx'
import { inheritFocus } from './layers.ts'

interface PanelProps {
  /** Name of the component, for tests. */
  view: string
  label: string
  className: string
  close: () => void
  children: ReactNode
}

/** A dialog that leaves the page alive: a click beside it closes it and acts too. So does Escape close it. */
export function Panel({ view, label, className, close, children }: PanelProps) {
  const panel = useRef<HTMLDialogElement>(null)
  const [opener] = useState(document.activeElement)
  const onKeyDown = useEffectEvent(({ key, defaultPrevented, isComposing }: KeyboardEvent) => {
    // It may give up a word of an input method.
    if (key === 'Escape' && !defaultPrevented && !isComposing) close()
  })
  useEffect(() => {
    panel.current?.focus()
    // On the window, which no key reaches that a layer above has taken.
    const listener = (event: KeyboardEvent) => onKeyDown(event)
    window.addEventListener('keydown', listener)
    return () => {
      window.removeEventListener('keydown', listener)
      if (opener instanceof HTMLElement) inheritFocus(opener)
    }
  }, [opener])
  return (
    <dialog ref={panel} open aria-label={label} data-view={view} tabIndex={-1} className={className}>
      <OutsideAlerter clickOutsideHandle={close} spared=".panel-button, .busy">
        {children}
      </OutsideAlerter>
    </dialog>
  )
}
