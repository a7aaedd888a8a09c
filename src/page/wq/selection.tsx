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
