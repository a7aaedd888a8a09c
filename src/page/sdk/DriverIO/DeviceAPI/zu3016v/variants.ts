import { optionlessLights, singleSocLights } from '../lights/zu3016v.ts'
import { QV500Common } from '../qv500/QV500Common.ts'
import { QV500NoRgbCommon } from '../qv500/variants.ts'

/** With lights of one colour. */
export class ZU3016V_SINGLE_SOC extends QV500NoRgbCommon {
  protected override lights = singleSocLights
}

/** With lights that take neither directions nor styles. */
export class ZU3016V_OPTIONLESS extends QV500Common {
  protected override lights = optionlessLights
}
