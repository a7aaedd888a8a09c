import { type SliderProps, useSlider } from '../../wq/useSlider.ts'
import './sliders.css'

interface HorizontalSliderProps extends SliderProps {
  /** Length of the track in px. */
  sliderW: number
  /** Captions at the ends. */
  minTip?: string
  maxTip?: string
  /** Text of the bubble over the thumb. */
  showValue?: (value: number) => string
}

export function HorizontalSlider(props: HorizontalSliderProps) {
  const { sliderW, minTip, maxTip, showValue, isDisabled } = props
  const { shown, placeOf, input } = useSlider(props)
  const place = placeOf(shown) * sliderW
  return (
    <div className="horizontal-slider" data-disabled={isDisabled}>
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
        <input type="range" aria-valuetext={showValue?.(shown)} {...input} />
      </div>
      {maxTip}
    </div>
  )
}
