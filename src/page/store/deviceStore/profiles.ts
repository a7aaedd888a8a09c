import { isIn } from '../../../catalogue/supportDev.ts'
import type { LightSetting } from '../../../contract/profile.ts'
import { res } from '../../res/index.ts'
import { DBService } from '../../sdk/DBService/index.ts'
import { type DeviceProfile, emptyProfile, type Profile } from '../../sdk/DBService/profile.ts'
import type { DeviceObject } from '../../sdk/DriverIO/DeviceAPI/DeviceInterface.ts'
import { sleep } from '../../unitys/timeFunc.ts'
import { storeRegistry } from '../registry.ts'
import { macrosOf } from './keyAssignments.ts'
import { MagneticSwitches } from './magneticSwitches.ts'

const NEW_LIGHT: LightSetting = { type: 'LightAlwaysOn', value: 1, rgb: 0xff456e, dazzle: true }

const answered = (state: DeviceProfile): Partial<DeviceProfile> =>
  Object.fromEntries(Object.entries(state).filter(([, value]) => value !== undefined))

const keysOf = (deviceName?: string) => res.键鼠坐标.get(deviceName).layout

/** Keeps the profile shown in step with the device and with the stored profiles. */
export class Profiles extends MagneticSwitches {
  #load: Promise<void> = Promise.resolve()

  /** Reads the device, and takes the stored profile that it matches or makes one. Loads run one after the other. */
  loadCurrentConfig = (force = false): Promise<void> => {
    const load = () => this.#readDevice(force)
    this.#load = this.#load.then(load, load)
    return this.#load
  }

  getCurrentProfile = async (): Promise<void> => {
    if (this.currentDev?.deviceType.displayName === 'help') return
    const profile = await this.onDevice((device) => device.getCurrentProfile())
    if (profile !== undefined) this.currentProfile = profile
  }

  setCurrentProfile = async (profile: number): Promise<void> => {
    if (!(await this.onDevice((device) => device.setCurrentProfile(profile)))) return
    await this.whileBusy('setCurrentProfile', async () => {
      if (this.platform !== 'win32') await sleep(1000)
      await this.loadCurrentConfig()
    })
  }

  setCurrentFnIndex = (index: number): Promise<void> => {
    this.fnIndex = index
    return this.loadCurrentConfig()
  }

  setIsFnMode = (on: boolean): Promise<void> => {
    this.isFnMode = on
    return this.loadCurrentConfig()
  }

  /** Applies a stored profile to the device, if its keys and macros fit. */
  setCurrentConfig = async (profile: Profile): Promise<void> => {
    const device = this.currentDev
    if (!device) return
    const { toastStore } = storeRegistry
    if (!this.#hasAllKeys(device, profile)) return toastStore.setInfo(res.text.该方案与当前键盘键位不一致请勿设置())
    if (!this.#macrosFit(device, profile)) return toastStore.setErr(res.text.该方案的宏超出键盘最大存储范围无法设置())
    const before = this.currentConfig
    this.currentConfig = { ...profile, ...this.#lightFor(device, profile) }
    if (await this.#writeToDevice()) await this.doAsync(() => DBService.setCurrentConfig(profile))
    else this.currentConfig = before
  }

  /** Makes a profile without assignments, stores it and writes it to the device. */
  creatNewConfigToCurrentAndSave = async (name: string, category: string): Promise<void> => {
    await this.#adoptNew({
      ...emptyProfile(),
      name,
      category,
      reportRate: 500,
      light: NEW_LIGHT,
      logoLight: this.currentDev?.deviceType.logoLayout ? NEW_LIGHT : undefined,
      lightPic: this.currentLightPic,
    })
    await this.#writeToDevice()
  }

  renameCurrentConfig = ({ name }: Pick<Profile, 'name'>): Promise<void> => this.keep({ name })

  /** Reads what is no part of a profile after a load, and lets the lights go on. */
  loadAddAction = (): Promise<void> =>
    this.whileBusy('getKeyboardOption', async () => {
      if (this.currentDev?.type === 'keyboard') return this.getKeyboardOption()
      await this.getMouseParam()
      await this.startLight()
    })

  /** Writes the profile shown; true when the device took it. */
  async #writeToDevice(): Promise<boolean> {
    await this.stopLight()
    const isWritten = await this.onDevice(() => DBService.configToDev(this.currentConfig, this.isFnMode))
    if (isWritten) this.#showLayer()
    await this.startLight()
    return isWritten ?? false
  }

  /** The layer shown has the keys of the profile shown. */
  #showLayer(): void {
    this.updateLayer(this.layerIndex(), { value: this.currentConfig.value })
  }

