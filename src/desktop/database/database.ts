import { createHash } from 'node:crypto'
import { and, eq, getTableColumns, isNull, or, type SQL, sql } from 'drizzle-orm'
import type { BatchItem } from 'drizzle-orm/batch'
import type { DatabaseOperations } from '../../contract/desktop.ts'
import type { DeviceTypeRecord } from '../../contract/device.ts'
import { pack } from '../../contract/wire.ts'
import { type Connection, openDatabase } from './connection.ts'
import { configs, inOneTransaction, macros } from './queries.ts'
import { configRecord, deviceTypeRecord, macroRecord, ownedRow, rowUpdate, userRecord } from './records.ts'
import { Config, CurrentConfig, DeviceType, Macro } from './schema.ts'
import { sessionUser } from './session.ts'

/** Rows that one statement of the catalogue's seeding writes: the quickest size measured. */
const seedRows = 100

const { id: _, ...seededColumns } = getTableColumns(DeviceType)
/** Fields that a catalogue row leaves empty, such as `version`, keep what earlier starts stored. */
const seedUpdate = Object.fromEntries(
  Object.entries(seededColumns).map(([name, column]) => [
    name,
    sql`coalesce(excluded.${sql.identifier(name)}, ${column})`,
  ]),
)

/** Rows of nobody, and those of the user where one is logged in; deletion is a mark until the next upload. */
const ofUser = (table: typeof Config | typeof Macro, userId: number | undefined): SQL | undefined =>
  and(
    eq(table.needDelete, false),
    userId === undefined ? isNull(table.userId) : or(isNull(table.userId), eq(table.userId, userId)),
  )

/** Writes the catalogue, unless it is the one that the last start has written: then it answers false. */
async function seed(db: Connection, catalogue: DeviceTypeRecord[]): Promise<boolean> {
  const digest = createHash('sha256').update(pack(catalogue)).digest().readInt32BE()
  const [stored] = await db.all<{ user_version: number }>('pragma user_version')
  if (stored?.user_version === digest) return false

  const writes: BatchItem<'sqlite'>[] = []
  for (let first = 0; first < catalogue.length; first += seedRows)
    writes.push(
      db
        .insert(DeviceType)
        .values(catalogue.slice(first, first + seedRows))
        .onConflictDoUpdate({ target: DeviceType.id, set: seedUpdate }),
    )
  await inOneTransaction(db, [...writes, db.run(`pragma user_version = ${digest}`)])
  return true
}

/** The local store, in one file. */
export class Database implements DatabaseOperations {
  private opened: ReturnType<typeof openDatabase> | undefined
  /** All of them: detection and the device factory ask for them again and again. */
  private deviceTypes: Promise<DeviceTypeRecord[]> | undefined

  constructor(
    private readonly path: string,
    private readonly company: string,
  ) {}

  /** Opens the file and reads what the page will ask for first. A failure shows when the page connects. */
  prepare(): void {
    this.opened ??= openDatabase(this.path)
    this.readDeviceTypes().catch(() => {})
  }

  readonly connect = async (catalogue: DeviceTypeRecord[]) => {
    // A page that loads again finds the database open; after a failure it tries anew.
    this.opened ??= openDatabase(this.path)
    const { connection, keptAs } = await this.opened.catch((error) => {
      this.opened = undefined
      throw error
    })
    if (await seed(connection, catalogue)) this.deviceTypes = undefined
    // Told once.
    this.opened = Promise.resolve({ connection })
    return { keptAs }
  }

  readonly getDeviceTypes: DatabaseOperations['getDeviceTypes'] = async (by) => {
    const wanted = (['company', 'id', 'vid', 'pid'] as const).filter((name) => by[name] !== undefined)
    const rows = await this.readDeviceTypes()
    return rows.filter((row) => wanted.every((name) => row[name] === by[name])).map((row) => ({ ...row }))
  }

