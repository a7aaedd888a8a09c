import { compareStructural } from 'mobx'
import type { ConfigMacro, MacroEvent } from '../../../../contract/profile.ts'
import { USBDevice } from '../usb/USBDevice.ts'
import { decodeMacro, encodeMacro, isMacroFull } from './codec/macroBuffer.ts'
import type { SlotMacro } from './DeviceInterface.ts'

const bufferOf = ({ macro, repeatCount }: ConfigMacro) => encodeMacro({ macroEvents: macro, repeatCount })

export const fitsSlot = (macro: ConfigMacro): boolean => bufferOf(macro) !== undefined

/** The macros of a device, in numbered slots that all its layers share. A subclass says how a slot travels. */
export abstract class MacroSlots extends USBDevice {
  MACROMAX = 20
  /** The content of the slots, as last read or written. */
  protected readonly macroSlots = new Map<number, Uint8Array>()

  abstract _setMacro(buffer: Uint8Array, slot: number): Promise<boolean>
  protected abstract readMacroSlot(slot: number): Promise<Uint8Array | undefined>

  setMacro = async (macro: ConfigMacro, slot: number): Promise<boolean> => {
    const buffer = bufferOf(macro)
    this.macroSlots.delete(slot)
    const written = buffer !== undefined && (await this._setMacro(buffer, slot))
    if (written) this.macroSlots.set(slot, buffer)
    return written
  }

  async getMacro(slot: number): Promise<SlotMacro | undefined> {
    const buffer = this.macroSlots.get(slot) ?? (await this.readMacroSlot(slot))
    if (buffer) this.macroSlots.set(slot, buffer)
    return buffer && decodeMacro(buffer)
  }

  /** Whether the slot is known to hold this macro, as it is or in the form that it was read in. */
  protected async holds(slot: number | undefined, macro: ConfigMacro): Promise<boolean> {
    if (slot === undefined) return false
    if (!this.macroSlots.has(slot)) await this.getMacro(slot)
    const [held, wanted] = [this.macroSlots.get(slot), bufferOf(macro)]
    return Boolean(held && wanted && compareStructural(decodeMacro(held), decodeMacro(wanted)))
  }

  checkMacroLengthIsFull = (events: MacroEvent[]): boolean => isMacroFull(events)
}
