import { BOARDS } from '../../../../../catalogue/boards/boards.ts'
import { REPORT_LENGTH } from '../../usb/report.ts'
import { wordBytes } from '../codec/bytes.ts'
import { colourPicture } from '../codec/keyPicture.ts'
import { RAW, readId } from '../codec/numbering.ts'
import { marlLights } from '../lights/marl.ts'
import { Orvane } from '../orvane.ts'
import { readRawPackets, writeRawPackets } from '../pageTransfers.ts'

/** The second line: lighting and per-key pictures in colour. */
export class Marl extends Orvane {
  override defaultMatrix = BOARDS.marl.matrix
  override COMMONCOLOR: readonly number[] = [0xff0000, 0x00ff00, 0x0000ff, 0x00ffff, 0xff00ff, 0xffff00, 0xffffff]
  protected override lights = marlLights
  protected override pictureFormat = colourPicture
  override picsCount = 5

  override _setLightPic = (picture: Uint8Array): Promise<boolean> =>
    writeRawPackets(this, [RAW.PICTURE, 0, ...wordBytes(REPORT_LENGTH * this.picsCount)], picture, this.picsCount)

  override _getLightPic = (): Promise<Uint8Array | undefined> =>
    readRawPackets(this, [readId(RAW.PICTURE)], this.picsCount)
}

/** A keyboard of the line in its boot loader. */
export class MarlHelp extends Marl {
  override getFirmwareVersion = async () => 0
}
