import { and, eq, inArray, isNull, or } from 'drizzle-orm'
import type { ConfigRecord, MacroRecord } from '../../contract/profile.ts'
import type { Connection } from './connection.ts'
import { configs, inOneTransaction, macros } from './queries.ts'
import { configRecord, macroRecord } from './records.ts'
import { Config, CurrentConfig, Macro } from './schema.ts'

/** What the account server doesn't know yet; the rows marked deleted are among them. */
export interface PendingUpload {
  configs: ConfigRecord[]
  macros: MacroRecord[]
}

/** One pair for each uploaded row. */
export type ServerIds = { localId: number; serverId: number }[]

export async function pendingUpload(db: Connection, userId: number): Promise<PendingUpload> {
  const pending = (table: typeof Config | typeof Macro) =>
    and(eq(table.hasUpload, false), or(isNull(table.userId), eq(table.userId, userId)))
  return {
    configs: (await configs(db).where(pending(Config))).map(configRecord),
    macros: (await macros(db).where(pending(Macro))).map(macroRecord),
  }
}

/** Notes what the server has taken, and removes what it has deleted. All of it or nothing. */
export async function finishUpload(
  db: Connection,
  userId: number,
  { configs, macros }: PendingUpload,
  serverIds: { configs: ServerIds; macros: ServerIds },
): Promise<void> {
  const ids = (records: (ConfigRecord | MacroRecord)[], deleted: boolean) =>
    records.filter(({ needDelete }) => needDelete === deleted).flatMap(({ localId }) => localId ?? [])
  const uploaded = { hasUpload: true, userId }
  await inOneTransaction(db, [
    db
      .update(Config)
      .set(uploaded)
      .where(inArray(Config.localId, ids(configs, false))),
    db
      .update(Macro)
      .set(uploaded)
      .where(inArray(Macro.localId, ids(macros, false))),
    ...serverIds.configs.map(({ localId, serverId }) =>
      db.update(Config).set({ serverId }).where(eq(Config.localId, localId)),
    ),
    ...serverIds.macros.map(({ localId, serverId }) =>
      db.update(Macro).set({ serverId }).where(eq(Macro.localId, localId)),
    ),
    db.delete(Config).where(inArray(Config.localId, ids(configs, true))),
    db.delete(CurrentConfig).where(inArray(CurrentConfig.configId, ids(configs, true))),
    db.delete(Macro).where(inArray(Macro.localId, ids(macros, true))),
  ])
}
