import type { DeviceTypeRecord } from '../../contract/device.ts'
import { LightType } from '../../contract/driver.ts'
import { Memory, type StoredMemory } from './memory.ts'

export type Connection = 'cable' | 'receiver' | 'bluetooth'

/** The separately upgraded controllers of a device. */
export type Controller = 'keyboard' | 'screen' | 'switches'

export type Mode = 'travel test' | 'resting calibration' | 'calibration'

/** How a device is connected and charged, and what it keeps. */
export interface HardwareState {
  by: Connection
  battery: number
  /** 0: on battery, 1: charging, 2: full. */
  charging: number
  online: boolean
  inBootLoader: boolean
  /** The modes in which it doesn't type. They last until it is told so or unplugged, whatever becomes of the service. */
  modes?: Mode[]
  memory: StoredMemory
}

/** What a device tells its surroundings. */
export interface Surroundings {
  /** The device list, a device's battery or online state, or only its memory is no longer the same. */
  changed(what: 'list' | 'status' | 'memory'): void
  vendor(report: number[]): void
}

/** How long a device is gone while it restarts, as its boot loader or with its firmware. */
const restartTime = 300

/** How many reports are remembered for tests. */
const writtenLimit = 20_000

/** On Windows the page itself announces, a little after a write, that storing has begun: the end must come later. */
const storingTime = 150

/** What a firmware's commands work on: memory, screen, switches and controllers. */
export class Hardware<State extends HardwareState = HardwareState> {
  readonly memory: Memory
  /** The last reports that reached it, newest last. */
  readonly written: Uint8Array[] = []
  /** What it shows: "screen/0" is a frame of its screen, "keys/0" one of its keys' lights. */
  readonly frames = new Map<string, Uint8Array>()
  announcedLength: number | undefined
  /** What the service streams to it. */
  lightStream: LightType = LightType.OTHER
  restarting = false
  /** On the clock of the process. */
  wokeAt = Number.NEGATIVE_INFINITY
  /** How often the screen still answers that it is not ready. */
  screenBusy = 0

  /** The image that an upgrade has brought so far. */
  image: Uint8Array = new Uint8Array()
  /** The second controller that is in its boot loader. */
  upgrading: Controller | undefined
  /** While set, every report is data for it, whatever the first byte. */
  data: ((report: Uint8Array) => Uint8Array[] | undefined) | undefined

  private calibration = { from: 0, to: 0 }
  private travelReports: NodeJS.Timeout | undefined
  private storing: NodeJS.Timeout | undefined
  private restart: NodeJS.Timeout | undefined

  constructor(
    readonly state: State,
    readonly row: DeviceTypeRecord,
    readonly defaultMatrix: ArrayLike<number>,
    private readonly surroundings: Surroundings,
  ) {
    this.memory = new Memory(state.memory, () => surroundings.changed('memory'))
  }

  /** Byte 0 of its vendor reports. */
  private get sender(): number {
    return this.row.type === 'mouse' ? 12 : 0
  }

  remember(report: Uint8Array): void {
    this.written.push(report)
    if (this.written.length > writtenLimit) this.written.shift()
  }

  /** Takes the next reports as data and hands them over together. */
  takePackets(count: number, done: (data: Uint8Array) => void): void {
    const packets: Uint8Array[] = []
    const finish = () => {
      this.data = undefined
      done(new Uint8Array(Buffer.concat(packets)))
    }
    this.data = (packet) => {
      packets.push(packet)
      if (packets.length === count) finish()
      return undefined
    }
    if (count === 0) finish()
  }

  takeImage(packets: number): void {
    this.takePackets(packets, (image) => {
      this.image = image
    })
  }

  /** Announces that it writes to its own memory, and a little later that it has done so. */
  stored(): void {
    if (!this.storing) this.surroundings.vendor([this.sender, 15, 1, 0])
    clearTimeout(this.storing)
    this.storing = setTimeout(() => {
      this.storing = undefined
      this.surroundings.vendor([this.sender, 15, 0, 0])
    }, storingTime)
  }

