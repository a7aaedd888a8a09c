import { defaultMatrix } from '../../../../catalogue/boards/deviceBoard.ts'
import type { DeviceClass } from '../../../../catalogue/models/driver.ts'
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
import { sonixClass } from './sonix/sonixClass.ts'
import { ZU3016V_OPTIONLESS, ZU3016V_SINGLE_SOC } from './zu3016v/variants.ts'

/** The class of each firmware line. */
const classes: Record<DeviceClass, new (deviceType: DeviceTypeRecord) => DeviceObject> = {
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

/** The device object of a catalogue model: its line's class with the key matrix and the members of the model. */
export function modelDevice(deviceType: DeviceTypeRecord): DeviceObject | undefined {
  const driver = driverOf(deviceType.name)
  if (!driver) return undefined
  const Device = driver.sonixLight ? sonixClass(driver.sonixLight) : classes[driver.class]
  const device = new Device(deviceType)
  device.defaultMatrix = defaultMatrix(deviceType.name)
  Object.assign(device, driver.members)
  if (driver.singleColour && device instanceof QV200Common) device.setSingleColour(driver.singleColour)
  return device
}
