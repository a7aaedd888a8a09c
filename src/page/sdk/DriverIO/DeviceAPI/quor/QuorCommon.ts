import { CheckSumType } from '../../../../../contract/driver.ts'
import { isMac } from '../../../../desktop.ts'
import { musicReport, musicWindow } from '../codec/musicReport.ts'
import { withCheckByte } from '../codec/pagedReports.ts'
import type { KeyboardDevice } from '../DeviceInterface.ts'
import type { Transfers } from '../pagedKeyboard.ts'
import { upgradeThroughBootLoader } from '../upgrade/throughBootLoader.ts'
import { DU108 } from './DU108.ts'

const { BIT7 } = CheckSumType

/** The generic keyboard of the Quor line. */
export class QuorCommon extends DU108 {
  override BIGCMDDELAY = isMac() ? 1000 : 100
  protected override settingCheck: CheckSumType = BIT7
  protected override profilePause = 0

  protected override transfers(): Transfers {
    return { ...super.transfers(), matrix: { checkByte: true, pause: this.BIGCMDDELAY } }
  }

  override setScreen = (colours: ArrayLike<number>): Promise<boolean> =>
    this.set(withCheckByte([this.FEA_CMD.WINDOWS, ...Array.from(colours)]))

  override setMusicFollow: KeyboardDevice['setMusicFollow'] = (levels, start) =>
    this.set(withCheckByte(musicReport(this.FEA_CMD.AUDIO, musicWindow(levels, start))))

  override _setMacro = (buffer: Uint8Array, slot: number): Promise<boolean> =>
    this.writeMacroPackets(buffer, slot, BIT7)

  override upgrade: KeyboardDevice['upgrade'] = (file, progress) => upgradeThroughBootLoader(this, file, progress)
}

/** A keyboard of the line in its boot loader. */
export class QuorHelp extends QuorCommon {
  override getFirmwareVersion = async () => 0
}
