import { type CSSProperties, useState } from 'react'
import './sliders.css'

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

interface VerticalSliderProps extends RangeProps {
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
  const { label, min, max, step, sliderH, valueMax = max, fillBelow, showValue, showValueBox, disable } = props
  const { shown, input } = useHeldValue(props, (to) => Math.min(to, valueMax))
  const place = (value: number) => ((value - min) / (max - min)) * sliderH
  const fill: CSSProperties = fillBelow
    ? { top: place(shown), height: sliderH - place(shown) }
    : { top: 0, height: place(shown) }
  return (
    <div className="vertical-slider" data-disabled={disable} style={{ height: sliderH }}>
      <span className="track" />
      <span className="fill-part" style={fill} />
      <span className="blocked-part" style={{ top: place(valueMax), height: sliderH - place(valueMax) }} />
      <span className="thumb" style={{ top: place(shown) }} />
      <span className={`value-box ${showValueBox}`} style={{ top: place(shown) }}>
        {showValue(shown)}
      </span>
      <input type="range" aria-label={label} aria-valuetext={showValue(shown)} {...{ min, max, step }} {...input} />
    </div>
  )
}
