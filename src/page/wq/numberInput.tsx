import { type ComponentProps, type KeyboardEvent, useRef, useState } from 'react'
import { MAX_MACRO_DELAY, MAX_MOVE } from '../../contract/profile.ts'
import { res } from '../res/index.ts'
import { useStore } from '../store/store.ts'
import { OutsideAlerter } from './outsideAlerter.tsx'
import { useComposed, withPlainDigits } from './useComposed.ts'
import './numberInput.css'

/** A bare field for a number. A release in it is none on the tile under it. */
const NumberInputStyle = ({ className = '', ...props }: ComponentProps<'input'>) => (
  <input
    inputMode="numeric"
    className={`number-input ${className}`}
    onMouseUp={(event) => event.stopPropagation()}
    {...props}
  />
)

const isEnter = (finish: () => void) => (event: KeyboardEvent) => {
  if (event.key === 'Enter' && !event.nativeEvent.isComposing) finish()
}

/** A delay in milliseconds. Typing replaces the one it starts with. */
export function NumberInput({ value, inputFinished }: { value?: number; inputFinished: (value: number) => void }) {
  const { toastStore } = useStore()
  const [text, setText] = useState(String(value ?? ''))
  const change = (typed: string) => {
    const digits = withPlainDigits(typed).replace(/[^\d.-]/g, '')
    const isTooLong = Number.parseInt(digits, 10) > MAX_MACRO_DELAY
    if (isTooLong) toastStore.setErr(res.text.输入的时间请勿超过65535ms())
    setText(isTooLong ? String(MAX_MACRO_DELAY) : digits)
  }
  const typing = useComposed(text, change)
  const finish = () => inputFinished(Math.max(1, Number.parseInt(text, 10) || 0))
  return (
    <NumberInputStyle
      autoFocus
      aria-label={res.text.延迟()}
      {...typing}
      onKeyDown={isEnter(finish)}
      onFocus={(event) => event.target.select()}
      onBlur={finish}
    />
  )
}

interface DoubleNumberInputProps {
  placeHolderTop: string
  placeHolderBottom: string
  /** Gets the texts as typed; a lone "-" can be among them. */
  inputFinished: (x: string, y: string) => void
}

const isNumber = (text: string) => !Number.isNaN(Number(text))

/** What stays of the typed text of a coordinate, and what is wrong with the rest. */
export function checkedCoordinate(text: string): { text: string; error?: '请输入数字' | '坐标值范围应在' } {
  const first = text.slice(0, 1)
  if ((first === '-' || isNumber(first)) && !isNumber(text.slice(1)))
    return { text: text.slice(0, -1), error: '请输入数字' }
  if (text.includes(' ')) return { text: text.replaceAll(' ', ''), error: '请输入数字' }
  if (text !== '-' && !isNumber(text)) return { text: '', error: '请输入数字' }
  if (Math.abs(Number(text)) > MAX_MOVE) {
    return { text: String(Math.sign(Number(text)) * MAX_MOVE), error: '坐标值范围应在' }
  }
  return { text }
}

/** The two steps of a mouse move, each from -127 to 127. */
export function DoubleNumberInput({ placeHolderTop, placeHolderBottom, inputFinished }: DoubleNumberInputProps) {
  const { toastStore } = useStore()
  const [texts, setTexts] = useState({ x: '', y: '' })
  const typing = {
    x: useComposed(texts.x, (typed) => change('x', typed)),
    y: useComposed(texts.y, (typed) => change('y', typed)),
  }
  const fields = { x: useRef<HTMLInputElement>(null), y: useRef<HTMLInputElement>(null) }
  const change = (axis: 'x' | 'y', typed: string) => {
    const { text, error } = checkedCoordinate(withPlainDigits(typed))
    if (error) toastStore.setErr(res.text[error]())
    setTexts({ ...texts, [axis]: text })
  }
  const finish = () => {
    const empty = texts.y === '' ? 'y' : texts.x === '' ? 'x' : undefined
    if (empty) fields[empty].current?.focus()
    else inputFinished(texts.x, texts.y)
  }
  const field = (axis: 'x' | 'y', placeholder: string) => (
    <NumberInputStyle
      ref={fields[axis]}
      autoFocus={axis === 'x'}
      inputMode="text"
      aria-label={placeholder}
      placeholder={placeholder}
      {...typing[axis]}
      onKeyDown={isEnter(finish)}
    />
  )
  return (
    <OutsideAlerter clickOutsideHandle={() => inputFinished(texts.x, texts.y)}>
      {field('x', placeHolderTop)}
      {field('y', placeHolderBottom)}
    </OutsideAlerter>
  )
}
