import type { KeyMatrixEntry } from '../../../../catalogue/keyValue.ts'
import type { ConfigMacro, ConfigValue, KeyAddress, MacroEvent } from '../../../../contract/profile.ts'
import { findId } from '../../../res/findId.ts'
import { res } from '../../../res/index.ts'
import { MagnetismLocalService } from '../../../store/magnetismLocalService.ts'
import { storeRegistry } from '../../../store/registry.ts'
import { getDevFnLayer, getDevLayer } from '../../../unitys/getDevLayer.ts'
import { sleep } from '../../../unitys/timeFunc.ts'
import type { LayerProfile } from '../../DBService/profile.ts'
import { USBDevice } from '../usb/USBDevice.ts'
import { decodeEntry, encodeEntry, type KeyAction } from './codec/keyEntry.ts'
import { applyChanges, entryAt, type KeyMatrix, keyAddresses, positionOf } from './codec/keyMatrix.ts'
import { isOn, isSameMacro, type Layer, planMacros } from './codec/macroBook.ts'
import { decodeMacro, encodeMacro, isMacroFull, MACRO_LENGTH } from './codec/macroBuffer.ts'
import type { LayerMacroEntry, SlotMacro } from './DeviceInterface.ts'

/** The first byte of a matrix entry that runs a macro. */
const MACRO_KIND = 9

/**
 * The key assignments of a device: per layer the differences from its default matrix, and macros in slots that all
 * layers share. A subclass says how a matrix and a slot travel.
 */
export abstract class KeyLayers extends USBDevice {
  abstract defaultMatrix: readonly number[]
  /** Macro slots over all layers. */
  MACROMAX = 20
  currentProfile: number | undefined
  fnIndex = 0
  allLayerConfigs: LayerMacroEntry[] | undefined

  /** The matrix of the profile in use, as last read or written. */
  protected cache: { profile: number; matrix: KeyMatrix } | undefined
  /** The content of macro slots, as last read or written. */
  protected readonly macroSlots = new Map<number, Uint8Array>()
  private keysOf: { matrix: KeyMatrix; keys: KeyAddress[] } | undefined

  /** The profile that a request names: the one in use while none is given. */
  protected layerOf(layer?: number): number {
    return layer ?? this.currentProfile ?? 0
  }

  /** The profile that a whole-matrix write goes to. */
  protected writtenLayer(layer?: number): number {
    return this.layerOf(layer)
  }

  abstract _setKeyConfig(matrix: Uint8Array, layer: number): Promise<boolean>
  abstract _setFnKeyConfig(matrix: Uint8Array, fnLayer: number): Promise<boolean>
  abstract _setMacro(buffer: Uint8Array, slot: number): Promise<boolean>
  protected abstract _getKeyMatrix(layer: number): Promise<Uint8Array | undefined>
  protected abstract _getFnKeyMatrix(fnLayer: number): Promise<Uint8Array | undefined>
  protected abstract readMacroSlot(slot: number): Promise<Uint8Array | undefined>

  /** How an assignment stands in a matrix. */
  protected encodeEntry(item: KeyAction): KeyMatrixEntry {
    return encodeEntry(item)
  }

  protected decodeEntry(entry: KeyMatrixEntry): KeyAction | undefined {
    return decodeEntry(entry)
  }

  /** The name of every key position. */
  get keys(): readonly KeyAddress[] {
    if (this.keysOf?.matrix !== this.defaultMatrix)
      this.keysOf = { matrix: this.defaultMatrix, keys: keyAddresses(this.defaultMatrix) }
    return this.keysOf.keys
  }

  setKeyConfig = async (list: ConfigValue[], layer?: number): Promise<boolean | undefined> => {
    const profile = this.writtenLayer(layer)
    const matrix = await this.configsToMatrix(list, { isFn: false, profile })
    if (!matrix) return undefined
    if (this.cache?.profile === profile) this.cache = undefined
    const written = await this._setKeyConfig(matrix, profile)
    if (written && profile === this.layerOf()) this.cache = { profile, matrix }
    return written
  }

