import type { ChangeEventHandler, CSSProperties, KeyboardEvent } from 'react'
import './textField.css'

const fields = {
  Default: { align: 'left', look: 'bare' },
  密码: { align: 'left', look: 'bare' },
  Center: { align: 'center', look: 'filled' },
  组合键按键: { align: 'center', look: 'framed' },
  宏按键: { align: 'center', look: 'bare' },
  重命名: { align: 'left', look: 'framed' },
} satisfies Record<string, { align: CSSProperties['textAlign']; look: string }>

export interface TextInputProps {
  type?: keyof typeof fields | ''
  value: string
  onChange?: ChangeEventHandler<HTMLInputElement>
  /** Gives the placeholder in the current language; called at each drawing. */
  usePlaceholder: () => string
  autoFocus?: boolean
  inputFocus?: () => void
  inputFinished?: () => void
}

const Field = ({ type, editable, ...props }: TextInputProps & { editable: boolean }) => {
  const placeholder = props.usePlaceholder()
  const { align, look } = fields[type || 'Default']
  const release = (event: KeyboardEvent<HTMLInputElement>) => {
    // A key field shows the key that was pressed: it gives the keyboard back at once.
    if (type === '组合键按键') event.currentTarget.blur()
    else if (event.key === 'Enter') props.inputFinished?.()
  }
  return (
    <input
      type={type === '密码' ? 'password' : 'text'}
      className={`field ${look}`}
      style={{ textAlign: align }}
      aria-label={placeholder}
      placeholder={placeholder}
      value={props.value}
      readOnly={!editable}
      // biome-ignore lint/a11y/noAutofocus: a field that opens in place of a name is there to be typed into
      autoFocus={props.autoFocus}
      onChange={props.onChange}
      onFocus={props.inputFocus}
      onBlur={props.inputFinished}
      onKeyUp={release}
    />
  )
}

export const TextInput = (props: TextInputProps) => <Field {...props} editable />

/** Accepts typing only while `disabled` is true. */
export const TextSetInput = ({ disabled, ...props }: Omit<TextInputProps, 'autoFocus'> & { disabled?: boolean }) => (
  <Field {...props} editable={disabled === true} />
)

export interface TextAreaProps {
  editble?: boolean
  value?: string
  placeholder: string
  setValue?: ChangeEventHandler<HTMLTextAreaElement>
}

export const TextArea = ({ editble, value = '', placeholder, setValue }: TextAreaProps) =>
  editble ? (
    <textarea
      className="area editable"
      aria-label={placeholder}
      placeholder={placeholder}
      value={value}
      onChange={setValue ?? (() => {})}
    />
  ) : (
    <textarea className="area scroll-y" readOnly disabled defaultValue={placeholder} />
  )
