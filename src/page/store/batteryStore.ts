import { connectionOf } from '../sdk/DriverIO/usb/connection.ts'
import { devInfoSubject } from '../sdk/DriverIO/usb/DetectSupportDevice.ts'
import { BaseStore } from './baseStore.ts'
import { storeRegistry } from './registry.ts'

interface Battery {
  /** Percent. */
  battery: number
  state: number
}

export class BatteryStore extends BaseStore {
  /** What each wireless device last reported. */
  batteries: ReadonlyMap<string, Battery> = new Map()

  constructor() {
    super()
    this.observeFields()
    devInfoSubject.subscribe(({ battery, batteryState, deviceType }) => {
      // A device that was just found reports 0 before it knows.
      if (battery === 0) return
      this.batteries = new Map(this.batteries).set(connectionOf(deviceType), { battery, state: batteryState })
    })
  }

  /** The selected device's; absent until it reported. */
  get battery(): Battery | undefined {
    const deviceType = storeRegistry.deviceStore.currentDev?.deviceType
    return deviceType && this.batteries.get(connectionOf(deviceType))
  }
}
