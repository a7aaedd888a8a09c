import { type RangeProps, useHeldValue } from './useHeldValue.ts'
import './sliders.css'

interface HorizontalSliderProps extends RangeProps {
  /** Length of the track in px. */
  sliderW: number
  /** Captions at the ends. */
  minTip?: string
  maxTip?: string
  /** Text of the bubble over the thumb. */
  showValue?: (value: number) => string
}

export function HorizontalSlider(props: HorizontalSliderProps) {
  const { label, min, max, step, sliderW, minTip, maxTip, showValue, disable } = props
  const { shown, input } = useHeldValue(props)
  const place = ((shown - min) / (max - min)) * sliderW
  return (
    <div className="horizontal-slider" data-disabled={disable}>
      {minTip}
      <div style={{ width: sliderW }}>
        <span className="track" />
        <span className="fill-part" style={{ width: place }} />
        <span className="thumb" style={{ left: place }} />
        {showValue && (
          <span className="value-bubble" style={{ left: place }}>
            {showValue(shown)}
          </span>
        )}
        <input type="range" aria-label={label} aria-valuetext={showValue?.(shown)} {...{ min, max, step }} {...input} />
      </div>
      {maxTip}
    </div>
  )
}
