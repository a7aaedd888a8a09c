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
  deleteConfig,
  findSameConfig,
  getConfigs,
  loadCurrentConfig,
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
  saveConfig,
  deleteConfig,
  loadCurrentConfig,
  setCurrentConfig,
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
