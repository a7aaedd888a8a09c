import { type KeyboardEvent, useRef } from 'react'
import './spinBox.css'

export interface SpinBoxProps {
  value?: number
  min: number
  max: number
  step: number
  label?: string
  /** While typing. */
  setValue: (value: number) => void
  /** The value counts. */
  changeFinished: (value: number) => void
}

export function SpinBox(props: SpinBoxProps) {
  const { value = 0, min, max, step, label, setValue, changeFinished } = props
  const field = useRef<HTMLInputElement>(null)
  const up = () => value + step <= max && changeFinished(value + step)
  const down = () => changeFinished(Math.max(min, value - step))
  const enter = (event: KeyboardEvent) => {
    if (event.key === 'Enter') field.current?.blur()
  }
  const arrow = (name: 'up' | 'down', press: () => void) => (
    <button
      type="button"
      tabIndex={-1}
      aria-label={`${label ?? ''} ${name === 'up' ? '+' : '-'}${step}`.trim()}
      className={`spin-${name}`}
      onClick={press}
    />
  )
  return (
    <div className="spin">
      <input
        ref={field}
        inputMode="numeric"
        aria-label={label}
        value={props.value ?? ''}
        onChange={(event) => setValue(Math.min(max, Number(event.target.value.replace(/\D/g, ''))))}
        onFocus={(event) => event.target.select()}
        onKeyDown={enter}
        onBlur={() => changeFinished(value <= 0 ? min : value)}
      />
      {arrow('up', up)}
      {arrow('down', down)}
    </div>
  )
}
