import type { SonixLight } from '../../../../../catalogue/models/driver.ts'
import type { DeviceTypeRecord } from '../../../../../contract/device.ts'
import { CheckSumType } from '../../../../../contract/driver.ts'
import { startInfo } from '../../../../desktop.ts'
import type { KeyboardDevice } from '../DeviceInterface.ts'
import type { WriteTraits } from '../inputDevice.ts'
import { sonixLights } from '../lights/sonix.ts'
import { Orvane } from '../orvane.ts'
import { Marl } from './Marl.ts'

const { BIT7, BIT8 } = CheckSumType

type KeyboardClass = new (deviceType: DeviceTypeRecord) => KeyboardDevice

class MarlO extends Marl {
  override DAZZLE = 6
  protected override lights = sonixLights('O')
  protected override resetPause = 4000
}

class MarlP extends Marl {
  override DAZZLE = 6
  override COMMONCOLOR = [0xff0000, 0x00ff00, 0x0000ff, 0xff5000, 0xff00ff, 0xffff00, 0xffffff]
  protected override lights = sonixLights('P')
  protected override lightCheck = BIT7

  protected override lightTraits(): WriteTraits {
    const pause = startInfo().platform === 'darwin' ? 800 : 100
    return { check: BIT8, delay: pause, pause }
  }
}

class OrvaneQ extends Orvane {
  protected override lights = sonixLights('Q')
}

const ownClasses: Partial<Record<SonixLight, KeyboardClass>> = { O: MarlO, P: MarlP, Q: OrvaneQ }

/** The class of the keyboards with this lighting firmware. */
export const sonixClass = (light: SonixLight): KeyboardClass =>
  ownClasses[light] ??
  class extends Marl {
    protected override lights = sonixLights(light)
  }
