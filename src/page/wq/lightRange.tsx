import { useRef, useState } from 'react'
import { Slider } from './slider.tsx'
import { Text } from './text.tsx'
import './lightRange.css'

export interface LightRangeProps {
  min: number
  max: number
  value: number
  /** The accessible name. */
  label?: string
  /** Called once, when the user lets go. */
  setValue: (value: number) => void
  leftDescription?: string
  rightDescription?: string
  isDisabled?: boolean
}

const WIDTH = 190

/** A slider between its limits that follows the hand at once and reports once. */
export function LightRange(props: LightRangeProps) {
  const { min, max, value, label, setValue, leftDescription, rightDescription, isDisabled } = props
  const [shown, setShown] = useState(value)
  const moved = useRef(value)
  const given = useRef(value)
  const move = (to: number) => {
    moved.current = to
    setShown(to)
  }
  if (given.current !== value) {
    given.current = value
    move(value)
  }
  return (
    <div className="light-range">
      <Text text={leftDescription} type="灯光页描述" isDisabled={isDisabled} />
      <Text text={String(min)} type="灯光页数值" isDisabled={isDisabled} />
      <span style={{ width: WIDTH }}>
        <Slider
          {...{ min, max, label, isDisabled }}
          value={shown}
          setValue={move}
          changeComplete={() => setValue(moved.current)}
          type="Balloon"
          sliderW={WIDTH}
        />
      </span>
      <Text text={String(max)} type="灯光页数值" isDisabled={isDisabled} />
      <Text text={rightDescription} type="灯光页描述" isDisabled={isDisabled} />
    </div>
  )
}
