import { res } from '../res/index.ts'
import { Text } from './text.tsx'
import { type SliderProps, useSlider } from './useSlider.ts'
import './lightRange.css'

export interface LightRangeProps extends Pick<SliderProps, 'label' | 'min' | 'max' | 'value' | 'isDisabled'> {
  /** Called once, when the user lets go. Answer the write's promise, so that the slider waits for its outcome. */
  setValue: (value: number) => unknown
  leftDescription?: string
  rightDescription?: string
}

/** A slider between its limits that follows the hand at once and reports once. */
export function LightRange({ setValue, leftDescription, rightDescription, ...range }: LightRangeProps) {
  const { min, max, isDisabled } = range
  const { shown, isHeld, placeOf, input } = useSlider({ ...range, setValueFinish: setValue })
  const place = `${placeOf(shown) * 100}%`
  return (
    <div className="light-range">
      <Text text={leftDescription} type="灯光页描述" isDisabled={isDisabled} />
      <Text text={String(min)} type="灯光页数值" isDisabled={isDisabled} />
      <span className="slider">
        <span className="slider-fill" style={{ width: place }} />
        <span className="slider-thumb" style={{ left: place }} />
        {isHeld && (
          <span
            className="slider-balloon"
            style={{ left: place, backgroundImage: `url("${res.img.light_frame.normal}")` }}
          >
            <Text text={String(shown)} type="灯光页数值" style={{ color: '#000' }} />
          </span>
        )}
        <input type="range" {...input} />
      </span>
      <Text text={String(max)} type="灯光页数值" isDisabled={isDisabled} />
      <Text text={rightDescription} type="灯光页描述" isDisabled={isDisabled} />
    </div>
  )
}
