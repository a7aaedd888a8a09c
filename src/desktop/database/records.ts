import { getTableColumns } from 'drizzle-orm'
import { prettifyError, type ZodType } from 'zod'
import type { DeviceTypeRecord } from '../../contract/device.ts'
import type { ConfigContent, ConfigRecord, MacroRecord, UserRecord } from '../../contract/profile.ts'
import { configContent, macroContent } from '../../contract/schemas/profile.ts'
import { Config, type DeviceType, type OwnedTable, type User } from './schema.ts'

type Present<T> = { [K in keyof T]: null extends T[K] ? Exclude<T[K], null> | undefined : T[K] }

/** An empty column is an absent field. */
const present = <T extends object>(row: T): Present<T> =>
  Object.fromEntries(Object.entries(row).filter(([, value]) => value !== null)) as Present<T>

export const deviceTypeRecord = (row: typeof DeviceType.$inferSelect): DeviceTypeRecord => ({
  ...present(row),
  layer: 0,
  fnLayer: 0,
  devAddr: -1,
  venderAddr: '',
  is24: false,
})

export const userRecord = ({ id, name, gender, email, company }: UserRecord): UserRecord => ({
  id,
  name,
  gender,
  email,
  company,
})

export const contentOf = (table: OwnedTable): ZodType => (table === Config ? configContent : macroContent)

/** A profile or macro with what it links to. */
interface Owned<Row> {
  row: Row
  deviceType: typeof DeviceType.$inferSelect | null
  user: typeof User.$inferSelect | null
}

export const ownedRecord = <Row extends { userId: number | null; deviceTypeId: number | null }>({
  row,
  deviceType,
  user,
}: Owned<Row>) => {
  const { userId, deviceTypeId, ...fields } = row
  return {
    ...present(fields),
    deviceType: deviceType ? deviceTypeRecord(deviceType) : undefined,
    user: user ? userRecord(user) : undefined,
  }
}

/** The row of a profile or macro. An absent field empties its column. What could not be read again is not saved. */
export function ownedRow<T extends OwnedTable>(
  table: T,
  { user, deviceType, ...fields }: ConfigRecord | MacroRecord,
): T['$inferInsert'] {
  const { error } = contentOf(table).safeParse(fields)
  if (error) throw new Error(`"${fields.name}" can't be saved. ${prettifyError(error)}`)
  const row = { ...fields, userId: user?.id, deviceTypeId: deviceType?.id } as Record<string, unknown>
  return Object.fromEntries(
    Object.keys(getTableColumns(table)).map((name) => [name, row[name] ?? null]),
  ) as T['$inferInsert']
}

const someContent = configContent.partial()

/** The same check for some fields of a profile. */
export function checkedChange(change: Partial<ConfigContent>): Partial<ConfigContent> {
  const { error } = someContent.safeParse(change)
  if (error) throw new Error(`The profile can't be saved. ${prettifyError(error)}`)
  return change
}

/** What saving changes in a stored row. A record from before an upload doesn't know the id that the server gave it. */
export const rowUpdate = <Row extends { serverId?: number | null }>({ serverId, ...row }: Row) =>
  serverId ? { ...row, serverId } : row
