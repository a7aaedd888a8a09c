import { isIn } from '../../../catalogue/supportDev.ts'
import type { DeviceTypeRecord } from '../../../contract/device.ts'
import type { LightSetting } from '../../../contract/profile.ts'
import { res } from '../../res/index.ts'
import { DBService } from '../../sdk/DBService/index.ts'
import { type DeviceProfile, emptyProfile, type Profile } from '../../sdk/DBService/profile.ts'
import { keyAddresses, positionOf } from '../../sdk/DriverIO/DeviceAPI/codec/keyMatrix.ts'
import type { DeviceObject } from '../../sdk/DriverIO/DeviceAPI/DeviceInterface.ts'
import { sleep } from '../../unitys/timeFunc.ts'
import { storeRegistry } from '../registry.ts'
import { macrosOf } from './keyAssignments.ts'
import { MagneticSwitches } from './magneticSwitches.ts'

const NEW_LIGHT: LightSetting = { type: 'LightAlwaysOn', value: 1, rgb: 0xff456e, dazzle: true }

const answered = (state: DeviceProfile): Partial<DeviceProfile> =>
  Object.fromEntries(Object.entries(state).filter(([, value]) => value !== undefined))

const keysOf = (deviceName?: string) => res.键鼠坐标.get(deviceName).layout

/** Whether a profile was made for a model that has all keys of this device. */
export function hasAllKeys({ name }: DeviceTypeRecord, profile: Profile): boolean {
  const keys = keysOf(profile.deviceType?.name)
  return keysOf(name).every((key) => keys.some(({ value, index }) => value === key.value && index === key.index))
}

/** A new profile for the device, with what it can take of another model's. */
function copyFor({ defaultMatrix }: DeviceObject, profile: Profile): Profile {
  const keys = keyAddresses(defaultMatrix)
  const { localId, serverId, ...copy } = profile
  return {
    ...copy,
    isShared: false,
    value: profile.value.filter((item) => positionOf(keys, item) !== undefined),
    lightPic: profile.lightPic?.filter(({ hid, index }) => positionOf(keys, { original: hid, index }) !== undefined),
  }
}

/** Keeps the profile shown in step with the device and with the stored profiles. */
export class Profiles extends MagneticSwitches {
  #turn: Promise<void> = Promise.resolve()

  /** Reads the device, and takes the stored profile that it matches or makes one. */
  loadCurrentConfig = (force = false): Promise<void> => this.inTurn(() => this.readDevice(force))

