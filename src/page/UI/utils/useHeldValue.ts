import { useState } from 'react'

/** What every slider over a range needs. */
export interface RangeProps {
  label: string
  min: number
  max: number
  step: number
  value: number
  disable?: boolean
  /** Follows the hand. */
  setValue?: (value: number) => void
  /** Called once, when the user lets go. */
  setValueFinish?: (value: number) => void
}

/** The value shown follows the hand until the owner gives a new one. */
export function useHeldValue({ value, disable, setValue, setValueFinish }: RangeProps, limit = (to: number) => to) {
  const [held, setHeld] = useState({ value, given: value })
  const shown = held.given === value ? held.value : value
  const finish = () => {
    if (!disable && shown !== value) setValueFinish?.(shown)
  }
  return {
    shown,
    input: {
      value: shown,
      disabled: disable,
      onChange: ({ target }: { target: HTMLInputElement }) => {
        const to = limit(target.valueAsNumber)
        setHeld({ value: to, given: value })
        setValue?.(to)
      },
      onPointerUp: finish,
      onKeyUp: finish,
    },
  }
}