  setFnKeyConfig = async (list: ConfigValue[], fnLayer: number): Promise<boolean | undefined> => {
    this.fnIndex = fnLayer
    const matrix = await this.configsToMatrix(list, { isFn: true, profile: fnLayer })
    return matrix && this._setFnKeyConfig(matrix, fnLayer)
  }

  /**
   * Writes one key and leaves the others as they are. `send` puts its command in front of the report: layer, position
   * and entry.
   */
  protected async setKey(
    item: ConfigValue,
    layer: Layer,
    send: (report: number[]) => Promise<boolean>,
  ): Promise<boolean> {
    const position = positionOf(this.keys, item)
    if (position === undefined) return false
    const outdated = (entry: LayerMacroEntry) => isOn(layer, entry) && positionOf(this.keys, entry.macro) === position
    if (!(await this.placeMacros(isMacro(item) ? [item] : [], layer, outdated))) return false
    const entry = this.encodeEntry(item)
    const cached = !layer.isFn && this.cache?.profile === layer.profile ? this.cache.matrix : undefined
    if (cached) this.cache = undefined
    const written = await send([layer.profile, position, 0, 0, 0, 0, 0, ...entry])
    if (written && cached) {
      const matrix = Uint8Array.from(cached)
      matrix.set(entry, 4 * position)
      this.cache = { profile: layer.profile, matrix }
    }
    return written
  }

  getKeyConfig = async (layer?: number, force = false): Promise<ConfigValue[] | undefined> => {
    if (force) this.macroSlots.clear()
    const profile = this.layerOf(layer)
    const known = !force && this.currentProfile !== undefined && this.cache?.profile === profile
    const matrix = known ? this.cache?.matrix : await this._getKeyMatrix(profile)
    if (!matrix) return undefined
    if (profile === this.layerOf()) this.cache = { profile, matrix }
    return this.matrixToConfigValues(matrix)
  }

  getFnKeyConfig = (fnLayer: number, force = false): Promise<ConfigValue[] | undefined> => {
    if (force) this.macroSlots.clear()
    this.fnIndex = fnLayer
    return this.readFnLayer(fnLayer)
  }

  private async readFnLayer(fnLayer: number): Promise<ConfigValue[] | undefined> {
    const matrix = await this._getFnKeyMatrix(fnLayer)
    return matrix && this.matrixToConfigValues(matrix.subarray(0, this.defaultMatrix.length))
  }

  /** Reads every layer of the device, for the macros on it and for the store's profile of each layer. */
  getAllLayerMacros = async (): Promise<LayerMacroEntry[]> => {
    const { deviceType } = this
    const { deviceStore } = storeRegistry
    const layers: (Layer & LayerProfile)[] = []
    let everyLayer = true
    let complete = true
    const take = async (layer: Layer, read: () => Promise<ConfigValue[] | undefined>, more: Partial<LayerProfile>) => {
      const value = (await read()) ?? (await read())
      if (value) layers.push({ ...layer, deviceType, value, ...more })
      else everyLayer = false
      if (!value?.every(isReadable)) complete = false
      if (deviceType.is24 || deviceType.isblue) await sleep(5)
    }

    for (let profile = 0; profile < (getDevLayer(deviceType.id) || 1); profile++) {
      const magnetismModes = MagnetismLocalService.getMagnetismsModes(findId(deviceType), profile)
      await take({ isFn: false, profile }, () => this.getKeyConfig(profile), { magnetismModes })
    }
    for (let profile = 0; profile < getDevFnLayer(deviceType.id); profile++)
      await take({ isFn: true, profile }, () => this.readFnLayer(profile), {})
    // The store knows a layer by its place, and only those of the selected device.
    if (deviceStore.currentDev?.deviceType === deviceType)
      deviceStore.setDevConfigList(everyLayer ? layers.map(({ isFn, profile, ...config }) => config) : [])

    const entries = layers.flatMap(({ isFn, profile, value }) =>
      value.filter(isMacro).map((macro) => ({ isFn, profile, macro: { ...macro } })),
    )
    this.allLayerConfigs = complete ? entries : undefined
    return entries
  }

