import { and, eq } from 'drizzle-orm'
import type { BatchItem } from 'drizzle-orm/batch'
import type { ConfigRecord, MacroRecord } from '../../contract/profile.ts'
import type { Connection } from './connection.ts'
import { inOneTransaction, ofUser, readConfigs, readMacros } from './queries.ts'
import { Config, Macro, type OwnedTable } from './schema.ts'

/** What the account server doesn't know yet; the rows marked deleted are among them. */
interface PendingUpload {
  configs: ConfigRecord[]
  macros: MacroRecord[]
}

/** One pair for each uploaded row. */
type ServerIds = { localId: number; serverId: number }[]

export async function pendingUpload(db: Connection, userId: number): Promise<PendingUpload> {
  const pending = (table: OwnedTable) => and(eq(table.hasUpload, false), ofUser(table, userId))
  return { configs: await readConfigs(db, pending(Config)), macros: await readMacros(db, pending(Macro)) }
}

/**
 * Notes what the server has taken, and removes what it has deleted. All of it or nothing. What was changed meanwhile goes
 * with the next upload.
 */
export async function finishUpload(
  db: Connection,
  userId: number,
  { configs, macros }: PendingUpload,
  serverIds: { configs: ServerIds; macros: ServerIds },
): Promise<void> {
  const now = await pendingUpload(db, userId)
  const unchanged = new Set([...now.configs, ...now.macros].map((record) => JSON.stringify(record)))
  const writes = (table: OwnedTable, records: (ConfigRecord | MacroRecord)[], taken: ServerIds) =>
    records.flatMap((record): BatchItem<'sqlite'>[] => {
      const { localId = 0, needDelete } = record
      const row = eq(table.localId, localId)
      if (needDelete) return [db.delete(table).where(row)]
      const serverId = taken.find((pair) => pair.localId === localId)?.serverId
      // A row that the server doesn't name is sent again the next time.
      if (serverId === undefined) return []
      const hasUpload = unchanged.has(JSON.stringify(record))
      return [db.update(table).set({ serverId, userId, hasUpload }).where(row)]
    })
  await inOneTransaction(db, [
    ...writes(Config, configs, serverIds.configs),
    ...writes(Macro, macros, serverIds.macros),
  ])
}

/** The user's rows by the ids that the server gave them. */
export async function localIdsOf(db: Connection, table: OwnedTable, userId: number) {
  const rows = await db
    .select({ localId: table.localId, serverId: table.serverId })
    .from(table)
    .where(ofUser(table, userId))
  return new Map(rows.map(({ localId, serverId }) => [serverId, localId]))
}
