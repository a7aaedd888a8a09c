import { res } from '../../res/index.ts'
import { sleep } from '../../utils/timeFunc.ts'
import { BaseStore } from '../baseStore.ts'
import { storeRegistry } from '../registry.ts'

/** The device has this long for itself before frames come. */
const START_PAUSE = 1000

/** What reads an open capture. */
export interface Reader {
  sample(): void
  close(): void
}

const endTracks = (stream: MediaStream) => {
  for (const track of stream.getTracks()) track.stop()
}

/** Holds one capture of the computer's screen or sound, and samples it while the page is not busy. */
export abstract class Sampler extends BaseStore {
  #isRunning = false
  /** Counts calls, so that a start that was overtaken ends. */
  #calls = 0
  /** Stands from the question to the browser on; aborting it ends the capture. */
  #capture?: AbortController

  /** Milliseconds between two samples. */
  protected abstract readonly tick: number
  /** False while the device service samples instead. */
  protected abstract isWanted(): boolean
  protected abstract request(signal: AbortSignal): Promise<MediaStream>
  protected abstract read(stream: MediaStream): Reader

  get isCapturing(): boolean {
    return this.#capture !== undefined
  }

  /** Goes on with the open capture, or opens one. */
  start = async (): Promise<void> => {
    if (!this.isWanted()) return this.close()
    this.stop()
    const call = this.#calls
    await sleep(START_PAUSE)
    if (call !== this.#calls) return
    this.#isRunning = true
    if (!this.#capture) await this.#open()
  }

  /** Pauses; the capture stays open for the next start. */
  stop = (): void => {
    this.#calls += 1
    this.#isRunning = false
  }

  /** Ends the capture, and with it the browser's notice that the screen is shared. */
  close = (): void => {
    this.stop()
    this.#capture?.abort()
    this.#capture = undefined
  }

  protected reopen(): Promise<void> {
    this.close()
    return this.start()
  }

  /** The capture was refused or could not be opened, or the user or the system has ended it. The effect stays. */
  protected lost(_error?: unknown): void {
    storeRegistry.toastStore.setInfo(res.text.屏幕未共享灯效无法跟随())
  }

  async #open(): Promise<void> {
    this.#capture = new AbortController()
    const { signal } = this.#capture
    const atEnd = (undo: () => void) => signal.addEventListener('abort', undo)
    const lose = (error?: unknown) => {
      if (signal.aborted) return
      if (error) console.warn('capture: ', error)
      this.close()
      this.lost(error)
    }
    try {
      const stream = await this.request(signal)
      if (signal.aborted) return endTracks(stream)
      atEnd(() => endTracks(stream))
      for (const track of stream.getTracks()) track.onended = () => lose()
      const reader = this.read(stream)
      const timer = setInterval(() => {
        if (this.#isRunning && storeRegistry.toastStore.state !== 'busy') reader.sample()
      }, this.tick)
      atEnd(() => {
        clearInterval(timer)
        reader.close()
      })
    } catch (error) {
      lose(error)
    }
  }
}
