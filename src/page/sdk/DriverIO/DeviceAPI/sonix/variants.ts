import { CheckSumType } from '../../../../../contract/driver.ts'
import { isMac } from '../../../../desktop.ts'
import type { WriteTraits } from '../inputDevice.ts'
import { Marl } from './Marl.ts'

const { BIT7, BIT8 } = CheckSumType

/** With the lighting firmware O, which is slow to reset. */
export class MarlO extends Marl {
  override DAZZLE = 6
  protected override resetPause = 4000
}

/** With the lighting firmware P, which guards its lights as the Quor line does. */
export class MarlP extends Marl {
  override DAZZLE = 6
  override COMMONCOLOR = [0xff0000, 0x00ff00, 0x0000ff, 0xff5000, 0xff00ff, 0xffff00, 0xffffff]
  protected override lightCheck = BIT7

  protected override lightTraits(): WriteTraits {
    const pause = isMac() ? 800 : 100
    return { check: BIT8, delay: pause, pause }
  }
}
