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

const STEPS = 300
const THUMB = 15
const BUBBLE = 54

/** A slider of 300 steps over any range. */
export function DpiSlider({ value, min, max, sliderW, label, inputFinished }: DpiSliderProps) {
  const [held, setHeld] = useState<number>()
  const shown = held ?? value
  const place = shown >= min && max > min ? Math.min(1, (shown - min) / (max - min)) : 0
  const at = (step: string) => Math.round(min + ((max - min) * Number(step)) / STEPS)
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
          max={STEPS}
          value={place * STEPS}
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
