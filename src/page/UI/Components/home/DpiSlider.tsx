import { type SliderProps, useSlider } from '../../../wq/useSlider.ts'
import './dpiSlider.css'

const MAX_STEPS = 300
const WIDTH = 251
const THUMB = 15

/** A slider over any range, of at most 300 steps. A finer one would take several key presses for each value. */
export function DpiSlider(props: SliderProps) {
  const { min, max } = props
  const steps = Math.min(MAX_STEPS, max - min)
  const { shown, isHeld, placeOf, input } = useSlider(props, (step) => Math.round(min + ((max - min) * step) / steps))
  const place = placeOf(shown)
  return (
    <div className="dpi-slider">
      -
      <span className="dpi-track" style={{ width: WIDTH }}>
        <span style={{ width: place * WIDTH }} />
        <input
          type="range"
          {...input}
          aria-valuetext={String(shown)}
          min={0}
          max={steps}
          value={Math.round(place * steps)}
        />
        {isHeld && <output style={{ left: place * (WIDTH - THUMB) + THUMB / 2 }}>{Math.round(shown)}</output>}
      </span>
      +
    </div>
  )
}
