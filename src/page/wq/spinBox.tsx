import { type KeyboardEvent, useRef } from 'react'
import { useComposed, withPlainDigits } from './useComposed.ts'
import './spinBox.css'

export interface SpinBoxProps {
  value?: number
  min: number
  max: number
  step: number
  label?: string
  /** While typing. */
  setValue: (value: number) => void
  /** The value counts. A field that is left untouched reports nothing. */
  changeFinished: (value: number) => void
  /** A typed number was held at the maximum. */
  onTooLarge?: () => void
}

export function SpinBox(props: SpinBoxProps) {
  const { value = 0, min, max, step, label, setValue, changeFinished, onTooLarge } = props
  const field = useRef<HTMLInputElement>(null)
  const isTyped = useRef(false)
  const type = (text: string) => {
    const typed = Number(withPlainDigits(text).replace(/\D/g, ''))
    isTyped.current = true
    if (typed > max) onTooLarge?.()
    setValue(Math.min(max, typed))
  }
  const typing = useComposed(props.value ?? '', type)
  const leave = () => {
    if (isTyped.current) changeFinished(Math.max(min, value))
    isTyped.current = false
  }
  const up = () => value + step <= max && changeFinished(value + step)
  const down = () => changeFinished(Math.max(min, value - step))
  const enter = (event: KeyboardEvent) => {
    if (event.key === 'Enter' && !event.nativeEvent.isComposing) field.current?.blur()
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
        {...typing}
        onFocus={(event) => event.target.select()}
        onKeyDown={enter}
        onBlur={leave}
      />
      {arrow('up', up)}
      {arrow('down', down)}
    </div>
  )
}
