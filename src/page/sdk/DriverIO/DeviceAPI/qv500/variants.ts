import { isMac } from '../../../../desktop.ts'
import { singleColourLights } from '../lights/qv200.ts'
import { dotScreenSideLights } from '../lights/qv500.ts'
import { QV500Common } from './QV500Common.ts'

/** With lights of one colour. */
export class QV500NoRgbCommon extends QV500Common {
  override DAZZLE = 0
  override NORMAL = 0
  protected override lights = singleColourLights
}

/** With other colour codes, and preset colours of its own. */
export class QV500TIRKCommon extends QV500Common {
  override DAZZLE = 7
  override NORMAL = 8
  override COMMONCOLOR: readonly number[] = [0xff0000, 0x00ff00, 0x0000ff, 0xff5500, 0x7700ff, 0xffff00, 0xffffff]
}

/** With a dot display and a side light that shows more. */
export class QV500VELKAMORCommon extends QV500Common {
  protected override sideLights = dotScreenSideLights
  protected override screenPause = 500
}

/** With 160 key positions. This firmware is quick, and takes whole matrices for the profile in use only. */
export class QV500Wide extends QV500Common {
  override BIGCMDDELAY = isMac() ? 1000 : 100
  protected override fnMatrixPause = this.BIGCMDDELAY
  protected override writesAnyProfile = false
}
