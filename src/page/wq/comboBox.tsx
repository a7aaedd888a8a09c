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
      {/* Else the browser shows the first mode as chosen, and nobody can choose it. */}
      {!modes.includes(String(selectedValue)) && <option hidden>{selectedValue}</option>}
      {[...new Set(modes)].map((mode) => (
        <option key={mode}>{mode}</option>
      ))}
    </select>
  </div>
)
