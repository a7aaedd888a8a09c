import type { ConfigValue } from '../../../contract/profile.ts'
import type { DeviceObject } from '../../sdk/DriverIO/DeviceAPI/DeviceInterface.ts'
import { sleep } from '../../unitys/timeFunc.ts'
import { assign, isDefault } from './keyAssignments.ts'
import { Profiles } from './profiles.ts'

/** One key layer of a device, as it stood when the user changed a key there. */
interface Layer {
  device: DeviceObject
  isFn: boolean
  /** The profile, or the number of the Fn layer. */
  number: number
  /** Its place in `devConfigList`. */
  index: number
}

/** Answers the layer's assignments once the device took them. */
type Write = (layer: Layer, list: ConfigValue[]) => Promise<ConfigValue[] | false | undefined>

const readLayer = ({ device, isFn, number }: Layer): Promise<ConfigValue[] | undefined> =>
  isFn ? device.getFnKeyConfig(number, true) : device.getKeyConfig(number, true)

/** Gives keys of the device another meaning. The device notes in each macro which slot it got, so it gets copies. */
export class KeyEditing extends Profiles {
  /** Writes the whole layer. */
  setKeyConfig = (item: ConfigValue, layer?: number, restartLight = true): Promise<void> =>
    this.#edit(layer, restartLight, async ({ device, isFn, number }, list) => {
      const next = assign(list, item).map((entry) => ({ ...entry }))
      const accepted = await (isFn ? device.setFnKeyConfig(next, number) : device.setKeyConfig(next, number))
      return accepted && next
    })

  /** Writes one key alone, for the devices that can. */
  setKeyConfigSimple = (item: ConfigValue, layer?: number, restartLight = true): Promise<void> =>
    this.#edit(layer, restartLight, async ({ device, isFn, number }, list) => {
      const entry = { ...item }
      const accepted = await (isFn
        ? device.setFnKeyConfigSimple(entry, number)
        : device.setKeyConfigSimple(entry, number))
      return accepted && assign(list, entry)
    })

  async #edit(profile = this.currentProfile, restartLight: boolean, write: Write): Promise<void> {
    const device = this.checkDev() ? this.currentDev : undefined
    const isFn = this.isFnMode
    if (!device || (device.type === 'mouse' && isFn)) return
    const layer = { device, isFn, number: isFn ? this.fnIndex : profile, index: this.layerIndex(profile) }
    const change = () => this.#change(layer, write)
    await this.whileBusy('setKeyConfig', () => this.inTurn(restartLight ? () => this.#betweenStreams(change) : change))
  }

  /** Keeps what the device accepted. One that refuses may have taken a part, so its layer is read again. */
  async #change(layer: Layer, write: Write): Promise<void> {
    const { device, index } = layer
    // The last load failed.
    if (this.currentConfig.localId === undefined) await this.readDevice(true)
    const list = this.devConfigList[index]?.value
    if (!list) return
    const accepted = await this.talkTo(device, () => write(layer, list))
    const held = accepted || (await this.talkTo(device, () => readLayer(layer)))
    if (!held) return
    const value = held.filter((entry) => !isDefault(entry))
    this.updateLayer(index, { value })
    if (index === this.layerIndex()) await this.keep({ value })
  }

  async #betweenStreams(work: () => Promise<void>): Promise<void> {
    await this.stopLight()
    try {
      await work()
    } finally {
      await sleep(100)
      await this.startLight()
    }
  }
}
