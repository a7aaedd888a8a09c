import { createHash } from 'node:crypto'
import { and, eq, getTableColumns, sql } from 'drizzle-orm'
import type { BatchItem } from 'drizzle-orm/batch'
import type { DatabaseOperations } from '../../contract/desktop.ts'
import type { DeviceTypeRecord } from '../../contract/device.ts'
import { pack } from '../../contract/wire.ts'
import { closeClient } from './closeClient.ts'
import { type Connection, openDatabase } from './connection.ts'
import { damagedRows, inOneTransaction, ofUser, readConfigs, readMacros } from './queries.ts'
import { checkedChange, deviceTypeRecord, ownedRow, rowUpdate, userRecord } from './records.ts'
import { Config, CurrentConfig, DeviceType, Macro, type OwnedTable } from './schema.ts'
import { sessionUser } from './session.ts'

/** Rows that one statement of the catalogue's seeding writes: the quickest size measured. */
const seedRows = 100

/** The catalogue names no versions: those that earlier starts stored stay. */
const { id, version, severVersion, ...seededColumns } = getTableColumns(DeviceType)
const seedUpdate = Object.fromEntries(
  Object.keys(seededColumns).map((name) => [name, sql`excluded.${sql.identifier(name)}`]),
)

/** Deletion is a mark until the next upload. */
const listed = (table: OwnedTable, userId: number | undefined) =>
  and(eq(table.needDelete, false), ofUser(table, userId))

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

/** For a table that can't be read: what may be damaged in it goes, and the next seeding writes it again. */
const forgetCatalogue = (db: Connection) =>
  db.batch([
    db.update(DeviceType).set({ layout: null, logoLayout: null, otherSetting: null }),
    db.run('pragma user_version = 0'),
  ])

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
    await this.readDeviceTypes().catch(() => forgetCatalogue(connection))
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
    const ofKind = and(eq(DeviceType.type, type), eq(DeviceType.company, company))
    return readConfigs(await this.connection(), and(ofKind, listed(Config, userId)))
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

  readonly changeConfig: DatabaseOperations['changeConfig'] = async (localId, change) => {
    const db = await this.connection()
    const user = await this.getCurrentUser()
    const row = and(eq(Config.localId, localId), listed(Config, user?.id))
    await db
      .update(Config)
      .set({ ...checkedChange(change), userId: user?.id, hasUpload: false })
      .where(row)
  }

  readonly deleteConfig: DatabaseOperations['deleteConfig'] = async (localId) => {
    const db = await this.connection()
    await db.batch([
      db.update(Config).set({ needDelete: true, hasUpload: false }).where(eq(Config.localId, localId)),
      db.delete(CurrentConfig).where(eq(CurrentConfig.configId, localId)),
    ])
  }

  readonly getMacros: DatabaseOperations['getMacros'] = async ({ company, userId }) => {
    return readMacros(await this.connection(), and(eq(DeviceType.company, company), listed(Macro, userId)))
  }

  readonly saveMacros: DatabaseOperations['saveMacros'] = async (records) => {
    const db = await this.connection()
    const now = new Date()
    const dated = records.map((macro) => ({
      ...macro,
      createAt: Number(macro.createAt) ? macro.createAt : now,
      updatedAt: now,
    }))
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

  readonly getDamagedRows = async () => damagedRows(await this.connection())

  readonly deleteDamagedRows: DatabaseOperations['deleteDamagedRows'] = async (rows) => {
    const db = await this.connection()
    await inOneTransaction(
      db,
      rows.flatMap(({ kind, localId }): BatchItem<'sqlite'>[] =>
        kind === 'macro'
          ? [db.delete(Macro).where(eq(Macro.localId, localId))]
          : [
              db.delete(Config).where(eq(Config.localId, localId)),
              db.delete(CurrentConfig).where(eq(CurrentConfig.configId, localId)),
            ],
      ),
    )
  }

  readonly getCurrentConfigs: DatabaseOperations['getCurrentConfigs'] = async () => {
    const db = await this.connection()
    const byLayer: Record<string, number[]> = {}
    for (const { layer, configId } of await db.select().from(CurrentConfig).orderBy(sql`rowid`))
      byLayer[layer] = [...(byLayer[layer] ?? []), configId]
    return byLayer
  }

  readonly setCurrentConfig: DatabaseOperations['setCurrentConfig'] = async (layer, configId) => {
    const db = await this.connection()
    await db.batch([
      db.delete(CurrentConfig).where(eq(CurrentConfig.configId, configId)),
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
    if (opened) await closeClient(opened.connection.$client)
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
