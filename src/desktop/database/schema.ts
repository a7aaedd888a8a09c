import { blob, customType, integer, sqliteTable, text } from 'drizzle-orm/sqlite-core'
import * as z from 'zod'
import type { DeviceTypeRecord, Layout, OtherSetting } from '../../contract/device.ts'
import type {
  ConfigRecord,
  ConfigValue,
  LightSetting,
  MacroRecord,
  MagnetismMode,
  UserPicItem,
} from '../../contract/profile.ts'
import { parseJson } from '../parseJson.ts'

const flag = () => integer({ mode: 'boolean' }).notNull().default(false)

/** What is no JSON is read as the text that it is, which fits no schema: it costs its row, not the whole query. */
const json = <T>() =>
  customType<{ data: T; driverData: string }>({
    dataType: () => 'text',
    toDriver: (value) => JSON.stringify(value),
    fromDriver: (text) => (parseJson(text) ?? text) as T,
  })()

/** A list that can be made again; a damaged one is empty. */
const idList = customType<{ data: number[]; driverData: string }>({
  dataType: () => 'text',
  toDriver: (ids) => JSON.stringify(ids),
  fromDriver: (text) => z.array(z.int()).catch([]).parse(parseJson(text)),
})

const parsed = new Map<string, object>()

/**
 * A JSON column whose values many rows share, as the menus of a thousand models are a hundred. Each text is parsed
 * once, so that the answer holds each record once, and so does the message that takes it to the page.
 */
const sharedJson = <T extends object>() =>
  customType<{ data: T; driverData: string }>({
    dataType: () => 'text',
    toDriver: (value) => JSON.stringify(value),
    fromDriver(json) {
      const value = parsed.get(json) ?? JSON.parse(json)
      parsed.set(json, value)
      return value
    },
  })()

/** One row per supported model and connection, written from the catalogue. */
export const DeviceType = sqliteTable('DeviceType', {
  // Goes below -2^31; SQLite's integers hold 64 bits.
  id: integer().primaryKey(),
  vid: integer().notNull(),
  pid: integer().notNull(),
  name: text().notNull(),
  displayName: text().notNull(),
  type: text().$type<DeviceTypeRecord['type']>().notNull(),
  support_onboard: integer().notNull(),
  version: text(),
  severVersion: text(),
  usage: integer().notNull(),
  usagePage: integer().notNull(),
  featureReportByteLength: integer(),
  needLock: flag(),
  layout: sharedJson<Layout>(),
  group: text().notNull(),
  company: text().notNull(),
  logoLayout: sharedJson<Layout>(),
  otherSetting: sharedJson<OtherSetting>(),
})

export const User = sqliteTable('User', {
  id: integer().primaryKey(),
  name: text().notNull(),
  gender: text().notNull().default('male'),
  email: text().notNull(),
  company: text().notNull(),
  /** Ids of the models that the user has connected. */
  deviceTypes: idList(),
})

/** The one login session, in the row with id 1. */
export const SessionUser = sqliteTable('SessionUser', {
  id: integer().primaryKey(),
  session: text().notNull(),
  userId: integer().notNull(),
})

const ownership = {
  localId: integer().primaryKey(),
  serverId: integer(),
  userId: integer(),
  deviceTypeId: integer(),
  isShared: flag(),
  hasUpload: flag(),
  needDelete: flag(),
}

/** Without a column a field would not be saved. The two left out here are stored as ids. */
type Columns<Of> = Record<Exclude<keyof Of, 'user' | 'deviceType'>, unknown>

/** The profiles. */
export const Config = sqliteTable('Config', {
  ...ownership,
  name: text().notNull(),
  category: text().notNull(),
  dpi: json<number[]>(),
  reportRate: integer().notNull(),
  value: json<ConfigValue[]>().notNull(),
  light: json<LightSetting>().notNull(),
  logoLight: json<LightSetting>(),
  lightPic: json<UserPicItem[]>(),
  magnetismModes: json<MagnetismMode[]>(),
} satisfies Columns<ConfigRecord>)

export const Macro = sqliteTable('Macro', {
  ...ownership,
  name: text().notNull(),
  category: text(),
  value: json<MacroValue>().notNull(),
  createAt: integer({ mode: 'timestamp_ms' }).notNull(),
  updatedAt: integer({ mode: 'timestamp_ms' }).notNull(),
} satisfies Columns<MacroRecord>)
type MacroValue = Extract<ConfigValue, { type: 'ConfigMacro' }>

/**
 * The key layer of a model that each profile was last in use on; a layer uses the profile of its latest row. Files of
 * the first builds have another table named CurrentConfig.
 */
export const CurrentConfig = sqliteTable('ProfileInUse', {
  layer: text().notNull(),
  configId: integer().notNull(),
})

/** The user's own screen pictures. */
export const CImage = sqliteTable('CImage', {
  id: integer().primaryKey(),
  title: text().notNull(),
  screen_type: text().notNull(),
  create_at: integer().notNull(),
  company: text().notNull(),
  data: blob({ mode: 'buffer' }).notNull(),
})

export const tables = [DeviceType, User, SessionUser, Config, Macro, CurrentConfig, CImage]

/** What a user keeps on the account server. */
export type OwnedTable = typeof Config | typeof Macro
