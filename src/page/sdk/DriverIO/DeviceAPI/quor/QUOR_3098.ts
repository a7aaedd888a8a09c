import { BOARDS } from '../../../../../catalogue/boards/boards.ts'
import type { WriteTraits } from '../inputDevice.ts'
import { quor3098Lights } from '../lights/quor.ts'
import { QUOR_MARL } from './QUOR_MARL.ts'

/** More effects, on colour codes and a speed scale of its own. */
export class QUOR_3098 extends QUOR_MARL {
  override defaultMatrix: readonly number[] = BOARDS.quor3098.matrix
  override DAZZLE = 7
  override NORMAL = 8
  override MAXSPEED = 4
  override COMMONCOLOR: readonly number[] = [0xff0000, 0x00ff00, 0x0000ff, 0xff5500, 0x7700ff, 0xffff00, 0xffffff]
  protected override lights = quor3098Lights

  protected override lightTraits(): WriteTraits {
    return { ...super.lightTraits(), delay: 500 }
  }
}