  reset(): void {
    this.memory.reset(['version/keyboard', 'version/screen', 'version/switches'])
    this.frames.clear()
    this.stored()
  }

  /** The first bytes of a frame begin it anew. */
  paint(frame: string, at: number, bytes: Uint8Array): void {
    const painted = at === 0 ? new Uint8Array() : (this.frames.get(frame) ?? new Uint8Array())
    const picture = new Uint8Array(Math.max(painted.length, at + bytes.length))
    picture.set(painted)
    picture.set(bytes, at)
    this.frames.set(frame, picture)
  }

  screenIsReady(): boolean {
    if (this.screenBusy === 0) return true
    this.screenBusy--
    return false
  }

  /** The two bytes of a controller's version, low byte first. */
  version(controller: Controller): Uint8Array {
    return this.memory.read(`version/${controller}`, [0x05, 0x01])
  }

  /** Starts the image, which names its version in its first two bytes; an empty one changes nothing. */
  install(controller: Controller): void {
    this.memory.write(`version/${controller}`, this.image.subarray(0, 2), this.version(controller))
  }

  enterBootLoader(): void {
    this.restartAs(true)
  }

  startFirmware(): void {
    this.install('keyboard')
    this.restartAs(false)
  }

  switchMode(mode: Mode, on: boolean): void {
    this.state.modes = [...(this.state.modes ?? []).filter((other) => other !== mode), ...(on ? [mode] : [])]
    this.surroundings.changed('memory')
  }

  /** Its owner presses one key after the other, up and down, while travel is reported. */
  reportTravel(on: boolean): void {
    this.switchMode('travel test', on)
    clearInterval(this.travelReports)
    let step = 0
    if (on)
      this.travelReports = setInterval(
        () => this.surroundings.vendor([0, 27, 40 - Math.abs((++step % 80) - 40), 0]),
        100,
      )
  }

  /** Its owner presses every key down once, one after the other, while the calibration runs. */
  calibrate(on: boolean): void {
    this.switchMode('calibration', on)
    this.calibration = on ? { from: Date.now(), to: Number.POSITIVE_INFINITY } : { ...this.calibration, to: Date.now() }
  }

  /** How far a key has been pressed during the calibration, in the sensor's own unit; 400 is down to the bottom. */
  fullTravel(key: number): number {
    const { from, to } = this.calibration
    const pressedFor = Math.min(Date.now(), to) - from - key * 20
    return Math.min(500, Math.max(0, pressedFor * 5))
  }

  setStatus(status: Partial<Pick<HardwareState, 'online' | 'battery' | 'charging'>>): void {
    if (status.online && !this.state.online) this.wokeAt = performance.now()
    Object.assign(this.state, status)
    this.surroundings.changed('status')
  }

  /** As its own key combination does. */
  switchProfile(profile: number): void {
    this.memory.write('profile', Uint8Array.of(profile), [0])
    this.surroundings.vendor([this.sender, 1, 0, 0])
  }

  /** As its own key combination does. */
  resetByHand(): void {
    this.reset()
    this.surroundings.vendor([this.sender, 13, 0, 0])
  }

  /** A block as it reads now; nothing for one that was never written, except for key matrices. */
  content(block: string): Uint8Array | undefined {
    if (!(block in this.memory.stored) && !/^(matrix|fn)\//.test(block)) return undefined
    return this.memory.read(block, this.defaultMatrix)
  }

  unplugged(): void {
    clearTimeout(this.storing)
    clearTimeout(this.restart)
    clearInterval(this.travelReports)
    this.storing = undefined
  }

  private restartAs(inBootLoader: boolean): void {
    this.restarting = true
    this.surroundings.changed('list')
    this.restart = setTimeout(() => {
      this.restarting = false
      this.state.inBootLoader = inBootLoader
      this.surroundings.changed('list')
    }, restartTime)
  }
}
