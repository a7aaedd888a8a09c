import type { ConfigRecord } from '../../contract/profile.ts'
import { desktop } from '../desktop.ts'
import { res } from '../res/index.ts'
import { DBService } from '../sdk/DBService/index.ts'
import { BaseStore } from './baseStore.ts'
import { storeRegistry } from './registry.ts'
import { showRefusal } from './serviceAnswer.ts'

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
    await this.doAsync(() => DBService.deleteConfig(config))
    await this.getConfigListFromDB()
  }

  saveConfig = async (config: ConfigRecord): Promise<void> => {
    const { deviceStore } = storeRegistry
    await this.doAsync(() => DBService.saveConfig(config))
    if (config.localId === deviceStore.currentConfig.localId && config.name)
      await deviceStore.renameCurrentConfig(config)
    await this.getConfigListFromDB()
  }

  /** Sends what the account server lacks. */
  uploadConfigs = async (): Promise<void> => {
    const result = await this.doAsync(() => desktop().account.uploadConfigs())
    if (result?.errCode !== 0) return
    storeRegistry.toastStore.setInfo(res.text.已保存())
    await this.getConfigListFromDB()
  }

  /** Takes what the user keeps on the account server. */
  downloadConfigs = async (): Promise<void> => {
    const result = await this.doAsync(() => desktop().account.downloadConfigs())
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
