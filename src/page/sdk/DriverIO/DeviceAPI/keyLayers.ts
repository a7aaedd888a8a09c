import type { KeyMatrixEntry } from '../../../../catalogue/keyValue.ts'
import type { ConfigMacro, ConfigValue, KeyAddress } from '../../../../contract/profile.ts'
import { res } from '../../../res/index.ts'
import { getDevFnLayer, getDevLayer } from '../../../utils/getDevLayer.ts'
import { sleep } from '../../../utils/timeFunc.ts'
import { behindHeader } from '../usb/report.ts'
import { decodeEntry, encodeEntry, type KeyAction } from './codec/keyEntry.ts'
import { applyChanges, entryAt, type KeyMatrix, keyAddresses, positionOf } from './codec/keyMatrix.ts'
import { freeSlots, slotAt, slotsOf } from './codec/macroBook.ts'
import type { Layer, LayerKeys, LayerMacroEntry, MacroKey } from './DeviceInterface.ts'
import { fitsSlot, MacroSlots } from './macroSlots.ts'
import { DeviceRefusal } from './refusal.ts'

/** How assignments reach a layer. */
interface KeyWrite {
  layer: Layer
  /** The matrix that they are put into; nothing for a single key of a layer that is not known. */
  base(): KeyMatrix | undefined
  /** The layers whose slot an unchanged macro moves to, where the same key runs the same macro. */
  shares: Layer[]
  send(matrix: Uint8Array): Promise<boolean>
}

const nameOf = ({ isFn, profile }: Layer): string => `${isFn ? 'Fn layer' : 'profile'} ${profile}`

const isMacro = (item: ConfigValue): item is ConfigMacro => item.type === 'ConfigMacro'

/**
 * The key assignments of a device: per layer the differences from its default matrix. Which macro slots are taken follows
 * from the matrices alone. A subclass says how a matrix travels.
 */
export abstract class KeyLayers extends MacroSlots {
  abstract defaultMatrix: readonly number[]
  currentProfile: number | undefined

  /** What each layer holds, as the device gave it or took it. A layer in doubt is missing. */
  private readonly matrices = new Map<string, KeyMatrix>()
  private keysOf: { matrix: KeyMatrix; keys: KeyAddress[] } | undefined
  /** Whether a whole matrix can be written to a profile that is not in use. */
  protected writesAnyProfile = true

  abstract getCurrentProfile(): Promise<number | undefined>
  abstract _setKeyConfig(matrix: Uint8Array, layer: number): Promise<boolean>
  abstract _setFnKeyConfig(matrix: Uint8Array, fnLayer: number): Promise<boolean>
  protected abstract _getKeyMatrix(layer: number): Promise<Uint8Array | undefined>
  protected abstract _getFnKeyMatrix(fnLayer: number): Promise<Uint8Array | undefined>

  /** How an assignment stands in a matrix. */
  protected encodeEntry(item: KeyAction): KeyMatrixEntry {
    return encodeEntry(item)
  }

  protected decodeEntry(entry: KeyMatrixEntry): KeyAction {
    return decodeEntry(entry)
  }

  /** The name of every key position. */
  get keys(): readonly KeyAddress[] {
    if (this.keysOf?.matrix !== this.defaultMatrix)
      this.keysOf = { matrix: this.defaultMatrix, keys: keyAddresses(this.defaultMatrix) }
    return this.keysOf.keys
  }

  private get layers(): Layer[] {
    const { id } = this.deviceType
    const numbered = (isFn: boolean, length: number) => Array.from({ length }, (_, profile) => ({ isFn, profile }))
    return [...numbered(false, getDevLayer(id) || 1), ...numbered(true, getDevFnLayer(id))]
  }

  get allLayerConfigs(): MacroKey[] | undefined {
    if (!this.layers.every((layer) => this.held(layer))) return undefined
    return this.layers.flatMap((layer) => slotsOf(this.held(layer) ?? []).map((slot) => ({ ...layer, slot })))
  }

  private held(layer: Layer): KeyMatrix | undefined {
    return this.matrices.get(nameOf(layer))
  }

  /** The profile that a request names: the one in use while none is given. */
  protected async layerOf(layer?: number): Promise<number> {
    const profile = layer ?? this.currentProfile ?? (await this.getCurrentProfile())
    if (profile === undefined) throw new Error('The device did not say which profile it uses.')
    return profile
  }

