import type { ConfigRecord } from '../../contract/profile.ts'
import { desktop } from '../desktop.ts'
import { res } from '../res/index.ts'
import { DBService } from '../sdk/DBService/index.ts'
import { hasSameLights } from '../sdk/DBService/sameConfig.ts'
import { BaseStore } from './baseStore.ts'
import { noteSlot, slotOf } from './deviceStore/pictureSlots.ts'
import { storeRegistry } from './registry.ts'
import { showRefusal } from './serviceAnswer.ts'

/**
 * Downloads the backup. A load notices restored keys, but no restored lights: where those are of a profile in use, the
 * ones that the keyboard has become a new profile here, so that the restored one can be chosen.
 */
async function restore() {
  const before = await DBService.getConfigs({ type: 'keyboard' })
  const result = await desktop().account.downloadConfigs()
  for (const restored of await DBService.getConfigs({ type: 'keyboard' })) {
    const replaced = before.find(({ localId }) => localId === restored.localId)
    if (!replaced || hasSameLights(replaced, restored)) continue
    const copy = await DBService.replaceByCopy(replaced)
    if (copy) noteSlot(copy, slotOf(replaced))
  }
  return result
}

/** The saved profiles that suit the selected device's kind. */
export class ConfigStore extends BaseStore {
  configList: ConfigRecord[] = []

  constructor() {
    super()
    this.observeFields()
  }

  override commonHandleSuccess = showRefusal

  getConfigListFromDB = async (): Promise<void> => {
    const { deviceStore } = storeRegistry
    const device = deviceStore.currentDev
    const list = device ? await this.doAsync(() => DBService.getConfigs(device.deviceType)) : []
    if (list && device === deviceStore.currentDev) this.configList = list
  }

  deleteConfig = async (config: ConfigRecord): Promise<void> => {
    const { deviceStore, toastStore } = storeRegistry
    if (config.localId === deviceStore.currentConfig.localId) {
      return toastStore.setInfo(res.text.当前正在使用的配置无法删除请切换配置后重试())
    }
    await this.deleteRow(async () => {
      await this.doAsync(() => DBService.deleteConfig(config))
      await this.getConfigListFromDB()
    })
  }

  /**
   * Saves the name: the list edits nothing else, and its copy of the rest may be older than the row. The field saves as
   * the pointer goes down elsewhere, so no loading layer comes to take that click.
   */
  saveConfig = async (config: ConfigRecord): Promise<void> => {
    const { deviceStore } = storeRegistry
    const { localId, name } = config
    this.configList = this.configList.map((row) => (row.localId === localId ? { ...row, name } : row))
    if (localId === deviceStore.currentConfig.localId) await deviceStore.renameCurrentConfig(config)
    else await this.doQuietly(() => DBService.changeConfig(config, { name }))
  }

  /** The page waits as long as it takes: what is changed meanwhile would count as sent, or be replaced. */
  #transfer = async <R>(work: () => Promise<R>): Promise<R | undefined> => {
    const { toastStore } = storeRegistry
    toastStore.setGIFState('busy', 'library')
    return this.doAsync(work).finally(() => toastStore.setGIFState('idle', 'library'))
  }

  /** Sends what the account server lacks. */
  uploadConfigs = async (): Promise<void> => {
    const result = await this.#transfer(() => desktop().account.uploadConfigs())
    if (result?.errCode !== 0) return
    storeRegistry.toastStore.setInfo(res.text.已保存())
    await Promise.all([this.getConfigListFromDB(), storeRegistry.macroStore.refreshMacroList()])
  }

  /** Takes what the user keeps on the account server. */
  downloadConfigs = async (): Promise<void> => {
    const result = await this.#transfer(restore)
    if (result?.errCode !== 0) return
    const { deviceStore, macroStore, toastStore } = storeRegistry
    if (macroStore.currentSelectMacro) macroStore.clearEditor()
    await macroStore.refreshMacroList()
    // The profile in use may have been replaced: what the device holds must not be saved over it with the next change.
    await deviceStore.loadCurrentConfig()
    await this.getConfigListFromDB()
    if (result.data.leftOut > 0) toastStore.setErr(res.text.部分云端配置或宏已损坏未下载())
    else toastStore.setInfo(res.text.已保存())
  }
}
