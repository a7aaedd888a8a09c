import { eq } from 'drizzle-orm'
import type { BatchItem } from 'drizzle-orm/batch'
import type { Connection } from './connection.ts'
import { Config, DeviceType, Macro, User } from './schema.ts'

/** The profiles, each with its model and owner. */
export const configs = (db: Connection) =>
  db
    .select({ row: Config, deviceType: DeviceType, user: User })
    .from(Config)
    .leftJoin(DeviceType, eq(DeviceType.id, Config.deviceTypeId))
    .leftJoin(User, eq(User.id, Config.userId))

/** The macros, each with its model and owner. */
export const macros = (db: Connection) =>
  db
    .select({ row: Macro, deviceType: DeviceType, user: User })
    .from(Macro)
    .leftJoin(DeviceType, eq(DeviceType.id, Macro.deviceTypeId))
    .leftJoin(User, eq(User.id, Macro.userId))

export const inOneTransaction = async <Write extends BatchItem<'sqlite'>>(db: Connection, [first, ...more]: Write[]) =>
  first ? db.batch([first, ...more]) : []
