import { res } from '../../../res/index.ts'
import { AccountForm } from './AccountForm.tsx'
import { terms } from './terms.ts'

/** The terms of use. Agreeing leads back to the registration. */
export const UserAgree = ({ agree, back }: { agree: () => void; back: () => void }) => (
  <AccountForm title={res.text.法律条款()} action={res.text.同意()} submit={agree} back={back}>
    <div className="account-terms scroll-y">{terms()}</div>
  </AccountForm>
)