  /** A profile that comes into use is read anew. */
  protected noteProfile(profile: number): void {
    if (profile !== this.currentProfile) this.matrices.delete(nameOf({ isFn: false, profile }))
    this.currentProfile = profile
  }

  setReDataReSet = (): void => {
    this.currentProfile = undefined
    this.forgetKeys()
  }

  forgetKeys = (): void => {
    this.matrices.clear()
    this.macroSlots.clear()
  }

  getKeyConfig = async (layer?: number, force = false): Promise<ConfigValue[]> =>
    this.getLayer({ isFn: false, profile: await this.layerOf(layer) }, force)

  getFnKeyConfig = (fnLayer: number, force = false): Promise<ConfigValue[]> =>
    this.getLayer({ isFn: true, profile: fnLayer }, force)

  readAllLayers = async (): Promise<LayerKeys[]> => {
    const layers: LayerKeys[] = []
    for (const layer of this.layers) {
      layers.push({ ...layer, value: (await this.readLayer(layer)) ?? (await this.readLayer(layer)) })
      if (this.deviceType.is24 || this.deviceType.isblue) await sleep(5)
    }
    return layers
  }

  getAllLayerMacros = async (): Promise<LayerMacroEntry[]> =>
    (await this.readAllLayers()).flatMap(({ value = [], ...layer }) =>
      value.filter(isMacro).map((macro) => ({ ...layer, macro })),
    )

  private async getLayer(layer: Layer, force: boolean): Promise<ConfigValue[]> {
    if (force) {
      this.matrices.delete(nameOf(layer))
      this.macroSlots.clear()
    }
    const list = await this.readLayer(layer)
    if (!list) throw new Error(`The device did not answer for its ${nameOf(layer)}.`)
    return list
  }

  /** Only the profile in use is taken from what is known. */
  private async readLayer(layer: Layer): Promise<ConfigValue[] | undefined> {
    if (layer.isFn || layer.profile !== this.currentProfile) this.matrices.delete(nameOf(layer))
    const matrix = await this.matrixOf(layer)
    return matrix && this.matrixToConfigValues(matrix)
  }

  private async matrixOf(layer: Layer): Promise<KeyMatrix | undefined> {
    if (!this.held(layer)) {
      const { length } = this.defaultMatrix
      const matrix = await (layer.isFn ? this._getFnKeyMatrix(layer.profile) : this._getKeyMatrix(layer.profile))
      if (matrix && matrix.length >= length) this.matrices.set(nameOf(layer), matrix.subarray(0, length))
    }
    return this.held(layer)
  }

  /** Nothing when one of its macros can't be read. */
  private async matrixToConfigValues(matrix: KeyMatrix): Promise<ConfigValue[] | undefined> {
    const list: ConfigValue[] = []
    for (const [position, key] of this.keys.entries()) {
      const entry = entryAt(matrix, position)
      // Erased memory is no assignment either: the end of a layer, or one that was never written.
      const isErased = entry.every((byte) => byte === 0xff)
      if (isErased || entry.every((byte, i) => byte === this.defaultMatrix[4 * position + i])) continue
      const action = this.decodeEntry(entry)
      if (action.type === 'ConfigMacro') {
        const macro = (await this.getMacro(entry[2])) ?? (await this.getMacro(entry[2]))
        if (!macro) return undefined
        list.push({ ...key, ...action, macro: macro.macroEvents, repeatCount: macro.repeatCount })
      } else list.push({ ...key, ...action })
    }
    return list
  }

  setKeyConfig = async (list: ConfigValue[], layer?: number): Promise<boolean> => {
    const profile = await this.layerOf(layer)
    if (!this.writesAnyProfile && profile !== (await this.layerOf())) return false
    return this.setLayer(list, { isFn: false, profile }, (matrix) => this._setKeyConfig(matrix, profile))
  }

  setFnKeyConfig = (list: ConfigValue[], fnLayer: number): Promise<boolean> =>
    this.setLayer(list, { isFn: true, profile: fnLayer }, (matrix) => this._setFnKeyConfig(matrix, fnLayer))

