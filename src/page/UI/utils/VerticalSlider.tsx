import type { CSSProperties } from 'react'
import { type SliderProps, useSlider } from '../../wq/useSlider.ts'
import './sliders.css'

interface VerticalSliderProps extends SliderProps {
  /** Length of the track in px. */
  sliderH: number
  /** Values beyond can't be reached; their part of the track is greyed. */
  valueMax?: number
  /** The filled part reaches from the thumb to the far end. */
  fillBelow?: boolean
  showValueBox: 'left' | 'right'
  /** Text of the box beside the thumb. */
  showValue: (value: number) => string
}

/** A travel of a key, from its top down. */
export function VerticalSlider(props: VerticalSliderProps) {
  const { max, sliderH, valueMax = max, fillBelow, showValue, showValueBox, isDisabled } = props
  const { shown, placeOf, input } = useSlider(props, (to) => Math.min(to, valueMax))
  const place = (value: number) => placeOf(value) * sliderH
  const fill: CSSProperties = fillBelow
    ? { top: place(shown), height: sliderH - place(shown) }
    : { top: 0, height: place(shown) }
  return (
    <div className="vertical-slider" data-disabled={isDisabled} style={{ height: sliderH }}>
      <span className="track" />
      <span className="fill-part" style={fill} />
      <span className="blocked-part" style={{ top: place(valueMax), height: sliderH - place(valueMax) }} />
      <span className="thumb" style={{ top: place(shown) }} />
      <span className={`value-box ${showValueBox}`} style={{ top: place(shown) }}>
        {showValue(shown)}
      </span>
      <input type="range" aria-valuetext={showValue(shown)} {...input} />
    </div>
  )
}
