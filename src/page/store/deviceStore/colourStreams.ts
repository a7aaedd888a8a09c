import { type IReactionDisposer, reaction } from 'mobx'
import { LightType } from '../../../contract/driver.ts'
import type { LightSetting } from '../../../contract/profile.ts'
import { desktop } from '../../desktop.ts'
import type { DeviceObject } from '../../sdk/DriverIO/DeviceAPI/DeviceInterface.ts'
import { receiverHalf } from '../../sdk/DriverIO/usb/DetectSupportDevice.ts'
import { sleep } from '../../unitys/timeFunc.ts'
import { storeRegistry } from '../registry.ts'
import { DeviceState } from './deviceState.ts'
import { isMusic, isScreen } from './lightEffects.ts'

/** Where the levels start in the analyser's whole spectrum. */
const SPECTRUM_START = 14

/** Feeds music and screen colours to the device: from the page's samplers, or by the device service's own streams. */
export class ColourStreams extends DeviceState {
  #musicReaction?: IReactionDisposer
  #screenReaction?: IReactionDisposer
  #inFlight = new Set<string>()

  /** Ends what disturbs other traffic with the device; `startLight` undoes it. */
  stopLight = async (): Promise<void> => {
    storeRegistry.musicFollowStore.stop()
    this.blockFlow = true
    if (!this.currentDev) return
    await this.#stream(LightType.OTHER)
    // A receiver still has colours on their way.
    if (this.currentDev?.deviceType.is24) await this.whileBusy('stopLight', () => sleep(400))
  }

  startLight = async (light = this.currentConfig.light): Promise<void> => {
    if (this.blockSetLight || !light) return
    const { musicFollowStore, screenStore } = storeRegistry
    this.blockFlow = false
    // The user may be asked for leave to listen, so nothing waits for it.
    if (isMusic(light) && !this.isMac) void musicFollowStore.start()
    if (!this.currentDev) return
    if (light.type === 'LightMusicFollow2' && !this.isMusicNative) {
      if (this.isMac) await sleep(3000)
      if (this.isMac || (await musicFollowStore.checkMediaDeviceInfo())) await this.#stream(LightType.MUSIC2)
      else await musicFollowStore.musicStop()
    }
    if (isScreen(light)) {
      await screenStore.getScreenArr()
      if (this.isScreenNative && !this.isMac) await screenStore.start()
      else await this.#stream(LightType.SCREEN, screenStore.screenIndex)
    }
  }

  setIsMusicNative = async (on: boolean): Promise<void> => {
    this.isMusicNative = on
    await this.#restartLight()
  }

  setIsScreenNative = async (on: boolean): Promise<void> => {
    this.isScreenNative = on
    await this.#restartLight()
  }

  setMusicFollow = (levels: ArrayLike<number>, start: number): Promise<void> =>
    this.#sendFrame('music', (device) => device.setMusicFollow(levels, start, device.deviceType.is24))

  /** Takes one sampled pixel. */
  setScreen = (pixel: ArrayLike<number>): Promise<void> =>
    this.#sendFrame('screen', async (device) => device.type === 'keyboard' && device.setScreen(pixel))

  /** Runs the samplers that the shown effect needs, and passes on what they publish. */
  protected followLight(): void {
    reaction(
      () => this.currentConfig.light,
      (light) => {
        this.#followMusic(light)
        this.#followScreen(light)
      },
    )
  }

  #followMusic(light?: LightSetting): void {
    const { musicFollowStore } = storeRegistry
    this.#musicReaction?.()
    if (!isMusic(light) || this.isMac) {
      musicFollowStore.stop()
      return
    }
    musicFollowStore.start()
    this.#musicReaction =
      light?.type === 'LightMusicFollow'
        ? reaction(
            () => musicFollowStore.musicDelt,
            (spectrum) => this.setMusicFollow(spectrum, SPECTRUM_START),
          )
        : reaction(
            () => musicFollowStore.music3Delt,
            (levels) => {
              if (light?.type === 'LightMusicFollow3' || this.isMusicNative) this.setMusicFollow(levels, 0)
            },
          )
  }

  #followScreen(light?: LightSetting): void {
    const { screenStore } = storeRegistry
    this.#screenReaction?.()
    if (!isScreen(light) || this.isMac) {
      screenStore.stop()
      return
    }
    screenStore.start()
    this.#screenReaction = reaction(
      () => screenStore.screenDataArray,
      (pixel) => {
        if (this.isScreenNative) this.setScreen(pixel)
        else screenStore.stop()
      },
    )
  }

  async #restartLight(): Promise<void> {
    await this.stopLight()
    await sleep(500)
    await this.startLight()
  }

  /** A frame that comes while the device still takes the one before is dropped. */
  async #sendFrame(stream: string, send: (device: DeviceObject) => Promise<unknown>): Promise<void> {
    const device = this.currentDev
    if (!device || this.#inFlight.has(stream) || this.blockFlow || this.blockSetLight) return
    this.#inFlight.add(stream)
    try {
      await send(device)
    } catch (error) {
      // The next frame may arrive.
      console.warn(`${stream}: `, error)
    } finally {
      this.#inFlight.delete(stream)
    }
  }

  async #stream(type: LightType, screen = 0): Promise<void> {
    const deviceType = this.currentDev?.deviceType
    if (!deviceType) return
    await desktop().deviceService.setLightType(String(deviceType.devAddr), type, screen, receiverHalf(deviceType.id))
  }
}
