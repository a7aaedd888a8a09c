import type { ConfigValue } from '../../../contract/profile.ts'
import type { DeviceObject } from '../../sdk/DriverIO/DeviceAPI/DeviceInterface.ts'
import { sleep } from '../../unitys/timeFunc.ts'
import { assign, isDefault } from './keyAssignments.ts'
import { Profiles } from './profiles.ts'

interface Edit {
  device: DeviceObject
  /** The layer's place in `devConfigList`. */
  index: number
  list: ConfigValue[]
}

/** Gives keys of the device another meaning. The device notes in each macro which slot it got, so it gets copies. */
export class KeyEditing extends Profiles {
  /** Writes the whole layer. */
  setKeyConfig = (item: ConfigValue, layer?: number, restartLight = true): Promise<void> =>
    this.#edit(layer, restartLight, async ({ device, index, list }) => {
      const next = assign(list, item).map((entry) => ({ ...entry }))
      const accepted = await this.talkTo(device, () =>
        this.isFnMode ? device.setFnKeyConfig(next, this.fnIndex) : device.setKeyConfig(next, index),
      )
      return accepted ? next : undefined
    })

  /** Writes one key alone, for the devices that can. */
  setKeyConfigSimple = (item: ConfigValue, layer?: number, restartLight = true): Promise<void> =>
    this.#edit(layer, restartLight, async ({ device, index, list }) => {
      const entry = { ...item }
      const accepted = await this.talkTo(device, () =>
        this.isFnMode ? device.setFnKeyConfigSimple(entry, this.fnIndex) : device.setKeyConfigSimple(entry, index),
      )
      return accepted ? assign(list, entry) : undefined
    })

  /**
   * Runs one change of a layer's keys between stopped and restarted lights, and keeps what the device accepted. One that
   * refuses may have taken a part, so its layer is read again.
   */
  async #edit(
    layer: number | undefined,
    restartLight: boolean,
    write: (edit: Edit) => Promise<ConfigValue[] | undefined>,
  ): Promise<void> {
    if (!this.checkDev()) return
    await this.whileBusy('setKeyConfig', async () => {
      if (restartLight) await this.stopLight()
      try {
        // The last load failed.
        if (this.currentConfig.localId === undefined) await this.loadCurrentConfig(true)
        const device = this.currentDev
        const index = this.layerIndex(layer)
        const list = this.devConfigList[index]?.value
        if (!device || !list || (device.type === 'mouse' && this.isFnMode)) return
        const held = (await write({ device, index, list })) ?? (await this.#readLayer(device, index))
        if (!held) return
        const value = held.filter((entry) => !isDefault(entry))
        this.updateLayer(index, { value })
        if (index === this.layerIndex()) await this.keep({ value })
      } finally {
        if (restartLight) {
          await sleep(100)
          await this.startLight()
        }
      }
    })
  }

  #readLayer(device: DeviceObject, index: number): Promise<ConfigValue[] | undefined> {
    return this.talkTo(device, () =>
      this.isFnMode ? device.getFnKeyConfig(this.fnIndex, true) : device.getKeyConfig(index, true),
    )
  }
}