  /** The matrix of a layer, its macros written before it. Nothing when they are refused; the user was told. */
  configsToMatrix = async (list: ConfigValue[], layer: Layer): Promise<Uint8Array | undefined> => {
    const macros = list.filter(isMacro)
    const outdated = (entry: LayerMacroEntry) =>
      isOn(layer, entry) && !macros.some((macro) => isSameMacro(macro, entry.macro))
    if (!(await this.placeMacros(macros, layer, outdated))) return undefined
    const changes = list.map((item) => ({ original: item.original, index: item.index, entry: this.encodeEntry(item) }))
    return applyChanges(this.defaultMatrix, this.keys, changes)
  }

  /**
   * Gives each macro its slot (`macroIndex`) and writes the new ones, once the slots of the `outdated` ones are free.
   * False when they are refused; the user was told.
   */
  protected async placeMacros(
    macros: ConfigMacro[],
    layer: Layer,
    outdated: (entry: LayerMacroEntry) => boolean,
  ): Promise<boolean> {
    const entries = this.allLayerConfigs ?? (await this.getAllLayerMacros())
    const kept = entries.filter((entry) => !outdated(entry))
    const plan = planMacros(kept, layer, macros, this.MACROMAX)
    if (!plan) return this.refuse(this.MACROMAX > 20 ? res.text.宏最多写入50条() : res.text.宏最多写入20条())
    // Slots of a layer that could not be read only look free.
    if (plan.fresh.length && !this.allLayerConfigs) return this.refuse(res.text.读取设备错误())
    for (const { macro, slot } of plan.fresh) {
      // Whatever comes of the writing, the slot has lost what it held. The others stay taken until the layer is written.
      this.allLayerConfigs = this.allLayerConfigs?.filter((entry) => entry.macro.macroIndex !== slot)
      if (!(await this.setMacro(macro, slot))) throw new Error('写入宏失败')
    }
    if (this.allLayerConfigs) this.allLayerConfigs = plan.entries
    for (const [i, macro] of macros.entries()) macro.macroIndex = plan.slots[i]
    return true
  }

  private refuse(message: string): false {
    storeRegistry.toastStore.setErr(message)
    return false
  }

  matrixToConfigValues = async (matrix: KeyMatrix): Promise<ConfigValue[]> => {
    const list: ConfigValue[] = []
    if (matrix.length !== this.defaultMatrix.length) return list
    for (const [position, key] of this.keys.entries()) {
      const entry = entryAt(matrix, position)
      if (entry.every((byte, i) => byte === this.defaultMatrix[4 * position + i])) continue
      const action = this.decodeEntry(entry)
      if (action?.type === 'ConfigMacro') {
        const macro = (await this.getMacro(entry[2])) ?? (await this.getMacro(entry[2]))
        // An unread macro stays what it is when the layer is written back.
        if (macro) list.push({ ...key, ...action, macro: macro.macroEvents, repeatCount: macro.repeatCount })
        else list.push({ ...key, type: 'ConfigUnknown', value: [...entry] })
      } else if (action) list.push({ ...key, ...action })
    }
    return list
  }

  setMacro = async ({ macro, repeatCount }: ConfigMacro, slot: number): Promise<boolean> => {
    const buffer = encodeMacro({ macroEvents: macro, repeatCount })
    this.macroSlots.delete(slot)
    const written = buffer !== undefined && (await this._setMacro(buffer, slot))
    if (written) this.macroSlots.set(slot, buffer)
    return written
  }

  getMacro = async (slot: number): Promise<SlotMacro | undefined> => {
    const buffer = this.macroSlots.get(slot) ?? (await this.readMacroSlot(slot))
    if (!buffer || buffer.length < MACRO_LENGTH) return undefined
    this.macroSlots.set(slot, buffer)
    return decodeMacro(buffer)
  }

  checkMacroLenthIsFull = (events: MacroEvent[]): boolean => isMacroFull(events)

  /** After a reset the device holds its default matrices and no macros: nothing has to be read again. */
  setReDataReSet = (): void => {
    this.currentProfile = 0
    this.cache = { profile: 0, matrix: this.defaultMatrix }
    this.macroSlots.clear()
    this.allLayerConfigs = []
  }
}

const isMacro = (item: ConfigValue): item is ConfigMacro => item.type === 'ConfigMacro'

const isReadable = (item: ConfigValue): boolean => item.type !== 'ConfigUnknown' || item.value[0] !== MACRO_KIND
