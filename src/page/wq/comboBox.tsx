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
