import { reaction } from 'mobx'
import type { RankType, ServiceResult, SharedConfig, SharedList, SharedMacro } from '../../contract/cloud.ts'
import type { ConfigMacro, ConfigRecord, MacroRecord } from '../../contract/profile.ts'
import { desktop } from '../desktop.ts'
import { res } from '../res/index.ts'
import { BaseStore } from './baseStore.ts'
import { macrosOf } from './deviceStore/keyAssignments.ts'
import { storeRegistry } from './registry.ts'
import { checkUser, showRefusal } from './serviceAnswer.ts'

const PAGE_LENGTH = 10

/** Profiles and macros that users share. */
export class ShareStore extends BaseStore {
  currentShareListType: 'config' | 'macro' = 'config'
  configShareList: SharedConfig[] = []
  /** From 0. */
  configPageIndex = 0
  configPageCount = 1
  configPageType: RankType = 'time'
  macroShareList: SharedMacro[] = []
  macrosPageindex = 0
  macrosPageCount = 1
  macrosPageType: RankType = 'time'
  inputDescribre = ''
  /** The sharing page's place among the tabs. */
  macrosPage = 3

  constructor() {
    super()
    this.observeFields()
    // The other stores don't exist yet.
    queueMicrotask(() => {
      const { pageStore, deviceStore } = storeRegistry
      reaction(() => [pageStore.pageIndex === this.macrosPage, deviceStore.currentDev], this.autoRefresh)
    })
  }

  override commonHandleSuccess = showRefusal

  setmacrosPage = this.setter('macrosPage')
  setinputDescribre = this.setter('inputDescribre')

  /** The sub-page of the list shown: 0 profiles, 1 macros. */
  get currentShareListNum(): number {
    return this.currentShareListType === 'config' ? 0 : 1
  }

  setCurrentShareListNum = (page: number): void => this.setCurrentShareListType(page === 0 ? 'config' : 'macro')

  /** Goes over to a list, which is loaded the first time. */
  setCurrentShareListType = (type: ShareStore['currentShareListType']): void => {
    this.currentShareListType = type
    if ((type === 'config' ? this.configShareList : this.macroShareList).length === 0) this.#loadFirstPage()
  }

  /** Goes over to a list in a certain order. */
  setShareListPage = (type: ShareStore['currentShareListType'], rank: RankType): void => {
    this.currentShareListType = type
    if (type === 'config') this.configPageType = rank
    else this.macrosPageType = rank
    this.autoRefresh()
  }

  /** Loads the first page of the list shown, while the sharing page is open. */
  autoRefresh = (): void => {
    const { pageStore, deviceStore } = storeRegistry
    if (pageStore.pageIndex === this.macrosPage && deviceStore.currentDev) this.#loadFirstPage()
  }

  getConfigShareList = async (rank: RankType, page: number): Promise<void> => {
    const device = storeRegistry.deviceStore.currentDev?.deviceType
    const list = await this.#listOf(() => desktop().account.getSharedConfigList(rank, page, device))
    if (!list) return
    this.configShareList = list.shareList
    this.configPageCount = Math.ceil(list.itemCount / PAGE_LENGTH)
    this.configPageIndex = page
    this.configPageType = rank
  }

  getMacroShareList = async (rank: RankType, page: number): Promise<void> => {
    const list = await this.#listOf(() => desktop().account.getSharedMacroList(rank, page))
    if (!list) return
    this.macroShareList = list.shareList
    this.macrosPageCount = Math.ceil(list.itemCount / PAGE_LENGTH)
    this.macrosPageindex = page
    this.macrosPageType = rank
  }

  /** Copies a shared profile into the user's own. */
  downloadSharedConfig = async (item: SharedConfig): Promise<void> => {
    const { config } = item
    if (!checkUser(res.text.请先登录()) || !this.#fit(config.value && macrosOf(config.value))) return
    const isRgb = storeRegistry.deviceStore.currentDev?.deviceType.layout?.light.isRgb
    const light = config.deviceType?.layout?.light.isRgb === isRgb ? config.light : { type: 'LightOff' }
    const copy = { ...item, config: { ...config, light } }
    if (!(await this.doAsync(() => desktop().account.downloadSharedConfig(copy)))) return
    this.configShareList = counted(this.configShareList, item)
    await storeRegistry.configStore.getConfigListFormDB()
  }

  downloadSharedMacro = async (item: SharedMacro): Promise<void> => {
    if (!checkUser(res.text.请先登录()) || !this.#fit(item.macro.value && [item.macro.value])) return
    if (!(await this.doAsync(() => desktop().account.downloadSharedMacro(item)))) return
    this.macroShareList = counted(this.macroShareList, item)
    await storeRegistry.macroStore.refreshMacroList()
  }

  shareConfig = (config: ConfigRecord, describe: string): Promise<void> =>
    this.#share(() => desktop().account.shareConfig(config, describe))

  shareMacro = (macro: MacroRecord, describe: string): Promise<void> =>
    this.#share(() => desktop().account.shareMacro(macro, describe))

  #loadFirstPage(): void {
    if (this.currentShareListType === 'config') this.getConfigShareList(this.configPageType, 0)
    else this.getMacroShareList(this.macrosPageType, 0)
  }

  async #listOf<Item>(load: () => Promise<ServiceResult<SharedList<Item>>>): Promise<SharedList<Item> | undefined> {
    const result = await this.doAsync(load)
    return result?.errCode === 0 ? result.data : undefined
  }

  async #share(send: () => Promise<ServiceResult<{ isNew: boolean }>>): Promise<void> {
    if (!checkUser(res.text.请先登录())) return
    const result = await this.doAsync(send)
    if (result?.errCode !== 0) return
    storeRegistry.toastStore.setInfo(result.data.isNew ? res.text.分享成功() : res.text.分享已更新())
  }

  /** Whether the selected device takes these macros; tells the user when it doesn't. */
  #fit(macros: ConfigMacro[] | undefined): boolean {
    const { deviceStore, toastStore } = storeRegistry
    // Other people's items may lack what they should have.
    if (!macros?.every(({ macro }) => Array.isArray(macro))) {
      toastStore.setErr(res.text.无法完成请求())
      return false
    }
    const isTooLong = macros.some(({ macro }) => deviceStore.currentDev?.checkMacroLenthIsFull(macro))
    if (isTooLong) toastStore.setInfo(res.text.宏过长与当前设备不适配())
    return !isTooLong
  }
}

/** The list with one more download of an item. */
const counted = <Item extends { id: number; downloadTimes: number }>(list: Item[], { id }: Item): Item[] =>
  list.map((item) => (item.id === id ? { ...item, downloadTimes: item.downloadTimes + 1 } : item))
