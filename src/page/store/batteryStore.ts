import { devInfoSubject } from '../sdk/DriverIO/usb/DetectSupportDevice.ts'
import { BaseStore } from './baseStore.ts'
import { storeRegistry } from './registry.ts'

export class BatteryStore extends BaseStore {
  /** Percent; absent until a device reported. */
  battery: { battery: number; state: number } | undefined = undefined

  constructor() {
    super()
    this.observeFields()
    devInfoSubject.subscribe(({ battery, batteryState }) => {
      const current = storeRegistry.deviceStore.currentDev?.deviceType
      // A wireless device that was just found reports 0 before it knows.
      if (battery === 0 && (current?.is24 || current?.isblue)) return
      this.battery = { battery, state: batteryState }
    })
  }
}
