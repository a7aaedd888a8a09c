import { useEffect, useRef } from 'react'
import type { HidCode } from '../../../../catalogue/keyValue.ts'
import { res } from '../../../res/index.ts'
import { macChange } from '../../../res/映射.ts'
import { type InputEvent, overhear } from '../../../store/macroStore/macroEvents.ts'
import { type BoxProps, boxStyle } from '../../../wq/box.tsx'
import { isWorkedByPointer } from '../../sparePointedControls.ts'
import { useCapture } from '../../utils/useCapture.ts'
import { spokenLegend } from '../keyPath/legend.ts'
import { nameOfKey } from '../keyPath/nameOfKey.ts'

interface KeyFieldProps extends BoxProps {
  hid: HidCode
  setKey: (hid: HidCode) => void
}

/**
 * Shows a key, and takes whichever is pressed next. Shift+Tab, which is no single key, leads out of it: the keyboard then
 * works the dialog's other controls, until the mouse is used again.
 */
export function KeyField({ hid, setKey, ...box }: KeyFieldProps) {
  const field = useRef<HTMLInputElement>(null)
  /** From the start for whoever opened the dialog by a key, and so may have nothing else. */
  const isNavigating = useRef(!isWorkedByPointer())

  const spares = (event: InputEvent): boolean => {
    // Another layer covers the dialog.
    if (field.current?.closest('[inert]')) return true
    const isTab = 'key' in event && event.key === 'Tab'
    if (isTab && event.shiftKey) isNavigating.current = true
    return isNavigating.current && (isTab || event.target !== field.current)
  }
  useCapture({ taken: ({ value }) => setKey(value), spares })

  useEffect(() => {
    const shown = new AbortController()
    const focus = () => isNavigating.current || field.current?.focus()
    const pointed = () => {
      isNavigating.current = false
    }
    field.current?.focus()
    overhear(['pointerdown'], pointed, shown.signal)
    overhear(['click'], focus, shown.signal)
    return () => shown.abort()
  }, [])

  const placeholder = res.text.请输入按键()
  return (
    <div style={boxStyle(box)}>
      <input
        ref={field}
        className="field key-field"
        aria-label={placeholder}
        placeholder={placeholder}
        value={macChange(spokenLegend(nameOfKey(hid)))}
        readOnly
      />
    </div>
  )
}
