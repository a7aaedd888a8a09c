import { useEffect, useEffectEvent } from 'react'
import { type Capture, captureInput } from '../../store/macroStore/captureInput.ts'

/** Captures keys for as long as the view is there and asks for it. */
export function useCapture(capture: Capture | undefined): void {
  const taken = useEffectEvent<Capture['taken']>((stroke) => capture?.taken(stroke))
  const spares = useEffectEvent<Required<Capture>['spares']>((event) => capture?.spares?.(event) ?? false)
  const isOn = capture !== undefined
  const withButtons = capture?.withButtons
  useEffect(() => {
    if (!isOn) return
    const running = new AbortController()
    captureInput({ taken, spares, withButtons }, running.signal)
    return () => running.abort()
  }, [isOn, withButtons])
}
