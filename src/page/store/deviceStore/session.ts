import { isObservableProp, makeObservable, observableRef, when } from 'mobx'
import type { ConfigContent, UserPicItem } from '../../../contract/profile.ts'
import { res } from '../../res/index.ts'
import { DBService } from '../../sdk/DBService/index.ts'
import type { Profile } from '../../sdk/DBService/profile.ts'
import type { DeviceObject, KeyboardDevice, Layer, MouseDevice } from '../../sdk/DriverIO/DeviceAPI/DeviceInterface.ts'
import { DeviceRefusal } from '../../sdk/DriverIO/DeviceAPI/refusal.ts'
import { getDevLayer } from '../../utils/getDevLayer.ts'
import { inTurn } from '../../utils/inTurn.ts'
import { openViews } from '../openViews.ts'
import { storeRegistry } from '../registry.ts'
import { DeviceState } from './deviceState.ts'
import { lightToStore, noteSeen, noteSlot } from './pictureSlots.ts'

export type KeyboardSession = Session<KeyboardDevice>
export type MouseSession = Session<MouseDevice>

/**
 * One device for as long as it is selected. Every operation works on the session that it began with, so it can't reach
 * another device. Once the session is over it begins nothing more, says nothing and holds nothing up; what the device
 * has taken until then is still written down.
 */
export class Session<Device extends DeviceObject = DeviceObject> extends DeviceState {
  #isOver = false
  readonly #atEnd = new Set<() => void>()
  /** What stops each timer. */
  readonly #timers = new Map<string, () => void>()
  /** While the device is asked whether it still holds what is shown. */
  looking: Promise<void> | undefined = undefined
  /** Whether the screen still shows the computer's load; absent where it never began. */
  wantsSystemInformation: ((session: Session) => boolean) | undefined = undefined
  /** Since a server has ended the login: the user's profile, and the one that took its place. */
  replaced:
    | { own: Profile; layer: Layer; slot?: string; userId: number; standIn: Profile; isNew: boolean }
    | undefined = undefined
  /** Ends the busy mark of a light strip that was changed and is yet to be read. */
  releaseSideLight: (() => void) | undefined = undefined

  constructor(readonly device: Device) {
    super()
    this.observeFields()
    // The layer in use is the device object's; views follow it there.
    if (!isObservableProp(device, 'currentProfile')) {
      makeObservable<DeviceObject>(device, { currentProfile: observableRef })
    }
  }

  get isOver(): boolean {
    return this.#isOver
  }

  /** Whether the device can take what the page sends unasked. */
  get isFree(): boolean {
    const { drawStore, toastStore } = storeRegistry
    const isInUse = toastStore.state === 'busy' || drawStore.isUp || openViews.devUpgradeOpen || this.isActive
    return !isInUse && !toastStore.isAsleep(this.device.deviceType)
  }

  isKeyboard(): this is KeyboardSession {
    return this.device.type === 'keyboard'
  }

  isMouse(): this is MouseSession {
    return this.device.type === 'mouse'
  }

  /** The key layer whose profile is shown. */
  get layer(): Layer {
    return { isFn: this.isFnMode, profile: this.isFnMode ? this.fnIndex : (this.device.currentProfile ?? 0) }
  }

  shows(layer: Layer): boolean {
    return this.placeOf(layer) === this.placeOf(this.layer)
  }

  /** The place of a layer in `devConfigList`. */
  placeOf({ isFn, profile }: Layer): number {
    return isFn ? Math.max(1, getDevLayer(this.device.deviceType.id)) + profile : profile
  }

