import type { ReactNode } from 'react'
import type { DeviceTypeRecord } from '../../../contract/device.ts'
import { type Connection, isSameConnection } from '../../sdk/DriverIO/usb/connection.ts'
import { BaseStore } from '../baseStore.ts'
import { followActivity } from './deviceActivity.ts'
import { followSleep } from './sleepingDevices.ts'

type BusyState = 'idle' | 'busy'

/** A wireless device; `status` is set while it sleeps. */
interface SleepState {
  deviceType: DeviceTypeRecord
  status: boolean
}

/** What the function pop-up shows; the page that opens it gives its texts and handlers. */
export interface PopFunState {
  state: boolean
  prop: { title: ReactNode; left?: number; closeClickHandle?: () => void; children?: ReactNode }
}

/** After this time the latest mark ends, even when nobody releases it. */
const BUSY_LIMIT = 12_000

/** The page's busy state, its message line and its function pop-up. */
export class ToastStore extends BaseStore {
  /** The keys that hold the busy state, in marking order; a key counts once for each mark. */
  senders: string[] = []
  /** Empty when there is no message. */
  errMsg: ReactNode = ''
  errType: 'error' | 'info' = 'error'
  popFunState: PopFunState = { state: false, prop: { title: '' } }
  loadingTips = ''
  sleepDevArr: SleepState[] = []
  devSleepTipsShow = false
  #guard?: ReturnType<typeof setTimeout>

  constructor() {
    super()
    this.observeFields()
    followActivity(this)
    followSleep(this)
  }

  get state(): BusyState {
    return this.senders.length > 0 ? 'busy' : 'idle'
  }

  get isError(): boolean {
    return this.errType === 'error' && this.errMsg !== ''
  }

  /** Whether a wireless device is known to sleep. */
  isAsleep = (device: Connection): boolean =>
    this.sleepDevArr.some(({ deviceType, status }) => status && isSameConnection(deviceType, device))

  /** Marks or releases the busy state. Only the latest mark ends by itself. */
  setState = (state: BusyState, sender: string): void => {
    this.setGIFState(state, sender)
    if (state === 'idle') return
    clearTimeout(this.#guard)
    this.#guard = setTimeout(() => this.setState('idle', sender), BUSY_LIMIT)
  }

  /** The same for work that may take longer: its mark never ends by itself. */
  setGIFState = (state: BusyState, sender: string): void => {
    if (state === 'busy') {
      this.senders = [...this.senders, sender]
      return
    }
    const mark = this.senders.indexOf(sender)
    if (mark >= 0) this.senders = this.senders.toSpliced(mark, 1)
  }

  setErr = (message: ReactNode): void => {
    this.errType = 'error'
    this.errMsg = message
  }

  setInfo = (message: ReactNode): void => {
    this.errType = 'info'
    this.errMsg = message
  }

  closeErr = (): void => {
    this.errMsg = ''
  }

  setLoadingTips = (text = ''): void => {
    this.loadingTips = text
  }

  setPopFunState = this.setter('popFunState')

  closePopFun = (): void => this.setPopFunState({ ...this.popFunState, state: false })
}
