import type { LightSetting } from '../../contract/profile.ts'
import type { SleepKeyTime } from '../sdk/DriverIO/DeviceAPI/DeviceInterface.ts'
import { BaseStore } from './baseStore.ts'
import { storeRegistry } from './registry.ts'

/** Option values last read from a device or accepted by it. */
export interface Other {
  deBounce?: number
  sleep?: SleepKeyTime
  screenLight?: LightSetting
}

/** What the option pages and the screen page share. */
export class OtherStore extends BaseStore {
  /** The motion of the screen's own picture: still, to the right, to the left. */
  directionMove = 0
  /** The light over that picture: none, flowing, neon, breathing. */
  lightMove = 0

  constructor() {
    super()
    this.observeFields()
  }

  setDirectionMove = this.setter('directionMove')
  setLightMove = this.setter('lightMove')

  get currentOther(): Other {
    return storeRegistry.deviceStore.state.currentOther
  }
}
