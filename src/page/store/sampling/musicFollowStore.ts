import { compareStructural } from 'mobx'
import { res } from '../../res/index.ts'
import { venderSubject } from '../../sdk/DriverIO/usb/venderEvents.ts'
import { sleep } from '../../unitys/timeFunc.ts'
import { BaseStore } from '../baseStore.ts'
import { isMusic, PLAIN_LIGHT } from '../deviceStore/lightEffects.ts'
import { storeRegistry } from '../registry.ts'
import { musicLevels } from './musicLevels.ts'

const TICK = 30
/** A spectrum that stands still for so many ticks comes from an audio device that was switched. */
const FROZEN_TICKS = 150

/** Samples what the computer plays, for the lighting effects that follow music. */
export class MusicFollowStore extends BaseStore {
  /** The whole spectrum, a byte a bin. */
  musicDelt: number[] = []
  music3Delt: number[] = []
  #isRunning = false
  #stream?: MediaStream
  #context?: AudioContext
  #timer?: ReturnType<typeof setInterval>
  #frozenTicks = 0
  /** Counts calls, so that a start that was overtaken ends. */
  #calls = 0

  constructor() {
    super()
    this.observeFields()
    venderSubject.subscribe(({ type }) => {
      if (type !== '切灯效' && type !== '停止') return
      this.stop()
      const { light } = storeRegistry.deviceStore.currentConfig
      if (this.#context && isMusic(light)) this.start()
    })
  }

  /** Of the classic effect the device service takes care, unless the user chose otherwise. */
  start = async (): Promise<void> => {
    this.stop()
    const { currentConfig, isMusicNative } = storeRegistry.deviceStore
    if (currentConfig.light?.type === 'LightMusicFollow2' && !isMusicNative) return
    const call = this.#calls
    await sleep(1000)
    if (call !== this.#calls) return
    this.#isRunning = true
    if (this.#context) return
    try {
      this.#stream ??= await navigator.mediaDevices.getDisplayMedia({ audio: true, video: true })
      this.#analyse(this.#stream)
    } catch (error) {
      console.warn('music: ', error)
      await this.musicStop()
    }
  }

  /** Pauses; the capture stays open for the next start. */
  stop = (): void => {
    this.#calls += 1
    this.#isRunning = false
  }

  /** Gives the effect up where there is nothing to hear. */
  musicStop = async (): Promise<void> => {
    const { deviceStore, toastStore } = storeRegistry
    this.stop()
    this.#close()
    for (const track of this.#stream?.getTracks() ?? []) track.stop()
    this.#stream = undefined
    await deviceStore.setLightSetting(PLAIN_LIGHT)
    toastStore.setErr(res.text.未检测到扬声器())
  }

  checkMediaDeviceInfo = async (): Promise<boolean> => {
    try {
      const devices = await navigator.mediaDevices.enumerateDevices()
      return devices.some(({ kind }) => kind === 'audiooutput')
    } catch (error) {
      console.warn('audio devices: ', error)
      return false
    }
  }

  #analyse(stream: MediaStream): void {
    const context = new AudioContext()
    const analyser = context.createAnalyser()
    analyser.fftSize = 2048
    analyser.smoothingTimeConstant = 0.4
    analyser.minDecibels = -100
    analyser.maxDecibels = -30
    // Raises when the capture has no sound.
    context.createMediaStreamSource(stream).connect(analyser)
    this.#context = context
    this.#timer = setInterval(() => this.#tick(analyser), TICK)
  }

  #tick(analyser: AnalyserNode): void {
    const { toastStore, deviceStore } = storeRegistry
    if (toastStore.state === 'bussy' || !this.#isRunning) return
    const bytes = new Uint8Array(analyser.frequencyBinCount)
    analyser.getByteFrequencyData(bytes)
    const spectrum = Array.from(bytes)
    const isFrozen = spectrum.some(Boolean) && compareStructural(spectrum, this.musicDelt)
    this.#frozenTicks = isFrozen ? this.#frozenTicks + 1 : 0
    this.musicDelt = spectrum
    this.music3Delt = musicLevels(spectrum, deviceStore.currentDev?.type === 'keyboard' ? 6 : 9)
    if (this.#frozenTicks < FROZEN_TICKS) return
    this.#close()
    this.start()
  }

  #close(): void {
    clearInterval(this.#timer)
    this.#frozenTicks = 0
    this.#context?.close()
    this.#context = undefined
  }
}
