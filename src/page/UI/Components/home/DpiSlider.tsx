import { useState } from 'react'
import './dpiSlider.css'

interface DpiSliderProps {
  value: number
  min: number
  max: number
  /** Length of the track in px. */
  sliderW: number
  label: string
  /** Gets the value when the user lets go. */
  inputFinished: (value: number) => void
}

const MAX_STEPS = 300
const THUMB = 15
const BUBBLE = 54

/** A slider over any range, of at most 300 steps. A finer one would take several key presses for each value. */
export function DpiSlider({ value, min, max, sliderW, label, inputFinished }: DpiSliderProps) {
  const [held, setHeld] = useState<number>()
  const shown = held ?? value
  const place = shown >= min && max > min ? Math.min(1, (shown - min) / (max - min)) : 0
  const steps = Math.min(MAX_STEPS, max - min)
  const at = (step: string) => Math.round(min + ((max - min) * Number(step)) / steps)
  const finish = () => {
    setHeld(undefined)
    if (held !== undefined && held !== value) inputFinished(held)
  }
  return (
    <div className="dpi-slider">
      -
      <span className="dpi-track" style={{ width: sliderW }}>
        <span style={{ width: place * sliderW }} />
        <input
          type="range"
          aria-label={label}
          aria-valuetext={String(shown)}
          min={0}
          max={steps}
          value={place * steps}
          onChange={(event) => setHeld(at(event.target.value))}
          onPointerUp={finish}
          onKeyUp={finish}
          onBlur={finish}
        />
        {held !== undefined && (
          <output style={{ left: place * (sliderW - THUMB) - (BUBBLE - THUMB) / 2 }}>{Math.round(held)}</output>
        )}
      </span>
      +
    </div>
  )
}