  readonly saveDeviceType: DatabaseOperations['saveDeviceType'] = async ({ id, version, severVersion, layout }) => {
    const known = Object.entries({ version, severVersion, layout }).filter(([, value]) => value !== undefined)
    if (known.length === 0) return
    const db = await this.connection()
    const [saved] = await db.update(DeviceType).set(Object.fromEntries(known)).where(eq(DeviceType.id, id)).returning()
    // Every device that comes is saved: reading the whole table again would hold up those that are being read.
    const rows = await this.deviceTypes
    const place = rows?.findIndex((row) => row.id === id) ?? -1
    if (rows && saved && place >= 0) rows[place] = deviceTypeRecord(saved)
  }

  readonly getConfigs: DatabaseOperations['getConfigs'] = async ({ type, company, userId }) => {
    const rows = await configs(await this.connection()).where(
      and(eq(DeviceType.type, type), eq(DeviceType.company, company), ofUser(Config, userId)),
    )
    return rows.map(configRecord)
  }

  readonly saveConfig: DatabaseOperations['saveConfig'] = async (config) => {
    const db = await this.connection()
    const row = ownedRow(Config, config)
    const saved = await db
      .insert(Config)
      .values(row)
      .onConflictDoUpdate({ target: Config.localId, set: rowUpdate(row) })
      .returning({ localId: Config.localId })
    return { ...config, ...saved[0] }
  }

  readonly deleteConfig: DatabaseOperations['deleteConfig'] = async (localId) => {
    const db = await this.connection()
    await db.batch([
      db.update(Config).set({ needDelete: true, hasUpload: false }).where(eq(Config.localId, localId)),
      db.delete(CurrentConfig).where(eq(CurrentConfig.configId, localId)),
    ])
  }

  readonly getMacros: DatabaseOperations['getMacros'] = async ({ company, userId }) => {
    const rows = await macros(await this.connection()).where(
      and(eq(DeviceType.company, company), ofUser(Macro, userId)),
    )
    return rows.map(macroRecord)
  }

  readonly saveMacros: DatabaseOperations['saveMacros'] = async (records) => {
    const db = await this.connection()
    const now = new Date()
    const dated = records.map((macro) => ({ ...macro, createAt: macro.createAt ?? now, updatedAt: now }))
    const saved = await inOneTransaction(
      db,
      dated.map((macro) => {
        const row = ownedRow(Macro, macro)
        return db
          .insert(Macro)
          .values(row)
          .onConflictDoUpdate({ target: Macro.localId, set: rowUpdate(row) })
          .returning({ localId: Macro.localId })
      }),
    )
    return dated.map((macro, index) => ({ ...macro, ...saved[index]?.[0] }))
  }

  readonly getCurrentConfigs: DatabaseOperations['getCurrentConfigs'] = async () => {
    const db = await this.connection()
    return Object.fromEntries((await db.select().from(CurrentConfig)).map(({ layer, configId }) => [layer, configId]))
  }

  readonly setCurrentConfig: DatabaseOperations['setCurrentConfig'] = async (layer, configId) => {
    const db = await this.connection()
    await db.batch([
      db.delete(CurrentConfig).where(eq(CurrentConfig.layer, layer)),
      db.insert(CurrentConfig).values({ layer, configId }),
    ])
  }

  readonly getCurrentUser: DatabaseOperations['getCurrentUser'] = async () => {
    const user = await sessionUser(await this.connection(), this.company)
    return user && userRecord(user)
  }

  /** For the services that keep what they get in the same file. */
  async connection(): Promise<Connection> {
    if (!this.opened) throw new Error('The database is not open.')
    return (await this.opened).connection
  }

  async close(): Promise<void> {
    const opened = await this.opened?.catch(() => undefined)
    this.opened = undefined
    opened?.connection.$client.close()
  }

  private readDeviceTypes(): Promise<DeviceTypeRecord[]> {
    this.deviceTypes ??= this.connection()
      .then(async (db) => (await db.select().from(DeviceType)).map(deviceTypeRecord))
      .catch((error) => {
        // The next question asks the database again.
        this.deviceTypes = undefined
        throw error
      })
    return this.deviceTypes
  }
}