  async #readDevice(force: boolean): Promise<void> {
    const device = this.currentDev
    if (!device || device.deviceType.displayName === 'help') return
    /** A device that went, or gave way to another, leaves nothing to read. */
    const isSelected = () => this.currentDev === device
    await this.whileBusy('loadCurrentConfig', async () => {
      await this.stopLight()
      await sleep(400)
      if (isSelected()) await this.getCurrentProfile()
      const inUse = await this.doAsync(() => DBService.loadCurrentConfig())
      if (!isSelected()) return
      const { isFnMode: isFn, fnIndex } = this
      const state = await this.talkTo(device, () => DBService.devToConfig({ isFn, fnIndex, force }))
      if (!state || !isSelected()) return
      await this.#adopt(device, state, inUse)
      this.#showLayer()
    })
    if (isSelected()) this.loadAddAction()
  }

  async #adopt(device: DeviceObject, state: DeviceProfile, inUse?: Profile): Promise<void> {
    if (inUse && DBService.checkConfigValueEqual(inUse, state)) {
      this.currentConfig = { ...inUse, ...answered(state) }
      return
    }
    const same = await this.doAsync(() => DBService.findSameConfig(state))
    if (same) {
      this.currentConfig = { ...same, light: state.light ?? same.light }
      return
    }
    const { displayName } = device.deviceType
    await this.#adoptNew({
      ...emptyProfile(),
      ...answered(state),
      name: this.isFnMode ? `${displayName}_Fn` : displayName,
    })
  }

  async #adoptNew(profile: Profile): Promise<void> {
    const stored = await this.doAsync(() => DBService.saveConfig(profile))
    this.currentConfig = stored ?? profile
    if (stored) await this.doAsync(() => DBService.setCurrentConfig(stored))
    await storeRegistry.configStore.getConfigListFormDB()
  }

  #hasAllKeys(device: DeviceObject, profile: Profile): boolean {
    const keys = keysOf(profile.deviceType?.name)
    return keysOf(device.deviceType.name).every((key) =>
      keys.some(({ value, index }) => value === key.value && index === key.index),
    )
  }

  #macrosFit(device: DeviceObject, profile: Profile): boolean {
    const layer = this.isFnMode ? this.fnIndex : this.currentProfile
    const elsewhere = (device.allLayerConfigs ?? []).filter(
      (entry) => entry.isFn !== this.isFnMode || entry.profile !== layer,
    )
    const capacity = isIn('supportQV500Dev', device.deviceType.id) ? 50 : 20
    return elsewhere.length + macrosOf(profile.value).length <= capacity
  }

  /** A profile is shown with its picture where the keyboard can show one; its other effects stay the user's choice. */
  #lightFor(device: DeviceObject, profile: Profile): Partial<Profile> {
    const { light } = this.currentConfig
    if (light?.type !== 'LightUserPicture') {
      const picture = device.deviceType.layout?.light.types.find(({ type }) => type === 'LightUserPicture')
      return picture ? { light: { type: picture.type, value: picture.maxValue ?? 1 } } : {}
    }
    const lightPic = profile.lightPic ?? []
    const dark = keysOf(device.deviceType.name).filter(({ value }) => !lightPic.some(({ hid }) => hid === value))
    return {
      light,
      lightPic: lightPic.length ? [...lightPic, ...dark.map(({ value }) => ({ hid: value, rgb: 0 }))] : undefined,
    }
  }
}
