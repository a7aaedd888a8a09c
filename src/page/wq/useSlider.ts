import { type ComponentProps, startTransition, useEffect, useEffectEvent, useOptimistic, useState } from 'react'

export interface SliderProps {
  /** The accessible name. */
  label: string
  min: number
  max: number
  step?: number
  value: number
  isDisabled?: boolean
  /** Follows the hand. */
  setValue?: (value: number) => void
  /** Called once, when the user lets go of another value. That value stays on show until a promised write is over. */
  setValueFinish?: (value: number) => unknown
}

/** Taps on a key that follow each other sooner are one gesture: the loading layer of a write would take the next ones. */
const TAP_PAUSE = 500

/**
 * What every slider shows: the value in the user's hand, else its owner's. `input` goes to the range input that takes
 * pointer and keys; `valueAt` gives the value for a position of that input.
 */
export function useSlider(props: SliderProps, valueAt = (position: number) => position) {
  const { label, min, max, step, value, isDisabled, setValue, setValueFinish } = props
  const [held, setHeld] = useState<number>()
  const [isBetweenTaps, setBetweenTaps] = useState(false)
  const [resting, showMeanwhile] = useOptimistic(value)
  const shown = held ?? resting
  const inRange = (to: number) => Math.min(max, Math.max(min, to))

  const letGo = () => {
    setHeld(undefined)
    setBetweenTaps(false)
    if (held === undefined || held === resting) return
    const written = setValueFinish?.(held)
    startTransition(async () => {
      showMeanwhile(held)
      await written
    })
  }
  const endTaps = useEffectEvent(letGo)
  useEffect(() => {
    if (!isBetweenTaps) return
    const timer = setTimeout(() => endTaps(), TAP_PAUSE)
    // The write should be over before the pointer's next click, and not come between its press and its release.
    const moved = ({ target }: PointerEvent) => target !== document.activeElement && endTaps()
    window.addEventListener('pointermove', moved)
    return () => {
      clearTimeout(timer)
      window.removeEventListener('pointermove', moved)
    }
  }, [isBetweenTaps])

  const input = {
    'aria-label': label,
    min,
    max,
    step,
    value: shown,
    disabled: isDisabled,
    // A value outside the range stands at its end, where a press moves nothing and yet chooses that end.
    onPointerDown: ({ button }) => {
      if (button !== 0 || isDisabled) return
      setHeld(inRange(shown))
      setBetweenTaps(false)
    },
    onChange: ({ target }) => {
      const to = valueAt(target.valueAsNumber)
      setHeld(to)
      setValue?.(to)
    },
    onPointerUp: letGo,
    onPointerCancel: letGo,
    // Another button's press takes the slider from the hand.
    onLostPointerCapture: letGo,
    onKeyDown: () => setBetweenTaps(false),
    onKeyUp: () => setBetweenTaps(true),
    onBlur: letGo,
  } satisfies ComponentProps<'input'>

  /** Where a value lies on the track, from 0 to 1. */
  const placeOf = (at: number) => (max > min ? (inRange(at) - min) / (max - min) : 0)
  return { shown, isHeld: held !== undefined, placeOf, input }
}
