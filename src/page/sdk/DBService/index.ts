import { configToDev } from './configToDev.ts'
import {
  deviceListChangeSubject,
  getControllerVersions,
  getCurrentCompanyDevList,
  getDeviceInstanceArr,
} from './deviceRegistry.ts'
import { devToConfig } from './devToConfig.ts'
import { deleteMacros, getMacros, macrosToFolder, saveMacro, saveMacros } from './macros.ts'
import {
  changeConfig,
  deleteConfig,
  findSameConfig,
  getConfigs,
  getConfigsOfLayer,
  isUsedElsewhere,
  loadCurrentConfig,
  replaceByCopy,
  saveConfig,
  setCurrentConfig,
} from './profiles.ts'
import { checkConfigValueEqual } from './sameConfig.ts'

/** The device objects of the connected devices, and the local profiles and macros. */
export const DBService = {
  getDeviceInstanceArr,
  getControllerVersions,
  getCurrentCompanyDevList,
  deviceListChangeSubject,
  getConfigs,
  getConfigsOfLayer,
  saveConfig,
  changeConfig,
  deleteConfig,
  loadCurrentConfig,
  setCurrentConfig,
  isUsedElsewhere,
  replaceByCopy,
  findSameConfig,
  checkConfigValueEqual,
  devToConfig,
  configToDev,
  getMacros,
  macrosToFolder,
  saveMacro,
  saveMacros,
  deleteMacros,
}
