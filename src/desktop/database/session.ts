import { and, eq } from 'drizzle-orm'
import type { Connection } from './connection.ts'
import { SessionUser, User } from './schema.ts'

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
