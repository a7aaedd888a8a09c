import { CheckSumType } from '../../../../contract/driver.ts'
import type { SlotMacro } from './DeviceInterface.ts'
import { commonLights } from './lights/marl.ts'
import { PagedKeyboard, type Transfers } from './pagedKeyboard.ts'

/** The generic keyboard. */
export class Common extends PagedKeyboard {
  protected override lights = commonLights
  protected readonly pageCheck = CheckSumType.NONE

  protected transfers(): Transfers {
    return { matrix: { length: 448 }, macro: {}, picture: { announced: true } }
  }

  /** Asks the device every time. */
  override getMacro(slot: number): Promise<SlotMacro | undefined> {
    this.macroSlots.delete(slot)
    return super.getMacro(slot)
  }
}
