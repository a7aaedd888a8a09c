import { eq, inArray } from 'drizzle-orm'
import type * as z from 'zod'
import type { AccountOperations, ServiceResult } from '../../contract/cloud.ts'
import type { ConfigRecord, MacroRecord } from '../../contract/profile.ts'
import * as schemas from '../../contract/schemas/account.ts'
import type { Database } from '../database/database.ts'
import { deviceTypeRecord, userRecord } from '../database/records.ts'
import { Config, DeviceType, Macro, type OwnedTable, User } from '../database/schema.ts'
import { delSession, getSession, saveUser, sessionUser, setSession } from '../database/session.ts'
import { finishUpload, localIdsOf, pendingUpload } from '../database/upload.ts'
import { checked, failed, nothing, readReply, refusal, succeeded } from './replies.ts'
import { postJson, questionLimit } from './request.ts'

/** How long a user's whole library may take; the page waits. An upload that is given up leaves copies on the server. */
const libraryLimit = 2 * 60_000

/** A copy of what somebody shared is new to the user's account. */
const unmarked = { isShared: false, hasUpload: false, needDelete: false }

async function payloadOf<Data>(answer: Response | undefined, schema: z.ZodType<Data>): Promise<ServiceResult<Data>> {
  const reply = await readReply(answer, schemas.accountReply)
  if (reply.errCode !== 0) return reply
  const { errCode, errMsg, data } = reply.data
  if (errCode === 0 && answer?.ok) return checked(data, schema)
  return errCode || errMsg ? refusal(errMsg) : failed(answer?.ok ? 'badAnswer' : 'noAnswer')
}

/** The client of the account server. The login session stays in the database and never reaches the page. */
export class Account implements AccountOperations {
  /** The last transfer of the user's library. */
  private transferred: Promise<unknown> = Promise.resolve()

  constructor(
    private readonly address: string,
    private readonly company: string,
    private readonly database: Database,
  ) {}

  readonly userRegister: AccountOperations['userRegister'] = (userName, gender, email, password) =>
    this.ask('/register', { userName, gender, email, password, company: this.company }, nothing)

  readonly userLogin: AccountOperations['userLogin'] = async (email, password) => {
    const answer = await this.post('/login', { email, password })
    const result = await payloadOf(answer, schemas.login)
    if (result.errCode !== 0) return result
    const { user } = result.data
    const cookie = answer?.headers.getSetCookie()[0]?.split('; Path')[0]
    // Either would be logged out again by the next look at the session.
    if (!cookie || user.company !== this.company) return failed('badAnswer')
    const db = await this.database.connection()
    await saveUser(db, userRecord(user), user.deviceTypes.items)
    await setSession(db, cookie, user.id)
    return succeeded(userRecord(user))
  }

  readonly userLogout = async () => {
    const result = await this.ask('/logout', {}, nothing)
    // A login that the server no longer knows would otherwise have no way out.
    if (result.errCode !== 0 && result.errCode !== 'noLogin') return result
    await delSession(await this.database.connection())
    return succeeded(undefined)
  }

  readonly userChangePassword: AccountOperations['userChangePassword'] = (oldPassword, newPassword) =>
    this.ask('/change_password', { oldPassword, newPassword }, nothing)

  readonly reqFindPassVerifyCode = (email: string) => this.ask('/req_find_password_verify_code', { email }, nothing)

  readonly findPassword: AccountOperations['findPassword'] = (email, verifyCode, password) =>
    this.ask('/find_password', { email, verifyCode, password }, nothing)

  readonly downloadConfigs = () => this.inTurn(this.download)
  readonly uploadConfigs = () => this.inTurn(this.upload)

  private readonly download: AccountOperations['downloadConfigs'] = async () => {
    const user = await this.database.getCurrentUser()
    if (!user) return failed('noLogin')
    const result = await this.ask('/download_configs', {}, schemas.backup, libraryLimit)
    if (result.errCode !== 0) return result

    const db = await this.database.connection()
    const models = new Map((await this.database.getDeviceTypes({})).map((model) => [model.id, model]))
    /** Each item takes the place of the row that it was made from. Those of a model unknown here stay on the server. */
    const restored = async <Item extends { serverId: number; deviceType: { id: number } }>(
      table: OwnedTable,
      items: Item[],
    ) => {
      const localIds = await localIdsOf(db, table, user.id)
      return items.flatMap(({ deviceType: { id }, ...item }) => {
        const own = { localId: localIds.get(item.serverId), user, hasUpload: true, needDelete: false }
        return models.has(id) ? [{ ...item, ...own, deviceType: models.get(id) }] : []
      })
    }
    const { configs, macros } = result.data
    for (const config of await restored(Config, configs.items)) await this.database.saveConfig(config)
    await this.database.saveMacros(await restored(Macro, macros.items))
    return succeeded({ leftOut: configs.leftOut + macros.leftOut })
  }