  end(): void {
    this.#isOver = true
    for (const undo of this.#atEnd) undo()
  }

  /** Runs `undo` once: when the session ends, or earlier through the function that this answers. */
  atEnd(undo: () => void): () => void {
    const once = () => {
      if (this.#atEnd.delete(once)) undo()
    }
    this.#atEnd.add(once)
    if (this.#isOver) once()
    return once
  }

  /** Covers the page with the loading layer while the work runs and the session lasts. */
  async busy<R>(sender: string, work: () => Promise<R>): Promise<R> {
    if (this.#isOver) return work()
    const { toastStore } = storeRegistry
    toastStore.setState('busy', sender)
    const release = this.atEnd(() => toastStore.setState('idle', sender))
    try {
      return await work()
    } finally {
      release()
    }
  }

  /**
   * Loads and writes of key layers run one after the other, as the device itself may ask for a load at any time. The
   * page is busy meanwhile. Work in turn must not wait for another turn.
   */
  inTurn(sender: string, work: () => Promise<boolean>): Promise<boolean> {
    return this.busy(sender, () => inTurn(this.device, async () => !this.#isOver && work()))
  }

  /** The device's answer, under the loading layer. The user is told of a refusal (false) and of a failure (nothing). */
  talk<R>(operation: (device: Device) => Promise<R>): Promise<R | undefined> {
    return this.busy('device', () => this.talkBeside(operation))
  }

  /** The same for what goes on beside the user's work. */
  async talkBeside<R>(operation: (device: Device) => Promise<R>): Promise<R | undefined> {
    if (this.#isOver) return undefined
    try {
      const answer = await operation(this.device)
      if (answer === false) this.tellFailure()
      return answer
    } catch (error) {
      console.warn('device: ', error)
      // What else a device raises is for the log.
      if (error instanceof DeviceRefusal && !this.#isOver) storeRegistry.toastStore.setErr(error.message)
      else this.tellFailure()
      return undefined
    }
  }

  /** Puts a question to the device. The user is told when it is not answered, as the page can't show what it holds. */
  async ask<R extends object>(question: (device: Device) => Promise<R | undefined>): Promise<R | undefined> {
    const answer = await this.talk(question)
    if (!answer) this.tellFailure()
    return answer
  }

  /** Writes to the device, and runs `then` only once it has taken the write. */
  async write(operation: (device: Device) => Promise<boolean>, then: () => unknown): Promise<boolean> {
    if (!(await this.talk(operation))) return false
    await then()
    return true
  }

  /** An error that is showing may be the cause, and stays. */
  tellFailure(): void {
    const { toastStore } = storeRegistry
    if (!this.#isOver && !toastStore.isError) toastStore.setErr(res.text.读取设备错误())
  }

  /** Changes the profile shown, and stores that change. One that was never stored is of a load that failed or still runs. */
  async keep(change: Partial<ConfigContent>): Promise<void> {
    this.updateConfig(change)
    const { currentConfig: config, pictureSlot } = this
    if (config.localId === undefined) return
    const isOfLight = change.light || change.lightPic
    if (isOfLight) noteSlot(config, pictureSlot)
    const stored = isOfLight ? { ...change, light: lightToStore(config, pictureSlot) } : change
    await this.doAsync(() => DBService.changeConfig(config, stored))
  }

  /** The same for its name, without the loading layer. */
  async rename(name: string): Promise<void> {
    this.updateConfig({ name })
    await this.doQuietly(() => DBService.changeConfig(this.currentConfig, { name }))
  }

  /** Takes over the picture on the keys, as the keyboard gave or took it. */
  showPicture(picture: UserPicItem[] | undefined): void {
    this.currentLightPic = picture
    if (picture) noteSeen(this.device.deviceType, this.currentConfig.light, picture)
  }

  /** Runs the work later, in place of what waited under the same name. */
  after(name: string, ms: number, work: () => unknown): void {
    const timer = setTimeout(work, ms)
    this.#keepTimer(name, () => clearTimeout(timer))
  }

  /** The same as soon as the device is ready for it. */
  once(name: string, isReady: () => boolean, work: () => void): void {
    this.#keepTimer(name, when(isReady, work))
  }

  /** The same again and again; a time is left out while the work still runs. */
  every(name: string, ms: number, work: () => Promise<unknown>): void {
    let isRunning = false
    const tick = async () => {
      if (isRunning) return
      isRunning = true
      await work().finally(() => (isRunning = false))
    }
    const timer = setInterval(tick, ms)
    this.#keepTimer(name, () => clearInterval(timer))
  }

  #keepTimer(name: string, stop: () => void): void {
    this.cancel(name)
    this.#timers.set(name, this.atEnd(stop))
  }

  /** True when there was such a timer. */
  cancel(name: string): boolean {
    this.#timers.get(name)?.()
    return this.#timers.delete(name)
  }
}
