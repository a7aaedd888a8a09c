import type { KeyboardEvent } from 'react'
import './comboBox.css'

export interface ComboBoxProps {
  modes: readonly string[]
  selectedValue: string | number
  onChange: (index: number) => void
  label?: string
  isDisabled?: boolean
  /** Choosing the selected mode counts, too. */
  repeats?: boolean
}

/** An arrow on a closed list would choose at once, and each choice is written, or restarts the page. */
function openByArrow(event: KeyboardEvent<HTMLSelectElement>): void {
  if (event.defaultPrevented || !event.key.startsWith('Arrow')) return
  event.preventDefault()
  event.currentTarget.showPicker()
}

export function ComboBox({ modes, selectedValue, onChange, label, isDisabled, repeats }: ComboBoxProps) {
  const shown = String(selectedValue)
  const isUnlisted = !modes.includes(shown)
  return (
    <div className="combo">
      <select
        aria-label={label}
        value={repeats ? '' : shown}
        disabled={isDisabled}
        onChange={({ target }) => onChange(modes.indexOf(target.value || shown))}
        onKeyDown={openByArrow}
      >
        {/* The browser reports only a change of entry: with this one selected, every mode is a change. */}
        {(repeats || isUnlisted) && (
          <option hidden value={repeats ? '' : shown}>
            {shown}
          </option>
        )}
        {[...new Set(modes)].map((mode) => (
          <option key={mode}>{mode}</option>
        ))}
      </select>
    </div>
  )
}
