import { compareStructural } from 'mobx'
import { res } from '../../res/index.ts'
import { vendorSubject } from '../../sdk/DriverIO/usb/vendorEvents.ts'
import { PLAIN_LIGHT } from '../deviceStore/lightEffects.ts'
import { storeRegistry } from '../registry.ts'
import { captureSound } from './captures.ts'
import { musicLevels } from './musicLevels.ts'
import { type Reader, Sampler } from './sampler.ts'

/** A spectrum that stands still for so many ticks comes from an audio device that was switched. */
const FROZEN_TICKS = 150
/** A capture is renewed after twelve hours. */
const LIFE_TICKS = 1_440_000

/** Samples what the computer plays, for the lighting effects that follow music. */
export class MusicFollowStore extends Sampler {
  /** The whole spectrum, a byte a bin. */
  musicDelt: number[] = []
  music3Delt: number[] = []
  protected readonly tick = 30

  constructor() {
    super()
    this.observeFields()
    vendorSubject.subscribe(({ type }) => {
      if ((type === '切灯效' || type === '停止') && this.isCapturing) void this.start()
    })
  }

  /** Gives the effect up where there is nothing to hear. */
  musicStop = async (): Promise<void> => {
    const { deviceStore, toastStore } = storeRegistry
    this.close()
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

  /** Of the classic effect the device service takes care, unless the user chose otherwise. */
  protected isWanted(): boolean {
    const { currentConfig, isMusicNative } = storeRegistry.deviceStore
    return currentConfig.light?.type !== 'LightMusicFollow2' || isMusicNative
  }

  protected request = captureSound

  /** Only a capture that fails for want of a speaker costs the effect; a user who says no keeps it. */
  protected override async lost(error?: unknown): Promise<void> {
    const isRefusal = error instanceof DOMException && error.name === 'NotAllowedError'
    if (error && !isRefusal && !(await this.checkMediaDeviceInfo())) await this.musicStop()
    else super.lost()
  }

  protected read(stream: MediaStream): Reader {
    if (stream.getAudioTracks().length === 0) throw new Error('The capture has no sound.')
    const context = new AudioContext()
    const analyser = new AnalyserNode(context, {
      fftSize: 2048,
      smoothingTimeConstant: 0.4,
      minDecibels: -100,
      maxDecibels: -30,
    })
    context.createMediaStreamSource(stream).connect(analyser)
    const bytes = new Uint8Array(analyser.frequencyBinCount)
    let ticks = 0
    let frozenTicks = 0
    return {
      sample: () => {
        analyser.getByteFrequencyData(bytes)
        const spectrum = Array.from(bytes)
        if (!compareStructural(spectrum, this.musicDelt)) frozenTicks = 0
        else if (spectrum.some(Boolean)) frozenTicks += 1
        this.musicDelt = spectrum
        this.music3Delt = musicLevels(spectrum, storeRegistry.deviceStore.currentDev?.type === 'keyboard' ? 6 : 9)
        if (frozenTicks === FROZEN_TICKS || ++ticks === LIFE_TICKS) void this.reopen()
      },
      close: () => void context.close(),
    }
  }
}
