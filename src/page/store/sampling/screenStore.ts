import { startInfo } from '../../desktop.ts'
import { res } from '../../res/index.ts'
import { storeRegistry } from '../registry.ts'
import { captureAllScreens, captureScreen } from './captures.ts'
import { type Reader, Sampler } from './sampler.ts'
import { type Area, meanColour, placeInPicture } from './screenColour.ts'

/** A screen is drawn into so many pixels each way, of which the mean is taken. */
const SIDE = 32

interface ScreenLists {
  screen: { isExtended?: boolean }
  getScreenDetails(): Promise<{ screens: Area[] }>
}

/** The screens where there are several. A browser of the user's own asks before it names them. */
async function severalScreens(): Promise<Area[]> {
  const browser = window as unknown as ScreenLists
  if (!browser.screen.isExtended) return []
  return (await browser.getScreenDetails().catch(() => undefined))?.screens ?? []
}

/** Samples the colour of a screen, for the lighting effect that follows it. */
export class ScreenStore extends Sampler {
  screenIndex = 0
  /** One label for each screen. */
  screenArr: string[] = []
  /** Red, green, blue and alpha of the last sample. */
  screenDataArray: Uint8ClampedArray = new Uint8ClampedArray()
  protected readonly tick = 40
  /** The screens that the open capture shows side by side; none when it shows one alone. */
  #captured: Area[] = []

  constructor() {
    super()
    this.observeFields()
  }

  setScreenIndex = async (index: number): Promise<void> => {
    this.screenIndex = index
    if (!this.#captured[index]) this.close()
    await storeRegistry.deviceStore.startLight()
  }

  getScreenArr = async (): Promise<void> => {
    const length = Math.max(1, (await severalScreens()).length)
    this.screenArr = Array.from({ length }, (_, at) => `${res.text.屏幕()}${at + 1}`)
    if (this.screenIndex >= length) this.screenIndex = 0
  }

  protected isWanted(): boolean {
    return storeRegistry.deviceStore.isScreenNative
  }

  protected async request(signal: AbortSignal): Promise<MediaStream> {
    this.#captured = startInfo().hasOwnWindow ? await severalScreens() : []
    return this.#captured.length > 1 ? captureAllScreens(signal) : captureScreen(signal)
  }

  protected read(stream: MediaStream): Reader {
    const video = Object.assign(document.createElement('video'), { srcObject: stream, muted: true })
    // It is refused only when the capture has ended before its first picture.
    video.play().catch(() => {})
    const surface = new OffscreenCanvas(SIDE, SIDE).getContext('2d', { willReadFrequently: true })
    if (!surface) throw new Error('There is nothing to draw the screen on.')
    surface.imageSmoothingQuality = 'medium'
    return {
      sample: () => {
        if (video.readyState < video.HAVE_CURRENT_DATA) return
        const { left, top, width, height } = this.#chosenPart(video.videoWidth, video.videoHeight)
        surface.drawImage(video, left, top, width, height, 0, 0, SIDE, SIDE)
        this.screenDataArray = meanColour(surface.getImageData(0, 0, SIDE, SIDE).data)
      },
      close: () => video.pause(),
    }
  }

  #chosenPart(width: number, height: number): Area {
    const chosen = this.#captured[this.screenIndex]
    return chosen ? placeInPicture(chosen, this.#captured, width, height) : { left: 0, top: 0, width, height }
  }
}
