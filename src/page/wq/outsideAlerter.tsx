import { type CSSProperties, type ReactNode, useEffect, useRef } from 'react'

export interface OutsideAlerterProps {
  clickOutsideHandle: () => void
  style?: CSSProperties
  children?: ReactNode
}

/** Reports presses released outside its content, but for those in elements of the class "notoutside". */
export function OutsideAlerter({ clickOutsideHandle, style, children }: OutsideAlerterProps) {
  const box = useRef<HTMLDivElement>(null)
  const handler = useRef(clickOutsideHandle)
  handler.current = clickOutsideHandle
  useEffect(() => {
    const released = ({ target }: MouseEvent) => {
      if (!(target instanceof Element) || box.current?.contains(target)) return
      if (!target.closest('.notoutside')) handler.current()
    }
    document.addEventListener('mouseup', released)
    return () => document.removeEventListener('mouseup', released)
  }, [])
  return (
    <div ref={box} style={{ width: '100%', height: '100%', ...style }}>
      {children}
    </div>
  )
}
