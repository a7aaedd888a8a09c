import { type CSSProperties, type ReactNode, useEffect, useRef } from 'react'

export interface OutsideAlerterProps {
  clickOutsideHandle: () => void
  /** Selects what does not count as outside. */
  spared?: string
  style?: CSSProperties
  children?: ReactNode
}

/** Reports presses released outside its content, and buttons there that a key works. */
export function OutsideAlerter({ clickOutsideHandle, spared = '.notoutside', style, children }: OutsideAlerterProps) {
  const box = useRef<HTMLDivElement>(null)
  const handler = useRef(clickOutsideHandle)
  handler.current = clickOutsideHandle
  useEffect(() => {
    const released = ({ target }: MouseEvent) => {
      if (!(target instanceof Element) || box.current?.contains(target)) return
      if (!target.closest(spared)) handler.current()
    }
    const clickedByKey = (event: MouseEvent) => event.detail === 0 && released(event)
    const shown = new AbortController()
    document.addEventListener('mouseup', released, { signal: shown.signal })
    document.addEventListener('click', clickedByKey, { signal: shown.signal, capture: true })
    return () => shown.abort()
  }, [spared])
  return (
    <div ref={box} style={{ width: '100%', height: '100%', ...style }}>
      {children}
    </div>
  )
}
