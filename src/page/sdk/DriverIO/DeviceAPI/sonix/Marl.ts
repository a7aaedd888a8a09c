import { BOARDS } from '../../../../../catalogue/boards/boards.ts'
import type { UserPicItem } from '../../../../../contract/profile.ts'
import { numToRgb, rgbToNum } from '../../../../unitys/rgbNum.ts'
import { REPORT_LENGTH } from '../../usb/report.ts'
import { wordBytes } from '../codec/bytes.ts'
import { positionOf } from '../codec/keyMatrix.ts'
import { readRawPackets, writeRawPackets } from '../codec/pagedReports.ts'
import { marlLights } from '../lights/marl.ts'
import { Orvane } from '../orvane.ts'

/** Three bytes for each of 200 key positions. */
const PICTURE_LENGTH = 600

/** The second line: lighting and per-key pictures in colour. */
export class Marl extends Orvane {
  override defaultMatrix = BOARDS.marl.matrix
  override COMMONCOLOR: readonly number[] = [0xff0000, 0x00ff00, 0x0000ff, 0x00ffff, 0xff00ff, 0xffff00, 0xffffff]
  protected override lights = marlLights
  /** The 64-byte reports of a per-key picture. */
  picsCount = 5

  override setLightPic = async (items: UserPicItem[]): Promise<boolean> => {
    const picture = new Uint8Array(PICTURE_LENGTH)
    for (const { hid, index, rgb } of items) {
      const at = 3 * (positionOf(this.keys, { original: hid, index }) ?? PICTURE_LENGTH)
      const { r, g, b } = numToRgb(rgb)
      if (at < PICTURE_LENGTH) picture.set([r, g, b], at)
    }
    return this._setLightPic(picture)
  }

  override getLightPic = async (): Promise<UserPicItem[] | undefined> => {
    const picture = await this._getLightPic()
    if (!picture) return undefined
    const colourAt = (at: number) => rgbToNum(picture[at] ?? 0, picture[at + 1] ?? 0, picture[at + 2] ?? 0)
    return this.keys.flatMap(({ original: hid, index }, position) =>
      hid && 3 * position < picture.length ? [{ hid, rgb: colourAt(3 * position), index }] : [],
    )
  }

  _setLightPic = (picture: Uint8Array): Promise<boolean> =>
    writeRawPackets(this, [0x09, 0, ...wordBytes(REPORT_LENGTH * this.picsCount)], picture, this.picsCount)

  _getLightPic = (): Promise<Uint8Array | undefined> => readRawPackets(this, [0x89], this.picsCount)
}

/** A keyboard of the line in its boot loader. */
export class MarlHelp extends Marl {
  override getFirmwareVersion = async () => 0
}
