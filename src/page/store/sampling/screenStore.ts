import { res } from '../../res/index.ts'
import { sleep } from '../../unitys/timeFunc.ts'
import { BaseStore } from '../baseStore.ts'
import { storeRegistry } from '../registry.ts'

const TICK = 40
const SIDE = 10

/** The browser's list of displays, where it has one. */
interface DisplayList {
  getScreenDetails?(): Promise<{ screens: unknown[] }>
}

/** Samples the colour of a screen, for the lighting effect that follows it. */
export class ScreenStore extends BaseStore {
  screenIndex = 0
  /** One label for each display. */
  screenArr: string[] = []
  /** Red, green, blue and alpha of the last sample. */
  screenDataArray = new Uint8ClampedArray()
  #video?: HTMLVideoElement
  #timer?: ReturnType<typeof setInterval>
  /** Counts calls, so that a start that was overtaken ends. */
  #calls = 0

  constructor() {
    super()
    this.observeFields()
  }

  /** The sampling is the page's only where the user chose so; else the device service does it. */
  start = async (): Promise<void> => {
    this.stop()
    if (!storeRegistry.deviceStore.isScreenNative) return
    const call = this.#calls
    await sleep(1000)
    if (call !== this.#calls) return
    try {
      this.#video ??= await this.#capture()
      await this.#video.play()
      if (call === this.#calls) this.#sample(this.#video)
    } catch (error) {
      console.warn('screen: ', error)
    }
  }

  stop = (): void => {
    this.#calls += 1
    clearInterval(this.#timer)
  }

  setScreenIndex = async (index: number): Promise<void> => {
    this.screenIndex = index
    await storeRegistry.deviceStore.startLight()
  }

  getScreenArr = async (): Promise<void> => {
    if (this.screenArr.length > 0) return
    const list = await (globalThis as DisplayList).getScreenDetails?.().catch(() => undefined)
    this.screenArr = Array.from({ length: list?.screens.length ?? 1 }, (_, at) => `${res.text.屏幕()}${at + 1}`)
  }

  async #capture(): Promise<HTMLVideoElement> {
    const video = document.createElement('video')
    video.srcObject = await navigator.mediaDevices.getDisplayMedia({ video: { width: SIDE, height: SIDE } })
    return video
  }

  #sample(video: HTMLVideoElement): void {
    const surface = new OffscreenCanvas(1, 1).getContext('2d', { willReadFrequently: true })
    this.#timer = setInterval(() => {
      if (!surface || storeRegistry.toastStore.state === 'bussy') return
      surface.drawImage(video, 0, 0, 1, 1)
      this.screenDataArray = surface.getImageData(0, 0, 1, 1).data
    }, TICK)
  }
}