  /**
   * Loads and writes of key layers run one after the other, as the device itself may ask for a load at any time. What was
   * meant for a device that gave way to another meanwhile is left out.
   */
  protected inTurn(work: () => Promise<void>): Promise<void> {
    const device = this.currentDev
    const turn = async () => {
      if (this.currentDev === device) await work()
    }
    this.#turn = this.#turn.then(turn, turn)
    return this.#turn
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

  /** Applies a stored profile to the device, if its keys and macros fit. One of another model is copied for this one. */
  setCurrentConfig = async (profile: Profile): Promise<void> => {
    const device = this.currentDev
    if (!device) return
    const { toastStore } = storeRegistry
    if (!hasAllKeys(device.deviceType, profile))
      return toastStore.setInfo(res.text.该方案与当前键盘键位不一致请勿设置())
    if (!this.#macrosFit(device, profile)) return toastStore.setErr(res.text.该方案的宏超出键盘最大存储范围无法设置())
    const own = profile.deviceType?.name === device.deviceType.name ? profile : copyFor(device, profile)
    await this.inTurn(() => this.#apply(device, { ...own, ...this.#lightFor(device, own) }))
  }

  /** Makes a profile without assignments, writes it to the device and stores it. */
  creatNewConfigToCurrentAndSave = async (name: string, category: string): Promise<void> => {
    const device = this.currentDev
    if (!device) return
    const { deviceType } = device
    const logoLight = deviceType.logoLayout ? NEW_LIGHT : undefined
    const fresh = { ...emptyProfile(), deviceType, name, category, reportRate: 500, light: NEW_LIGHT, logoLight }
    await this.inTurn(() => this.#apply(device, fresh))
  }

  renameCurrentConfig = ({ name }: Pick<Profile, 'name'>): Promise<void> => this.keep({ name })

  /** Reads what is no part of a profile after a load, and lets the lights go on. */
  loadAddAction = (): Promise<void> =>
    this.whileBusy('getKeyboardOption', async () => {
      if (this.currentDev?.type === 'keyboard') return this.getKeyboardOption()
      await this.getMouseParam()
      await this.startLight()
    })

  /** Writes a profile and keeps it as the one in use. A device that refuses may have taken a part: it is read again. */
  async #apply(device: DeviceObject, profile: Profile): Promise<void> {
    const before = this.currentConfig
    // What the profile leaves open stays as it is on the device.
    const { dpi = before.dpi, lightPic = before.lightPic } = profile
    this.currentConfig = { ...profile, dpi, lightPic }
    await this.stopLight()
    if (await this.talkTo(device, () => DBService.configToDev(this.currentConfig, this.isFnMode))) {
      this.#showLayer()
      await this.#keepInUse({ ...this.currentConfig, deviceType: device.deviceType })
      await this.startLight()
    } else if (this.currentDev === device) {
      this.currentConfig = before
      await this.readDevice(true)
    }
  }

  /** The layer shown has the keys of the profile shown. */
  #showLayer(): void {
    this.updateLayer(this.layerIndex(), { value: this.currentConfig.value })
  }

  protected async readDevice(force: boolean): Promise<void> {
    const device = this.currentDev
    if (!device || device.deviceType.displayName === 'help') return
    /** A device that went, or gave way to another, leaves nothing to read. */
    const isSelected = () => this.currentDev === device
    await this.whileBusy('loadCurrentConfig', async () => {
      await this.stopLight()
      await sleep(400)
      if (isSelected()) await this.getCurrentProfile()
      if (!isSelected()) return
      const { isFnMode: isFn, fnIndex } = this
      const state = await this.talkTo(device, () => DBService.devToConfig({ isFn, fnIndex, force }))
      if (!state) {
        // The profile shown is of a layer that may be in use no more: nothing must be saved into it.
        if (isSelected()) this.currentConfig = emptyProfile()
        return
      }
      if (this.devConfigList.length === 0) await this.readLayers(device)
      if (!isSelected()) return
      await this.#adopt(device, state)
      this.#showLayer()
    })
    if (isSelected()) this.loadAddAction()
  }

  /** Shows the stored profile that the layer holds, or makes one of it. */
  async #adopt({ deviceType }: DeviceObject, state: DeviceProfile): Promise<void> {
    const name = this.isFnMode ? `${deviceType.displayName}_Fn` : deviceType.displayName
    const inUse = await this.doAsync(() => DBService.loadCurrentConfig(this.isFnMode))
    const isUnchanged = inUse && DBService.checkConfigValueEqual(inUse, state)
    const known = isUnchanged ? inUse : await this.doAsync(() => DBService.findSameConfig(state, name))
    if (!known) return this.#keepInUse({ ...emptyProfile(), deviceType, ...answered(state), name })
    // The stored assignments do the same, under the names that the user chose them by.
    this.currentConfig = { ...known, ...answered(state), value: known.value }
    if (!isUnchanged) await this.doAsync(() => DBService.setCurrentConfig(known, this.isFnMode))
  }

  /** Stores a profile that the device holds, and remembers that it does. */
  async #keepInUse(profile: Profile): Promise<void> {
    this.currentConfig = profile
    const stored = await this.doAsync(() => DBService.saveConfig(profile))
    if (stored) {
      this.updateConfig({ localId: stored.localId })
      await this.doAsync(() => DBService.setCurrentConfig(stored, this.isFnMode))
    }
    await storeRegistry.configStore.getConfigListFormDB()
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
