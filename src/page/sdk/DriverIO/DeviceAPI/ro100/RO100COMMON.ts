import { BOARDS } from '../../../../../catalogue/boards/boards.ts'
import type { KeyboardDevice } from '../DeviceInterface.ts'
import { ro100Lights } from '../lights/ro100.ts'
import { QV200Common } from '../qv200/QV200Common.ts'
import { upgradeRO100 } from './upgradeRO100.ts'

/** The RO100 line: as QV200, with a boot loader of its own. */
export class RO100COMMON extends QV200Common {
  override defaultMatrix: readonly number[] = BOARDS.ro100.matrix
  protected override lights = ro100Lights

  override upgrade: KeyboardDevice['upgrade'] = (file, progress) => upgradeRO100(this, file, progress)
}

/** A keyboard of the line in its boot loader. */
export class LNHelp extends RO100COMMON {
  override getFirmwareVersion = async () => 0
}
