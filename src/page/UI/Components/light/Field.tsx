import type { ReactNode } from 'react'
import type { ComboBoxProps } from '../../../wq/comboBox.tsx'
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

interface ChoiceFieldProps extends Pick<ComboBoxProps, 'modes' | 'repeats' | 'isDisabled'> {
  label: string
  /** The place of what is chosen, or its name, which the list may lack. */
  chosen: number | string
  choose: (place: number) => void
}

export const ChoiceField = ({ label, chosen, choose, ...list }: ChoiceFieldProps) => (
  <Field label={label} kind="choice">
    <wq.ComboBox
      relative
      w={200}
      h={28}
      label={label}
      selectedValue={typeof chosen === 'string' ? chosen : (list.modes[chosen] ?? '')}
      onChange={choose}
      {...list}
    />
  </Field>
)
