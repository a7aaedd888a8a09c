import { BOARDS } from '../../../../../catalogue/boards/boards.ts'
import { CheckSumType } from '../../../../../contract/driver.ts'
import type { LightTable } from '../codec/lightCodec.ts'
import type { WriteTraits } from '../inputDevice.ts'
import { quorMarlLights } from '../lights/quor.ts'
import type { Transfers } from '../pagedKeyboard.ts'
import { QuorCommon } from './QuorCommon.ts'

const { BIT7, BIT8 } = CheckSumType
const LITTLECMDDELAY = 20

/** The Quor line's firmware for compact keyboards: it needs its time after every transfer. */
export class QUOR_MARL extends QuorCommon {
  override defaultMatrix: readonly number[] = BOARDS.quormarl.matrix
  override COMMONCOLOR: readonly number[] = [0xff0000, 0x00ff00, 0x0000ff, 0xff5000, 0xff00ff, 0xffff00, 0xffffff]
  protected override lights: LightTable = quorMarlLights

  protected override lightTraits(): WriteTraits {
    return { check: BIT8, delay: this.BIGCMDDELAY, pause: this.BIGCMDDELAY }
  }

  protected override transfers(): Transfers {
    const pause = this.BIGCMDDELAY
    return {
      matrix: { checkByte: true, pause: 1000 },
      macro: { check: BIT7, pause },
      picture: { check: BIT7, delay: LITTLECMDDELAY, pause },
    }
  }

  override _setMacro = (buffer: Uint8Array, slot: number): Promise<boolean> => this.writeMacroPages(buffer, slot)
}
