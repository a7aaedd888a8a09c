import { eq, inArray } from 'drizzle-orm'
import type { AccountOperations, ServiceResult, SharedConfig, SharedMacro } from '../../contract/cloud.ts'
import type { DeviceTypeRecord } from '../../contract/device.ts'
import type { ConfigRecord, MacroRecord, UserRecord } from '../../contract/profile.ts'
import type { Database } from '../database/database.ts'
import { deviceTypeRecord, userRecord } from '../database/records.ts'
import { Config, DeviceType, Macro, User } from '../database/schema.ts'
import { delSession, getSession, sessionUser, setSession } from '../database/session.ts'
import { finishUpload, pendingUpload, type ServerIds } from '../database/upload.ts'
import { noConnection, noSession, parsed, postJson } from './request.ts'

/** What a profile or macro of the server may leave out. */
const marks = { isShared: false, hasUpload: false, needDelete: false }
const receivedConfig = (config: Partial<ConfigRecord>): ConfigRecord => ({
  name: '',
  category: '',
  reportRate: 1000,
  value: [],
  light: { type: 'LightOff' },
  ...marks,
  ...config,
})
const receivedMacro = (macro: Partial<MacroRecord>): MacroRecord => ({
  name: '',
  value: { type: 'ConfigMacro', original: 0, macro: [], macroType: 'repeat_times', repeatCount: 1 },
  ...marks,
  ...macro,
})

/** The server's word for a login that it no longer knows, which would otherwise have no way out. */
const EXPIRED = '服务器session错误'

interface Reply<Data> {
  errCode?: number
  errMsg?: string | { message?: string }
  data?: Data
}

type ReceivedUser = UserRecord & { deviceTypes?: DeviceTypeRecord[] }

/** An item of a public list as the server sends it. */
type Received<Item> = Omit<Item, 'createAt' | 'updatedAt'> & { createAt: string; updatedAt: string }

const dated = <Item extends Received<object>>(items: Item[] = []) =>
  items.map((item) => ({ ...item, createAt: Date.parse(item.createAt), updatedAt: Date.parse(item.updatedAt) }))

/** The client of the account server. The login session stays in the database and never reaches the page. */
export class Account implements AccountOperations {
  constructor(
    private readonly address: string,
    private readonly company: string,
    private readonly database: Database,
  ) {}

  readonly userRegister: AccountOperations['userRegister'] = (userName, gender, email, password) =>
    this.post('/register', { userName, gender, email, password })

  readonly userLogin: AccountOperations['userLogin'] = async (email, password) => {
    let cookie: string | undefined
    const result = await this.post<{ user: ReceivedUser }>('/login', { email, password }, (headers) => {
      cookie = headers.getSetCookie()[0]?.split('; Path')[0]
    })
    return this.storeUser(result, cookie)
  }

  readonly userInfo = async () => this.storeUser(await this.post('/get_user_info'))

  readonly userLogout = async () => {
    const result = await this.post('/logout')
    if (result.errCode !== 0 && result.errMsg !== EXPIRED) return result
    await delSession(await this.database.connection())
    return { ...result, errCode: 0 }
  }

  readonly userChangePassword: AccountOperations['userChangePassword'] = (oldPassword, newPassword) =>
    this.post('/change_password', { oldPassword, newPassword })

  readonly reqFindPassVerifyCode = (email: string) => this.post('/req_find_password_verify_code', { email })

  readonly findPassword: AccountOperations['findPassword'] = (email, verifyCode, password) =>
    this.post('/find_password', { email, verifyCode, password })

  readonly downloadConfigs = async () => {
    const user = await this.database.getCurrentUser()
    if (!user) return noSession
    const result = await this.post<{ configs: ConfigRecord[]; macros: MacroRecord[] }>('/download_configs')
    if (result.errCode !== 0) return result

    const db = await this.database.connection()
    const { configs = [], macros = [] } = result.data ?? {}
    const stored = async (table: typeof Config | typeof Macro) => {
      const rows = await db.select({ localId: table.localId, serverId: table.serverId }).from(table)
      return new Map(rows.map(({ localId, serverId }) => [serverId, localId]))
    }
    const own = { hasUpload: true, user }
    const localIds = { configs: await stored(Config), macros: await stored(Macro) }
    for (const config of configs)
      await this.database.saveConfig({
        ...receivedConfig(config),
        ...own,
        localId: localIds.configs.get(config.serverId ?? -1),
      })
    await this.database.saveMacros(
      macros.map((macro) => ({
        ...receivedMacro(macro),
        ...own,
        localId: localIds.macros.get(macro.serverId ?? -1),
      })),
    )
    return result
  }

  readonly uploadConfigs = async () => {
    const user = await this.database.getCurrentUser()
    if (!user) return noSession
    const db = await this.database.connection()
    const pending = await pendingUpload(db, user.id)
    const wanted = <Record extends ConfigRecord | MacroRecord>(records: Record[]) =>
      records.filter(({ needDelete }) => !needDelete)
    const deleted = (records: (ConfigRecord | MacroRecord)[]) =>
      records.filter(({ needDelete }) => needDelete).flatMap(({ serverId }) => serverId ?? [])

    const result = await this.post<{ configServerIdArr?: ServerIds; macroServerIdArr?: ServerIds }>('/upload_configs', {
      configs: wanted(pending.configs),
      macros: wanted(pending.macros),
      needDeleteConfigIds: deleted(pending.configs),
      needDeleteMacroIds: deleted(pending.macros),
    })
    if (result.errCode === 0)
      await finishUpload(db, user.id, pending, {
        configs: result.data?.configServerIdArr ?? [],
        macros: result.data?.macroServerIdArr ?? [],
      })
    return result
  }

