import { compareStructural } from 'mobx'
import { Subject } from 'rxjs'
import type { ServiceResult } from '../../contract/cloud.ts'
import type { UserRecord } from '../../contract/profile.ts'
import { desktop } from '../desktop.ts'

/** Tells who is logged in, whenever that changes; nobody after a logout. */
export const userChangeSubject = new Subject<UserRecord | undefined>()

/** Nobody, too, is news at first. */
let lastKnown: { user?: UserRecord } | undefined

function announce(user?: UserRecord): void {
  if (lastKnown && compareStructural(lastKnown.user, user)) return
  lastKnown = { user }
  userChangeSubject.next(user)
}

export async function getCurrentUser(): Promise<UserRecord | undefined> {
  const user = await desktop().database.getCurrentUser()
  announce(user)
  return user
}

async function userLogin(email: string, password: string): Promise<ServiceResult<UserRecord>> {
  const result = await desktop().account.userLogin(email, password)
  if (result.errCode === 0) announce(result.data)
  return result
}

async function userLogout(): Promise<ServiceResult> {
  const result = await desktop().account.userLogout()
  if (result.errCode === 0) announce()
  return result
}

/** The account operations that change who is logged in. */
export const webService = { userLogin, userLogout }