  private readonly upload: AccountOperations['uploadConfigs'] = async () => {
    const user = await this.database.getCurrentUser()
    if (!user) return failed('noLogin')
    const db = await this.database.connection()
    const pending = await pendingUpload(db, user.id)
    const wanted = (records: (ConfigRecord | MacroRecord)[]) => records.filter(({ needDelete }) => !needDelete)
    const deleted = (records: (ConfigRecord | MacroRecord)[]) =>
      records.filter(({ needDelete }) => needDelete).flatMap(({ serverId }) => serverId ?? [])

    const upload = {
      configs: wanted(pending.configs),
      macros: wanted(pending.macros),
      needDeleteConfigIds: deleted(pending.configs),
      needDeleteMacroIds: deleted(pending.macros),
    }
    const result = await this.ask('/upload_configs', upload, schemas.uploadReceipt, libraryLimit)
    if (result.errCode !== 0) return result
    const { configServerIdArr, macroServerIdArr } = result.data
    await finishUpload(db, user.id, pending, { configs: configServerIdArr, macros: macroServerIdArr })
    return succeeded(undefined)
  }

  readonly shareConfig: AccountOperations['shareConfig'] = (config, describe) => this.share('config', config, describe)

  readonly shareMacro: AccountOperations['shareMacro'] = (macro, describe) => this.share('macro', macro, describe)

  readonly getSharedConfigList: AccountOperations['getSharedConfigList'] = (rankType, page, device) =>
    this.ask(
      '/shared_config_list',
      { rankType, page, deviceGroup: device?.group, deviceType: device?.type },
      schemas.sharedConfigList,
    )

  readonly getSharedMacroList: AccountOperations['getSharedMacroList'] = (rankType, page) =>
    this.ask('/shared_macro_list', { rankType, page }, schemas.sharedMacroList)

  readonly downloadSharedConfig: AccountOperations['downloadSharedConfig'] = async ({ id, config }) => {
    const links = await this.linksOfCopy(config.deviceType?.id)
    if (!links) return failed('otherModel')
    await this.database.saveConfig({ ...config, ...links, ...unmarked })
    return this.countDownload('config', id)
  }

  readonly downloadSharedMacro: AccountOperations['downloadSharedMacro'] = async ({ id, macro }) => {
    const links = await this.linksOfCopy(macro.deviceType?.id)
    if (!links) return failed('otherModel')
    await this.database.saveMacros([{ ...macro, ...links, ...unmarked }])
    return this.countDownload('macro', id)
  }

  readonly addUserDevice: AccountOperations['addUserDevice'] = async ({ id }) => {
    const db = await this.database.connection()
    const user = await sessionUser(db, this.company)
    if (!user || user.deviceTypes?.includes(id)) return
    const deviceTypes = [...(user.deviceTypes ?? []), id]
    const devices = await db.select().from(DeviceType).where(inArray(DeviceType.id, deviceTypes))
    const { errCode } = await this.ask('/upload_user_devices', { devices: devices.map(deviceTypeRecord) }, nothing)
    if (errCode === 0) await db.update(User).set({ deviceTypes }).where(eq(User.id, user.id))
  }

  /** Nothing for a model that this build doesn't have: no list would show the copy. */
  private async linksOfCopy(id: number | undefined) {
    const [deviceType] = id === undefined ? [] : await this.database.getDeviceTypes({ id, company: this.company })
    return deviceType && { deviceType, user: await this.database.getCurrentUser() }
  }

  /** The copy is stored by now, whether the server counts it or not. */
  private async countDownload(kind: 'config' | 'macro', sharedId: number) {
    await this.ask(`/download_${kind}`, { sharedId }, nothing)
    return succeeded(undefined)
  }

  private async share(kind: 'config' | 'macro', record: ConfigRecord | MacroRecord, describe: string) {
    const db = await this.database.connection()
    const table = kind === 'config' ? Config : Macro
    const row = eq(table.localId, record.localId ?? 0)
    // The page's record may be older than the id that the server gave it.
    const [stored] = await db.select({ serverId: table.serverId }).from(table).where(row)
    const shared = { ...record, serverId: stored?.serverId ?? undefined, isShared: true }
    const result = await this.ask(`/share_${kind}`, { [kind]: shared, describe }, schemas.shareReceipt)
    if (result.errCode !== 0) return result
    // The id is of this user's account, so the row is theirs from now on, as after an upload.
    const userId = (await this.database.getCurrentUser())?.id
    if (result.data) await db.update(table).set({ serverId: result.data.server_id, userId, isShared: true }).where(row)
    return succeeded({ isNew: result.data !== undefined })
  }

  /** A user who grows impatient asks again: what is on its way must not be sent, or stored, a second time. */
  private inTurn<Result>(transfer: () => Promise<Result>): Promise<Result> {
    const result = this.transferred.then(transfer)
    this.transferred = result.catch(() => {})
    return result
  }

  private async ask<Data>(path: string, body: object, schema: z.ZodType<Data>, limit = questionLimit) {
    return payloadOf(await this.post(path, body, limit), schema)
  }

  private async post(path: string, body: object, limit = questionLimit): Promise<Response | undefined> {
    const session = await getSession(await this.database.connection())
    return postJson(this.address && this.address + path, body, session ? { Cookie: session.session } : {}, limit)
  }
}
