import { eq, isNull, or, type SQL } from 'drizzle-orm'
import type { BatchItem } from 'drizzle-orm/batch'
import type { ZodType } from 'zod'
import type { DamagedRow } from '../../contract/desktop.ts'
import type { ConfigRecord, MacroRecord } from '../../contract/profile.ts'
import { configContent, macroContent } from '../../contract/schemas/profile.ts'
import type { Connection } from './connection.ts'
import { contentOf, ownedRecord } from './records.ts'
import { Config, DeviceType, Macro, type OwnedTable, User } from './schema.ts'

/** Rows of nobody, and those of the user where one is logged in. */
export const ofUser = (table: OwnedTable, userId: number | undefined): SQL | undefined =>
  userId === undefined ? isNull(table.userId) : or(isNull(table.userId), eq(table.userId, userId))

/** Profiles or macros, each with its model and owner. */
async function read(db: Connection, table: OwnedTable, where?: SQL) {
  const rows = await db
    .select({ row: table, deviceType: DeviceType, user: User })
    .from(table)
    .leftJoin(DeviceType, eq(DeviceType.id, table.deviceTypeId))
    .leftJoin(User, eq(User.id, table.userId))
    .where(where)
  return rows.map((found) => ownedRecord<(typeof found)['row']>(found))
}

/** A row that doesn't fit its schema is left out. */
const sound = <Row extends object, Content>(rows: Row[], schema: ZodType<Content>) =>
  rows.flatMap((row) => {
    const { data } = schema.safeParse(row)
    return data ? [{ ...row, ...data }] : []
  })

export const readConfigs = async (db: Connection, where?: SQL): Promise<ConfigRecord[]> =>
  sound(await read(db, Config, where), configContent)

export const readMacros = async (db: Connection, where?: SQL): Promise<MacroRecord[]> =>
  sound(await read(db, Macro, where), macroContent)

/** The rows that every list leaves out. */
export async function damagedRows(db: Connection): Promise<DamagedRow[]> {
  const of = async (kind: DamagedRow['kind'], table: OwnedTable) =>
    (await read(db, table, eq(table.needDelete, false)))
      .filter((row) => !contentOf(table).safeParse(row).success)
      .map(({ localId, name }) => ({ kind, localId, name: String(name ?? localId).slice(0, 40) }))
  return [...(await of('config', Config)), ...(await of('macro', Macro))]
}

export const inOneTransaction = async <Write extends BatchItem<'sqlite'>>(db: Connection, [first, ...more]: Write[]) =>
  first ? db.batch([first, ...more]) : []
