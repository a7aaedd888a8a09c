import { type KeyboardEvent, type PointerEvent, useState } from 'react'
import { res } from '../res/index.ts'
import { Text } from './text.tsx'
import './slider.css'

interface RangeProps {
  value: number
  min: number
  max: number
  step?: number
  /** The accessible name. */
  label?: string
  setValue: (value: number) => void
  isDisabled?: boolean
}

export interface SliderProps extends RangeProps {
  /** The user has let go: the last value that `setValue` got counts. */
  changeComplete?: () => void
  /** "Balloon" shows the value above the thumb while it is held. */
  type?: 'Balloon' | ''
  sliderW: number
}

const steps: Record<string, number> = { ArrowLeft: -1, ArrowDown: -1, ArrowRight: 1, ArrowUp: 1 }

export function Slider(props: SliderProps) {
  const { value, min, max, step = 1, label, setValue, changeComplete, isDisabled, type, sliderW } = props
  const [held, setHeld] = useState(false)
  const place = max > min ? Math.min(1, Math.max(0, (value - min) / (max - min))) : 0

  const follow = (event: PointerEvent) => {
    const box = event.currentTarget.getBoundingClientRect()
    setValue(min + Math.floor(((event.clientX - box.left) / box.width) * (max - min) + 0.5))
  }
  const release = () => {
    if (!held || isDisabled) return
    setHeld(false)
    changeComplete?.()
  }
  const stepByKey = (event: KeyboardEvent) => {
    const direction = steps[event.key]
    if (!direction || isDisabled) return
    event.preventDefault()
    setValue(Math.min(max, Math.max(min, value + direction * step)))
  }

  return (
    <div
      role="slider"
      tabIndex={isDisabled ? -1 : 0}
      aria-label={label}
      aria-valuemin={min}
      aria-valuemax={max}
      aria-valuenow={value}
      aria-disabled={isDisabled}
      className="slider"
      onPointerDown={(event) => {
        if (isDisabled) return
        setHeld(true)
        follow(event)
      }}
      onPointerMove={(event) => held && !isDisabled && follow(event)}
      onPointerUp={release}
      onPointerLeave={release}
      onKeyDown={stepByKey}
      onKeyUp={(event) => steps[event.key] && !isDisabled && changeComplete?.()}
    >
      <span className="slider-track">
        <span className="slider-fill" style={{ width: `${place * 100}%` }} />
        <span className="slider-thumb" style={{ left: `${place * 100}%` }} />
      </span>
      {type === 'Balloon' && held && (
        <span
          className="slider-balloon"
          style={{ left: place * sliderW - 10, backgroundImage: `url("${res.img.light_frame.normal}")` }}
        >
          <Text text={String(value)} type="灯光页数值" style={{ color: '#000' }} />
        </span>
      )}
    </div>
  )
}
