import type { ChangeEventHandler, ReactNode } from 'react'
import { TextCheckBox } from './text.tsx'
import './checkBox.css'

export interface CheckProps {
  text?: string
  checkState: boolean
  clickHandle?: ChangeEventHandler<HTMLInputElement>
}

/** The square shows what the page holds; a click only reports. */
const Check = ({
  checkState,
  clickHandle,
  indent,
  children,
}: Omit<CheckProps, 'text'> & { indent: number; children: ReactNode }) => (
  <label className="check">
    <input type="checkbox" checked={checkState} onChange={clickHandle ?? (() => {})} />
    <span className="check-square" />
    <span className="check-label" style={{ left: indent }}>
      {children}
    </span>
  </label>
)

export const CheckBox = ({ text, ...check }: CheckProps) => (
  <Check {...check} indent={22}>
    <TextCheckBox text={text} type="单选框" />
  </Check>
)

/** A check box whose label shows that colours change. */
export const DazzleColorCheckBox = ({ text, ...check }: CheckProps) => (
  <Check {...check} indent={50}>
    <span className="colour-cycle" />
    <TextCheckBox text={text} type="SubTitle" />
  </Check>
)