  readonly shareConfig: AccountOperations['shareConfig'] = async (config, describe) => {
    const shared = { ...config, isShared: true }
    const result = await this.post<{ server_id: number }>('/share_config', { config: shared, describe })
    if (result.errCode === 0 && result.data)
      await this.database.saveConfig({ ...shared, serverId: result.data.server_id })
    return result
  }

  readonly shareMacro: AccountOperations['shareMacro'] = async (macro, describe) => {
    const shared = { ...macro, isShared: true }
    const result = await this.post<{ server_id: number }>('/share_macro', { macro: shared, describe })
    if (result.errCode === 0 && result.data)
      await this.database.saveMacros([{ ...shared, serverId: result.data.server_id }])
    return result
  }

  readonly getSharedConfigList: AccountOperations['getSharedConfigList'] = async (rankType, page, device) => {
    const query = { rankType, page, deviceGroup: device?.group, deviceType: device?.type }
    const { data, ...result } = await this.post<{ configs?: Received<SharedConfig>[]; configsCount: number }>(
      '/shared_config_list',
      query,
    )
    if (!data) return result
    const shareList = dated(data.configs).map((item) => ({ ...item, config: receivedConfig(item.config) }))
    return { ...result, data: { shareList, itemCount: data.configsCount } }
  }

  readonly getSharedMacroList: AccountOperations['getSharedMacroList'] = async (rankType, page) => {
    const { data, ...result } = await this.post<{ macros?: Received<SharedMacro>[]; macrosCount: number }>(
      '/shared_macro_list',
      { rankType, page },
    )
    if (!data) return result
    const shareList = dated(data.macros).map((item) => ({ ...item, macro: receivedMacro(item.macro) }))
    return { ...result, data: { shareList, itemCount: data.macrosCount } }
  }

  readonly downloadSharedConfig: AccountOperations['downloadSharedConfig'] = async ({ id, config }) => {
    const user = await this.database.getCurrentUser()
    await this.database.saveConfig({ ...config, localId: undefined, serverId: undefined, user })
    return this.post('/download_config', { sharedId: id })
  }

  readonly downloadSharedMacro: AccountOperations['downloadSharedMacro'] = async ({ id, macro }) => {
    const user = await this.database.getCurrentUser()
    await this.database.saveMacros([{ ...macro, localId: undefined, serverId: undefined, user }])
    return this.post('/download_macro', { sharedId: id })
  }

  readonly addUserDevice: AccountOperations['addUserDevice'] = async ({ id }) => {
    const db = await this.database.connection()
    const user = await sessionUser(db, this.company)
    if (!user || user.deviceTypes?.includes(id)) return
    const deviceTypes = [...(user.deviceTypes ?? []), id]
    const devices = await db.select().from(DeviceType).where(inArray(DeviceType.id, deviceTypes))
    await this.post('/upload_user_devices', { devices: devices.map(deviceTypeRecord) })
    await db.update(User).set({ deviceTypes }).where(eq(User.id, user.id))
  }

  /** Stores the user that the server has named, and the session that its answer opened. */
  private async storeUser(
    { data, ...result }: ServiceResult<{ user: ReceivedUser }>,
    cookie?: string,
  ): Promise<ServiceResult<UserRecord>> {
    if (result.errCode !== 0 || !data) return result
    const db = await this.database.connection()
    const { user } = data
    const [known] = await db.select().from(User).where(eq(User.id, user.id))
    const devices = await db
      .select()
      .from(DeviceType)
      .where(inArray(DeviceType.id, known?.deviceTypes ?? []))
    const added = (user.deviceTypes ?? []).filter(
      ({ vid, pid }) => !devices.some((device) => device.vid === vid && device.pid === pid),
    )
    const row = { ...userRecord(user), deviceTypes: [...devices, ...added].map(({ id }) => id) }
    await db.insert(User).values(row).onConflictDoUpdate({ target: User.id, set: row })
    if (cookie) await setSession(db, cookie, user.id)
    return { ...result, data: userRecord(user) }
  }

  private async post<Data>(
    path: string,
    body: object = {},
    onHeaders?: (headers: Headers) => void,
  ): Promise<ServiceResult<Data>> {
    const session = await getSession(await this.database.connection())
    const answer = await postJson(this.address && this.address + path, body, session ? { Cookie: session.session } : {})
    if (!answer) return noConnection
    const { ok, status, headers } = answer
    const reply = parsed<Reply<Data>>(await answer.text().catch(() => ''))
    if (ok && reply?.errCode === 0) {
      onHeaders?.(headers)
      return { errCode: 0, data: reply.data, status }
    }
    const message = typeof reply?.errMsg === 'object' ? reply.errMsg.message : reply?.errMsg
    return { errCode: reply?.errCode || 1, errMsg: message ?? `HTTP ${status}`, status }
  }
}
