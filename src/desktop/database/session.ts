import { and, eq, inArray } from 'drizzle-orm'
import type { DeviceTypeRecord } from '../../contract/device.ts'
import type { UserRecord } from '../../contract/profile.ts'
import type { Connection } from './connection.ts'
import { DeviceType, SessionUser, User } from './schema.ts'

/** There is one login session at most. */
const id = 1

export async function getSession(db: Connection): Promise<{ session: string; userId: number } | undefined> {
  const [found] = await db.select().from(SessionUser)
  return found
}

export async function setSession(db: Connection, session: string, userId: number): Promise<void> {
  const row = { id, session, userId }
  await db.insert(SessionUser).values(row).onConflictDoUpdate({ target: SessionUser.id, set: row })
}

export async function delSession(db: Connection): Promise<void> {
  await db.delete(SessionUser).where(eq(SessionUser.id, id))
}

/** The logged-in user, if it belongs to this build's company. */
export async function sessionUser(db: Connection, company: string): Promise<typeof User.$inferSelect | undefined> {
  const [found] = await db
    .select()
    .from(SessionUser)
    .innerJoin(User, and(eq(User.id, SessionUser.userId), eq(User.company, company)))
  return found?.User
}

/** Stores a user of the server. Its models follow those known here, unless one of these has the same USB ids. */
export async function saveUser(
  db: Connection,
  user: UserRecord,
  models: Pick<DeviceTypeRecord, 'id' | 'vid' | 'pid'>[],
): Promise<void> {
  const [stored] = await db.select().from(User).where(eq(User.id, user.id))
  const known = await db
    .select()
    .from(DeviceType)
    .where(inArray(DeviceType.id, stored?.deviceTypes ?? []))
  const added = models.filter(({ vid, pid }) => !known.some((model) => model.vid === vid && model.pid === pid))
  const row = { ...user, deviceTypes: [...known, ...added].map(({ id }) => id) }
  await db.insert(User).values(row).onConflictDoUpdate({ target: User.id, set: row })
}
