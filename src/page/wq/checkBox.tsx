import type { ChangeEventHandler, ReactNode } from 'react'
import { TextCheckBox } from './text.tsx'
import './checkBox.css'

const squares = {
  Normal: { size: 16, lift: 0 },
  用户须知: { size: 14, lift: 2 },
  宏界面: { size: 16, lift: 2 },
  SubTitle: { size: 14, lift: 0 },
}

export interface CheckProps {
  type: keyof typeof squares
  text?: string
  checkState: boolean
  clickHandle?: ChangeEventHandler<HTMLInputElement>
}

/** The square shows what the page holds; a click only reports. */
const Check = ({
  type,
  checkState,
  clickHandle,
  indent,
  children,
}: Omit<CheckProps, 'text'> & { indent: number; children: ReactNode }) => (
  <label className="check">
    <input type="checkbox" checked={checkState} onChange={clickHandle ?? (() => {})} />
    <span className="check-square" style={{ width: squares[type].size, height: squares[type].size }} />
    <span className="check-label" style={{ left: indent, top: -squares[type].lift }}>
      {children}
    </span>
  </label>
)

export const CheckBox = ({ text, ...check }: CheckProps) => (
  <Check {...check} indent={22}>
    <TextCheckBox text={text} type="单选框" />
  </Check>
)

export interface SizedCheckProps extends CheckProps {
  w?: number | string
  h?: number | string
  /** The label takes the colour of its look instead of white. */
  isBool?: boolean
}

export const CheckBox2 = ({ text, isBool, imgBg, w, h, ...check }: SizedCheckProps & { imgBg?: string }) => (
  <Check {...check} indent={24}>
    <span className="check-area" style={{ width: w, height: h }}>
      {text && <TextCheckBox text={text} isBool={isBool} type="单选框2" />}
      {imgBg && <img src={imgBg} alt="" height={17} />}
    </span>
  </Check>
)

export const DazzleColorCheckBox = ({ text, isBool, w, h, ...check }: SizedCheckProps) => (
  <Check {...check} indent={50}>
    <span className="colour-cycle" style={{ position: 'absolute', left: -20, width: 16, height: 16 }} />
    <span className="check-area" style={{ width: w, height: h }}>
      <TextCheckBox text={text} isBool={isBool} type="SubTitle" />
    </span>
  </Check>
)

export const DazzleColorBlock = ({ label, clickHandle }: { label: string; clickHandle?: () => void }) => (
  <button type="button" aria-label={label} className="colour-cycle" onClick={clickHandle} />
)
