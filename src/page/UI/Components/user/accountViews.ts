import { observable } from 'mobx'

/** Which account view is shown, with what it needs of the one before. */
type AccountView =
  | { name: 'login' | 'register' | 'forgetPassword' }
  /** `until`: when a new code can be asked for, in milliseconds of the clock. */
  | { name: 'verify' | 'verifyFailed'; email: string; until: number }
  | { name: 'newPassword'; email: string; until: number; code: string }

type Tone = 'refusal' | 'success'

/** What the account views share: the one shown, and the line of text under it. */
export const account = observable(
  { view: { name: 'login' } as AccountView, message: '', tone: 'refusal' as Tone },
  {},
  { deep: false },
)

const SHOWN = 2500
let clearing: ReturnType<typeof setTimeout> | undefined

/** Shows a text under the account views for a while. */
export function showMessage(text: string, tone: Tone = 'refusal'): void {
  account.message = text
  account.tone = tone
  clearTimeout(clearing)
  clearing = setTimeout(() => {
    account.message = ''
  }, SHOWN)
}

export function show(view: AccountView): void {
  account.view = view
}
