import type { ReactNode } from 'react'
import { wq } from '../../../wq/index.ts'
import './light.css'

interface FieldProps {
  label: string
  /** Where it stands on the page: `choice` on the left, `range` in the middle, else on the right. */
  kind?: 'choice' | 'range'
  children: ReactNode
}

export const Field = ({ label, kind, children }: FieldProps) => (
  <div className={`light-field ${kind ?? ''}`}>
    <span>{label}</span>
    {children}
  </div>
)

interface ChoiceFieldProps {
  label: string
  modes: string[]
  /** The place of what is chosen. */
  chosen: number
  choose: (place: number) => void
  isDisabled?: boolean
}

export const ChoiceField = ({ label, modes, chosen, choose, isDisabled }: ChoiceFieldProps) => (
  <Field label={label} kind="choice">
    <wq.ComboBox
      relative
      w={200}
      h={28}
      label={label}
      modes={modes}
      selectedValue={modes[chosen] ?? ''}
      onChange={choose}
      isDisabled={isDisabled}
    />
  </Field>
)
