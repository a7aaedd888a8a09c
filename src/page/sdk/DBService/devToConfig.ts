import type { LightSetting } from '../../../contract/profile.ts'
import { storeRegistry } from '../../store/registry.ts'
import type { KeyboardDevice } from '../DriverIO/DeviceAPI/DeviceInterface.ts'
import { getCurrentDev } from './deviceRegistry.ts'
import type { DeviceProfile } from './profile.ts'

/** Which keys of the selected device a profile is read from. */
export interface LayerChoice {
  isFn?: boolean
  fnIndex?: number
  /** Ask the device, even where its keys are known. */
  force?: boolean
}

const isStreamed = (light: LightSetting | undefined, effects: string[]): boolean =>
  !light || effects.some((effect) => light.type.includes(effect))

/** Reads the selected device's state, and its options into the stores. */
export async function devToConfig({ isFn, fnIndex = 0, force }: LayerChoice): Promise<DeviceProfile | undefined> {
  const device = getCurrentDev()
  if (!device) return undefined
  const rate = await device.getReportRate()
  const config: DeviceProfile = {
    reportRate: typeof rate === 'number' ? rate : 125,
    value: isFn ? await device.getFnKeyConfig(fnIndex, force) : await device.getKeyConfig(undefined, force),
    light: await device.getLightSetting(),
  }
  if (device.type === 'mouse') {
    config.dpi = await device.getDpi()
  } else {
    if (device.deviceType.logoLayout) config.logoLight = await readSideLight(device, config.light)
    await readOptions(device, config.light)
    config.lightPic = await device.getLightPic()
  }
  return config
}

/** The side light follows the main light in the effects that are streamed to the device. */
async function readSideLight(device: KeyboardDevice, light?: LightSetting): Promise<LightSetting | undefined> {
  const own = await device.getSLEDParam()
  return isStreamed(light, ['LightMusicFollow2', 'LightMusicFollow3', 'LightScreenColor']) ? light : own
}

async function readOptions(device: KeyboardDevice, light?: LightSetting): Promise<void> {
  const { deviceStore, otherStore } = storeRegistry
  const options = device.deviceType.otherSetting ?? {}
  if (options.deBounce) otherStore.setCurrentOtherKey(await device.getDeBounce(), 'deBounce')
  if (options.sleep_24 || options.sleep_bt) otherStore.setCurrentOtherKey(await device.getSleepKeyTime(), 'sleep')
  if (options.auto) deviceStore.isAuto = (await device.getAutoOsen()) ?? deviceStore.isAuto
  if (options.screenLight && options.LED?.isRgb === '24') {
    const effect = await device.getOledEffect()
    const shown = isStreamed(light, ['LightMusicFollow', 'LightScreenColor']) ? light : effect
    otherStore.setCurrentOtherKey(shown, 'screenLight')
  }
  if (options.magnetism) deviceStore.keyMagnetismMode = await device.getKeyMagnetismMode()
}
