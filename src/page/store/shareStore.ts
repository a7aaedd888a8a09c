import type { RankType, ServiceResult, SharedConfig, SharedMacro } from '../../contract/cloud.ts'
import type { ConfigMacro, ConfigRecord, MacroRecord } from '../../contract/profile.ts'
import { desktop } from '../desktop.ts'
import { res } from '../res/index.ts'
import { BaseStore } from './baseStore.ts'
import { macrosOf } from './deviceStore/keyAssignments.ts'
import { PagedList } from './pagedList.ts'
import { storeRegistry } from './registry.ts'
import { checkUser, showRefusal } from './serviceAnswer.ts'

const selectedModel = () => storeRegistry.deviceStore.currentDev?.deviceType

/** Whether the selected mouse can be set to these levels; 0 is a level that is off. */
function suitsSensor(levels: number[] = []): boolean {
  const range = selectedModel()?.layout?.dpi
  return !range || levels.every((level) => level === 0 || (level >= range.min && level <= range.max))
}

/** Profiles and macros that users share. */
export class ShareStore extends BaseStore {
  readonly configs = new PagedList({
    firstOrder: (last: RankType = 'time') => last,
    query() {
      const model = selectedModel()
      return model && { group: model.group, type: model.type }
    },
    fetch: (rank, page, device) => desktop().account.getSharedConfigList(rank, page, device),
  })
  readonly macros = new PagedList({
    firstOrder: (last: RankType = 'time') => last,
    query: () => undefined,
    fetch: (rank, page) => desktop().account.getSharedMacroList(rank, page),
  })
  /** The sub-page shown: 0 profiles, 1 macros. */
  currentShareListNum = 0
  /** The sharing page's place among the tabs. */
  macrosPage = 3

  constructor() {
    super()
    this.observeFields()
  }

  override commonHandleSuccess = showRefusal

  setMacrosPage = this.setter('macrosPage')
  setCurrentShareListNum = this.setter('currentShareListNum')

  /** Copies a shared profile into the user's own. */
  downloadSharedConfig = async (item: SharedConfig): Promise<void> => {
    const { config } = item
    if (!suitsSensor(config.dpi)) return storeRegistry.toastStore.setInfo(res.text.该方案不匹配当前设备())
    const hasSameLights = config.deviceType?.layout?.light.isRgb === selectedModel()?.layout?.light.isRgb
    const copy = { ...item, config: { ...config, light: hasSameLights ? config.light : { type: 'LightOff' } } }
    await this.#download(this.configs, item, macrosOf(config.value), () => desktop().account.downloadSharedConfig(copy))
    await storeRegistry.configStore.getConfigListFromDB()
  }

  downloadSharedMacro = async (item: SharedMacro): Promise<void> => {
    const { macro } = item
    // A macro suits every model, also when the sharer's is unknown here.
    const copy = { ...item, macro: { ...macro, deviceType: selectedModel() ?? macro.deviceType } }
    await this.#download(this.macros, item, [macro.value], () => desktop().account.downloadSharedMacro(copy))
    await storeRegistry.macroStore.refreshMacroList()
  }

  shareConfig = (config: ConfigRecord, describe: string): Promise<void> =>
    this.#share(this.configs, () => desktop().account.shareConfig(config, describe))

  shareMacro = (macro: MacroRecord, describe: string): Promise<void> =>
    this.#share(this.macros, () => desktop().account.shareMacro(macro, describe))

  async #download<Item extends SharedConfig | SharedMacro, Query>(
    list: PagedList<Item, RankType, Query>,
    { id }: Item,
    macros: ConfigMacro[],
    download: () => Promise<ServiceResult>,
  ): Promise<void> {
    const { deviceStore, toastStore } = storeRegistry
    if (!checkUser(res.text.请先登录())) return
    if (macros.some(({ macro }) => deviceStore.currentDev?.checkMacroLengthIsFull(macro)))
      return toastStore.setInfo(res.text.宏过长与当前设备不适配())
    if ((await this.doAsync(download))?.errCode !== 0) return
    list.change((items) =>
      items.map((item) => (item.id === id ? { ...item, downloadTimes: item.downloadTimes + 1 } : item)),
    )
    toastStore.setInfo(res.text.已保存())
  }

  async #share(list: { isOutdated: boolean }, send: () => Promise<ServiceResult<{ isNew: boolean }>>): Promise<void> {
    if (!checkUser(res.text.请先登录())) return
    const result = await this.doAsync(send)
    if (result?.errCode !== 0) return
    const { configStore, macroStore, toastStore } = storeRegistry
    list.isOutdated = true
    toastStore.setInfo(result.data.isNew ? res.text.分享成功() : res.text.分享已更新())
    // The row has an owner and an id of the server now.
    await Promise.all([configStore.getConfigListFromDB(), macroStore.refreshMacroList()])
  }
}
