import { deviceTypeOf } from '../catalogue/supportDev.ts'
import { CheckSumType, DangleDevType, LightType, type WQDev } from '../contract/driver.ts'
import { type DeviceState, SimulatedDevice } from './device.ts'
import { isHalf, listed, pathOf } from './deviceList.ts'
import { checkValue } from './firmware/bytes.ts'
import { Refused } from './firmware/command.ts'
import type { Surroundings } from './firmware/hardware.ts'

/** What goes wrong on order with a device's next reports. */
export interface Fault {
  /**
   * refuse: the report is not accepted; silence: it is, but the device neither obeys nor replies; delay: the reply
   * comes `ms` later; hang: the call has no end; cut: the reply ends after eight bytes.
   */
  kind: 'refuse' | 'silence' | 'delay' | 'hang' | 'cut'
  times: number
  /** Reports to let through first. */
  after: number
  /** Counts only reports that begin with this byte. */
  command?: number
  ms: number
}

/** Red, green and blue, as the service streams them. */
const colours = Uint8Array.of(0x0e, 0xff, 0x80, 0)

interface Reply {
  report: Uint8Array
  notBefore: number
}

/** The simulated devices between two runs of the service. */
export interface State {
  devices: DeviceState[]
  /** Names of those that are plugged in. */
  plugged: string[]
}

/** The computer's ports: the devices that are plugged in, and the replies that wait at their paths. */
export class Bus {
  private readonly plugged = new Map<string, SimulatedDevice>()
  /** Also of devices that lie in the drawer. */
  private readonly states = new Map<string, DeviceState>()
  private readonly replies = new Map<string, Reply[]>()
  private readonly faults = new Map<string, Fault[]>()

  constructor(
    private readonly surroundings: Surroundings,
    /** For so many milliseconds a receiver answers with zeros after its device woke. */
    private readonly wakingTime = 0,
  ) {}

  get state(): State {
    return { devices: [...this.states.values()], plugged: [...this.plugged.keys()] }
  }

  /** Devices that the catalogue no longer has are forgotten. */
  restore({ devices, plugged }: State): void {
    for (const state of devices) if (deviceTypeOf(state.id)) this.states.set(state.name, state)
    for (const name of plugged) {
      const state = this.states.get(name)
      if (state) this.plug(state)
    }
  }

  /** A device that was plugged in before still has its memory, and still lacks firmware that it lacked. */
  plug(state: Omit<DeviceState, 'memory'>): void {
    const row = deviceTypeOf(state.id)
    if (!row) throw new Error(`The catalogue has no device ${state.id}.`)
    const known = this.states.get(state.name)
    const whole = { ...state, inBootLoader: state.inBootLoader || !!known?.inBootLoader, memory: known?.memory ?? {} }
    this.states.set(state.name, whole)
    this.plugged.set(state.name, new SimulatedDevice(whole, row, this.surroundings))
    this.surroundings.changed('list')
  }

  unplug(name: string): void {
    this.device(name).unplugged()
    this.plugged.delete(name)
    this.faults.delete(name)
    this.surroundings.changed('list')
  }

  devices(): SimulatedDevice[] {
    return [...this.plugged.values()]
  }

  device(name: string): SimulatedDevice {
    const device = this.plugged.get(name)
    if (!device) throw new Error(`"${name}" is not plugged in. Plugged in: ${[...this.plugged.keys()].join(', ')}.`)
    return device
  }

  order(name: string, fault: Fault): void {
    this.device(name)
    this.faults.set(name, [...(this.faults.get(name) ?? []), fault])
  }

  /** The device list as the service streams it. */
  list(): WQDev[] {
    return listed(this.devices().filter((device) => !device.restarting))
  }

  /** Throws `Refused` when the device does not take the report. */
  async write(path: string, half: DangleDevType, bytes: Uint8Array, check: CheckSumType, raw: boolean): Promise<void> {
    const device = this.addressed(path, half)
    const report = withCheckValue(bytes, check)
    const fault = this.nextFault(device.state.name, report[0])
    if (fault?.kind === 'hang') await new Promise(() => {})
    if (fault?.kind === 'refuse') throw new Refused('Refused on order.')
    device.remember(report)
    const given = fault?.kind === 'silence' ? [] : device.receive(report, check, raw)
    const isWaking = device.state.by === 'receiver' && performance.now() - device.wokeAt < this.wakingTime
    const answered = isWaking ? given?.map((reply) => new Uint8Array(reply.length)) : given
    const replies = fault?.kind === 'cut' ? answered?.map((reply) => reply.subarray(0, 8)) : answered
    const notBefore = fault?.kind === 'delay' ? Date.now() + fault.ms : 0
    if (replies)
      this.replies.set(
        path,
        replies.map((report) => ({ report, notBefore })),
      )
  }

  /** A frame for each device that the service feeds with colours; in the middle of an upgrade it counts as firmware. */
  sendColours(): void {
    for (const device of this.devices()) {
      if (device.lightStream === LightType.OTHER || device.restarting || device.state.inBootLoader) continue
      try {
        device.receive(withCheckValue(colours, CheckSumType.BIT7), CheckSumType.BIT7, false)
      } catch (error) {
        if (!(error instanceof Refused)) throw error
      }
    }
  }

  async read(path: string): Promise<Uint8Array> {
    const reply = this.replies.get(path)?.shift()
    if (!reply) throw new Refused('No reply is waiting.')
    const wait = reply.notBefore - Date.now()
    if (wait > 0) await new Promise((resolve) => setTimeout(resolve, wait))
    return reply.report
  }

  addressed(path: string, half: DangleDevType): SimulatedDevice {
    const device = this.devices().find(
      (device) => !device.restarting && pathOf(device) === path && halfOf(device) === half,
    )
    if (!device) throw new Refused(`No device listens at ${path}, half ${half}.`)
    return device
  }

  private nextFault(name: string, command: number | undefined): Fault | undefined {
    const faults = this.faults.get(name) ?? []
    const fault = faults.find((fault) => fault.command === undefined || fault.command === command)
    if (!fault) return undefined
    if (fault.after > 0) {
      fault.after--
      return undefined
    }
    if (--fault.times <= 0) faults.splice(faults.indexOf(fault), 1)
    return fault
  }
}

function halfOf(device: SimulatedDevice): DangleDevType {
  if (!isHalf(device)) return DangleDevType.DANGLEDEVTYPENONE
  return device.row.type === 'mouse' ? DangleDevType.MOUSE : DangleDevType.KEYBOARD
}

/** Fills a report up to its full length and adds the check value that the caller names. */
function withCheckValue(bytes: Uint8Array, check: CheckSumType): Uint8Array {
  const report = new Uint8Array(Math.max(64, bytes.length))
  report.set(bytes)
  if (check === CheckSumType.BIT7) report[7] = checkValue(report, 7)
  if (check === CheckSumType.BIT8) report[8] = checkValue(report, 8)
  return report
}
