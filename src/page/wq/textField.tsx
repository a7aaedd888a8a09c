import type { ChangeEventHandler } from 'react'
import './textField.css'

export interface TextInputProps {
  value: string
  /** Letters at most. The browser counts them, as an input method shows more until the word is chosen. */
  maxLength?: number
  onChange: ChangeEventHandler<HTMLInputElement>
  placeholder: string
  autoFocus?: boolean
  inputFinished?: () => void
}

export const TextInput = ({ value, maxLength, onChange, placeholder, autoFocus, inputFinished }: TextInputProps) => (
  <input
    className="field"
    aria-label={placeholder}
    placeholder={placeholder}
    value={value}
    maxLength={maxLength}
    // biome-ignore lint/a11y/noAutofocus: a field that opens in place of a name is there to be typed into
    autoFocus={autoFocus}
    onChange={onChange}
    onBlur={inputFinished}
    onKeyDown={({ key, repeat, nativeEvent }) => {
      // Not the Enter that opened the field and is still held, nor the one that picks a word of an input method.
      if (key === 'Enter' && !repeat && !nativeEvent.isComposing) inputFinished?.()
    }}
  />
)

export interface TextAreaProps {
  value: string
  maxLength?: number
  placeholder: string
  setValue: ChangeEventHandler<HTMLTextAreaElement>
}

export const TextArea = ({ value, maxLength, placeholder, setValue }: TextAreaProps) => (
  <textarea
    className="area"
    aria-label={placeholder}
    placeholder={placeholder}
    value={value}
    maxLength={maxLength}
    onChange={setValue}
  />
)
