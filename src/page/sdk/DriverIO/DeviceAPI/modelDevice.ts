import type { DeviceClass, Driver, SonixLight } from '../../../../catalogue/models/driver.ts'
import { driverOf } from '../../../../catalogue/supportDev.ts'
import type { DeviceTypeRecord } from '../../../../contract/device.ts'
import type { DeviceObject } from './DeviceInterface.ts'
import { CommonMouse } from './mouse/CommonMouse.ts'
import { Orvane } from './orvane.ts'
import { QV200Common } from './qv200/QV200Common.ts'
import { QV500Common } from './qv500/QV500Common.ts'
import { QV500NoRgbCommon, QV500TIRKCommon, QV500VELKAMORCommon, QV500Wide } from './qv500/variants.ts'
import { RO100COMMON } from './ro100/RO100COMMON.ts'
import { Marl } from './sonix/Marl.ts'
import { MarlO, MarlP } from './sonix/variants.ts'
import { ZU3016V_OPTIONLESS, ZU3016V_SINGLE_SOC } from './zu3016v/variants.ts'

type LineClass = new (deviceType: DeviceTypeRecord) => { asModel(driver: Driver): DeviceObject }

/** The class of each firmware line. */
const classes: Record<DeviceClass, LineClass> = {
  Orvane,
  Marl,
  QV200Common,
  QV500Common,
  QV500TIRKCommon,
  QV500NoRgbCommon,
  QV500VELKAMORCommon,
  QV500Wide,
  RO100COMMON,
  ZU3016V_SINGLE_SOC,
  ZU3016V_OPTIONLESS,
  CommonMouse,
}

/** The lighting firmwares of the Sonix chip that differ in more than their effects. */
const sonixClasses: Partial<Record<SonixLight, LineClass>> = { O: MarlO, P: MarlP }

/** The device object of a catalogue model: its line's class with the key matrix and the members of the model. */
export function modelDevice(deviceType: DeviceTypeRecord): DeviceObject | undefined {
  const driver = driverOf(deviceType.name)
  if (!driver) return undefined
  const Device = (driver.sonixLight && sonixClasses[driver.sonixLight]) ?? classes[driver.class]
  return new Device(deviceType).asModel(driver)
}
