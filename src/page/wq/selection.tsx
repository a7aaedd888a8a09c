import type { CSSProperties } from 'react'
import { useStore } from '../store/store.ts'
import { Text } from './text.tsx'
import './selection.css'

export interface RadioButtonProps {
  text: string
  name: string
  isChecked: boolean
  clickHandle: () => void
}

export const RadioButton = ({ text, name, isChecked, clickHandle }: RadioButtonProps) => (
  <label className="radio">
    <input type="radio" name={name} checked={isChecked} onChange={clickHandle} />
    <Text text={text} type="单选框" />
  </label>
)

export const SwitchButton = ({
  skey,
  label,
  clickHandle,
}: {
  skey: boolean
  label?: string
  clickHandle: () => void
}) => (
  <button type="button" role="switch" aria-checked={skey} aria-label={label} className="switch" onClick={clickHandle} />
)

export interface SelectBoxProps {
  mode?: readonly string[]
  selectValue: string
  label?: string
  onChange: (index: number) => void
  isOpen: boolean
  disable?: boolean
  /** The list opens upwards. */
  up?: boolean
  style?: CSSProperties
}

const rowHeight = 28

/** Its open flag is shared: `lightType` of `OtherStore`, which the caller passes back as `isOpen`. */
export function SelectBox({ mode, selectValue, label, onChange, isOpen, disable, up, style }: SelectBoxProps) {
  const { otherStore } = useStore()
  const toggle = () => otherStore.setlightType(!otherStore.lightType)
  return (
    <div className="select-box" style={style}>
      <button
        type="button"
        aria-label={label && `${label}: ${selectValue}`}
        aria-haspopup="listbox"
        aria-expanded={isOpen}
        disabled={disable}
        onClick={toggle}
      >
        <Text text={selectValue} type="SelectBox" style={disable ? { color: '#999999' } : undefined} />
      </button>
      {isOpen && mode && (
        <ul
          className="scroll-y"
          style={{ height: Math.min(mode.length, 6) * rowHeight + 10, [up ? 'bottom' : 'top']: rowHeight + 2 }}
        >
          {mode.map((text, index) => (
            <li key={text}>
              <button
                type="button"
                onClick={() => {
                  onChange(index)
                  toggle()
                }}
              >
                {text}
              </button>
            </li>
          ))}
        </ul>
      )}
    </div>
  )
}
