import { CheckSumType } from '../../../../../contract/driver.ts'
import { secondNumbering } from '../codec/numbering.ts'
import { du108Lights } from '../lights/quor.ts'
import { PagedKeyboard, type Transfers } from '../pagedKeyboard.ts'

const { BIT7 } = CheckSumType

/** The base of the Quor line, and through it of every later one. */
export class DU108 extends PagedKeyboard {
  protected override FEA_CMD = { ...secondNumbering, WINDOWS: 14 }
  override DAZZLE = 6
  override COMMONCOLOR: readonly number[] = [0xff0000, 0x00ff00, 0x0000ff, 0x00ffff, 0xff00ff, 0xffff00]
  protected override lights = du108Lights
  protected readonly pageCheck = BIT7

  protected override lightCheck = BIT7

  protected transfers(): Transfers {
    return { matrix: {}, macro: { check: BIT7 }, picture: { check: BIT7 } }
  }
}
