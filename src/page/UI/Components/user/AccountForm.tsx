import type { ReactNode } from 'react'
import { res } from '../../../res/index.ts'
import { wq } from '../../../wq/index.ts'
import { useComposed } from '../../../wq/useComposed.ts'

interface AccountFormProps {
  title: string
  /** Goes to the view before. */
  back?: () => void
  /** Text of the button. */
  action: string
  submit: () => void
  children: ReactNode
  /** Stands under the button. */
  foot?: ReactNode
}

/** The button that led to a view is gone with the view before. */
const focusFirst = (form: HTMLFormElement | null) => form?.querySelector<HTMLElement>('input, [type=submit]')?.focus()

/** One view of the account dialog. Enter in a field does what its button does. */
export const AccountForm = ({ title, back, action, submit, children, foot }: AccountFormProps) => (
  <form
    ref={focusFirst}
    className="account-form"
    onSubmit={(event) => {
      event.preventDefault()
      submit()
    }}
  >
    {back && (
      <wq.ImgButton
        x={12}
        y={12}
        w={28}
        h={28}
        img={{ path: res.img.return, w: 16, h: 16 }}
        label={res.text.上一步()}
        clickHandle={back}
      />
    )}
    <h2>{title}</h2>
    {children}
    <button type="submit" className="account-action">
      {action}
    </button>
    {foot}
  </form>
)

interface AccountFieldProps {
  label: string
  value: string
  setValue: (value: string) => void
  secret?: boolean
  /** Longer texts are refused. */
  max?: number
  /** Told when a text is too long. */
  tooLong?: () => void
}

export function AccountField({ label, value, setValue, secret, max, tooLong }: AccountFieldProps) {
  const typing = useComposed(value, (text) => {
    if (max !== undefined && text.length > max) tooLong?.()
    else setValue(text)
  })
  return (
    <input
      className="account-field"
      type={secret ? 'password' : 'text'}
      aria-label={label}
      placeholder={label}
      {...typing}
    />
  )
}

/** A button that looks like a link. */
export const AccountLink = ({ text, press }: { text: string; press: () => void }) => (
  <button type="button" className="account-link" onClick={press}>
    {text}
  </button>
)
