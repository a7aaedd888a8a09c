import { useEffect, useRef } from 'react'
import type { HidCode } from '../../../../catalogue/keyValue.ts'
import { MouseKey } from '../../../../contract/profile.ts'
import { useStore } from '../../../store/store.ts'

const CONTROL_KEYS = new Set(['Enter', ' ', 'ArrowUp', 'ArrowDown', 'ArrowLeft', 'ArrowRight'])
const POINTER: readonly number[] = [0, MouseKey.Left, MouseKey.Middle, MouseKey.Right]

/** Whether a key serves the dialog itself. The key field takes every key but Escape, and gives the focus up after it. */
function servesDialog({ key, target }: KeyboardEvent): boolean {
  if (key === 'Escape') return true
  if (!(target instanceof HTMLElement) || (target instanceof HTMLInputElement && target.readOnly)) return false
  return key === 'Tab' || (CONTROL_KEYS.has(key) && target.matches('button, input, select'))
}

/** Reports each key that the user presses and lets go while the dialog is open. */
export function useKeyCapture(active: boolean, captured: (hid: HidCode) => void): void {
  const { macroStore } = useStore()
  const report = useRef(captured)
  report.current = captured

  useEffect(() => {
    if (!active) return
    macroStore.startSingleHook()
    macroStore.cleanSingleValue()
    // The key that opened the dialog is let go inside it, and is none of the captured ones.
    let pressed = ''
    const down = (event: KeyboardEvent) => {
      if (servesDialog(event)) return
      event.preventDefault()
      pressed = event.code
      macroStore.startSingleHook()
    }
    const up = ({ code }: KeyboardEvent) => {
      const hid = macroStore.currentSingleValue
      macroStore.cleanSingleValue()
      if (code !== pressed) return
      pressed = ''
      if (!POINTER.includes(hid)) report.current(hid)
    }
    window.addEventListener('keydown', down)
    window.addEventListener('keyup', up)
    return () => {
      window.removeEventListener('keydown', down)
      window.removeEventListener('keyup', up)
    }
  }, [active, macroStore])
}