  private setLayer(list: ConfigValue[], layer: Layer, send: KeyWrite['send']): Promise<boolean> {
    return this.setKeys(list, { layer, base: () => this.defaultMatrix, shares: this.layers, send })
  }

  /**
   * Writes one key and leaves the others as they are. `command` is the id of its report, which `send` writes.
   */
  protected async setKey(
    item: ConfigValue,
    layer: Layer,
    command: number,
    send: (report: number[]) => Promise<boolean>,
  ): Promise<boolean> {
    const position = positionOf(this.keys, item)
    if (position === undefined) return false
    return this.setKeys([item], {
      layer,
      base: () => this.held(layer),
      shares: [],
      send: (matrix) => send(behindHeader([command, layer.profile, position], entryAt(matrix, position))),
    })
  }

  /** Gives each macro its slot (`macroIndex`), writes the new ones, and then the keys. */
  private async setKeys(list: ConfigValue[], write: KeyWrite): Promise<boolean> {
    const fresh: ConfigMacro[] = []
    for (const macro of list.filter(isMacro)) {
      const position = positionOf(this.keys, macro)
      if (position === undefined) continue
      const slot = slotAt((await this.matrixOf(write.layer)) ?? [], position)
      if (await this.holds(slot, macro))
        macro.macroIndex = (await this.sharedSlot(macro, position, write.shares)) ?? slot
      else fresh.push(macro)
    }
    if (fresh.length && !(await this.placeMacros(fresh, list, write))) return false
    return this.send(list, write)
  }

  private async sharedSlot(macro: ConfigMacro, position: number, layers: Layer[]): Promise<number | undefined> {
    for (const layer of layers) {
      const slot = slotAt(this.held(layer) ?? [], position)
      if (await this.holds(slot, macro)) return slot
    }
    return undefined
  }

  /** Writes macros into slots that no key runs. Where those don't suffice, the keys give up their old macros first. */
  private async placeMacros(fresh: ConfigMacro[], list: ConfigValue[], write: KeyWrite): Promise<boolean> {
    if (!fresh.every(fitsSlot)) throw new DeviceRefusal(res.text.宏过长与当前设备不适配())
    for (const layer of [...this.layers, write.layer]) {
      // The slots of a layer that could not be read only look free.
      if (!((await this.matrixOf(layer)) ?? (await this.matrixOf(layer)))) return false
    }
    const without = list.map((item) => (fresh.some((macro) => macro === item) ? this.asDefault(item) : item))
    const remaining = this.configsToMatrix(without, write.base())
    const elsewhere = [...this.matrices].flatMap(([name, matrix]) => (name === nameOf(write.layer) ? [] : [matrix]))
    if ([remaining, ...elsewhere].flatMap(slotsOf).length + fresh.length > this.MACROMAX)
      throw new DeviceRefusal(this.MACROMAX > 20 ? res.text.宏最多写入50条() : res.text.宏最多写入20条())

    const free = () => freeSlots([remaining, ...this.matrices.values()], this.MACROMAX)
    if (free().length < fresh.length && !(await this.send(without, write))) return false
    const slots = free()
    for (const macro of fresh) {
      const slot = slots.shift()
      if (slot === undefined || !(await this.setMacro(macro, slot))) throw new Error('写入宏失败')
      macro.macroIndex = slot
    }
    return true
  }

  private asDefault({ original, index }: KeyAddress): ConfigValue {
    const position = positionOf(this.keys, { original, index }) ?? 0
    return { type: 'ConfigUnknown', original, index, value: [...entryAt(this.defaultMatrix, position)] }
  }

  private configsToMatrix(list: ConfigValue[], base: KeyMatrix = this.defaultMatrix): Uint8Array {
    const changes = list
      .filter((item) => item.type !== 'ConfigUnknown' || item.value.length === 4)
      .map((item) => ({ original: item.original, index: item.index, entry: this.encodeEntry(item) }))
    return applyChanges(base, this.keys, changes)
  }

  /** A layer is in doubt from the first report until the device has taken the last. */
  private async send(list: ConfigValue[], write: KeyWrite): Promise<boolean> {
    const base = write.base()
    const matrix = this.configsToMatrix(list, base)
    this.matrices.delete(nameOf(write.layer))
    const written = await write.send(matrix)
    if (written && base) this.matrices.set(nameOf(write.layer), matrix)
    return written
  }
}
