import type { CSSProperties } from 'react'
import './comboBox.css'

export interface ComboBoxProps {
  modes: readonly string[]
  selectedValue: string | number
  onChange: (index: number) => void
  label?: string
  isDisabled?: boolean
  clickHandle?: () => void
}

export const ComboBox = ({ modes, selectedValue, onChange, label, isDisabled, clickHandle }: ComboBoxProps) => (
  <div className="combo">
    <select
      aria-label={label}
      value={String(selectedValue)}
      disabled={isDisabled}
      onChange={(event) => onChange(modes.indexOf(event.target.value))}
      onClick={clickHandle}
    >
      {[...new Set(modes)].map((mode) => (
        <option key={mode}>{mode}</option>
      ))}
    </select>
  </div>
)

export interface ComboBoxSelectProps {
  modes: readonly string[]
  onChange: (index: number) => void
  overflow?: CSSProperties['overflow']
}

export const ComboBoxSelect = ({ modes, onChange, overflow = 'visible' }: ComboBoxSelectProps) => (
  <ul className="combo-list" style={{ overflow }}>
    {modes.map((mode, place) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: texts may repeat, and the rows have no state
      <li key={place}>
        <button type="button" onClick={() => onChange(modes.indexOf(mode))}>
          {mode}
        </button>
      </li>
    ))}
  </ul>
)
