import { MAKER } from '../catalogue/models/deviceList.ts'
import { deviceTypeOf, supportDev } from '../catalogue/supportDev.ts'
import type { DeviceTypeRecord } from '../contract/device.ts'
import type { LightType } from '../contract/driver.ts'
import type { Bus, Fault } from './bus.ts'
import { pathOf } from './deviceList.ts'
import type { Connection } from './firmware/hardware.ts'
import type { LineName } from './firmware/lines.ts'
import type { WebControl } from './web/webServices.ts'

export interface PlugOptions {
  /** Default: cable, or a receiver for models that have no cable. */
  by?: Connection
  /** Devices that name the same receiver share it: one keyboard, one mouse. */
  receiver?: string
  /** Makes the device speak another firmware line than its model's, with that line's key matrix. */
  line?: LineName
  /** Plugs it in with its boot loader running, as after an upgrade that broke off. */
  inBootLoader?: boolean
}

export type MicrophoneState = 'mute' | 'unmute' | 'unfind'

interface PluggedDevice {
  name: string
  model: string
  id: number
  by: Connection
  path: string
  online: boolean
  battery: number
  /** What the service streams to it. */
  lightStream: LightType
}

/**
 * Everything that hands do with real devices, and the faults that real devices have. A device is named by its model,
 * with a number behind it when there are several ("qv200_k104_0534 2"). Everything is asynchronous, because the same
 * control is also reached from outside the process.
 */
export interface Control extends WebControl {
  /** The names of all models that can be plugged in. */
  models(): Promise<string[]>
  devices(): Promise<PluggedDevice[]>
  /** Takes a model's name or catalogue id. A device that was plugged in before still knows what it was told. */
  plug(model: string | number, options?: PlugOptions): Promise<string>
  unplug(device: string): Promise<void>
  sleep(device: string): Promise<void>
  wake(device: string): Promise<void>
  /** Percent; charging 0: on battery, 1: charging, 2: full. */
  battery(device: string, percent: number, charging?: 0 | 1 | 2): Promise<void>
  /** Any vendor report: [12 for a mouse, event code, first argument, second argument]. */
  vendor(report: number[]): Promise<void>
  /** Somebody switches the profile with a key combination. */
  switchProfile(device: string, profile: number): Promise<void>
  /** Somebody resets the device with a key combination. */
  reset(device: string): Promise<void>
  /** What the device keeps under a name such as "matrix/0" (profile 0), "fn/0", "macro/3" or "light". */
  memory(device: string, block: string): Promise<number[] | undefined>
  /** Changes bytes of a block that `memory` answers, as another program might have. */
  overwrite(device: string, block: string, at: number, bytes: number[]): Promise<void>
  /** What the device shows: "screen/0" is the first frame on its screen, "keys/0" the first of its keys' lights. */
  picture(device: string, frame: string): Promise<number[] | undefined>
  /** The reports that reached the device, oldest first; the list starts anew afterwards. */
  written(device: string): Promise<number[][]>
  /** Makes the device's next reports fail. */
  fault(device: string, kind: Fault['kind'], options?: Partial<Omit<Fault, 'kind'>>): Promise<void>
  /** Lets the screen answer this often that it is not ready. */
  screenBusy(device: string, times: number): Promise<void>
  microphone(state: MicrophoneState): Promise<void>
  /** Breaks the open streams of one kind off with an error. */
  breakStream(stream: 'devices' | 'vendor'): Promise<void>
}

/** What the control reaches besides the devices themselves. */
interface ServiceControls {
  vendor(report: number[]): void
  setMicrophone(state: MicrophoneState): void
  breakStream(stream: 'devices' | 'vendor'): void
}

/** The catalogue row of a model on a connection. A name that several companies use means the maker's. */
function rowOf(model: string | number, by: Connection | undefined): DeviceTypeRecord {
  const asked = typeof model === 'number' ? deviceTypeOf(model) : undefined
  if (asked && !by) return asked
  const rows = supportDev.filter(({ name }) => name === (asked?.name ?? model))
  const own = rows.filter(({ company }) => company === (asked?.company ?? MAKER))
  const candidates = own.length > 0 ? own : rows
  const row = candidates.find(({ id }) => id < 0 === (by === 'receiver')) ?? (by ? undefined : candidates[0])
  if (!row) throw new Error(`The catalogue has no ${by === 'receiver' ? 'receiver for' : 'device'} "${model}".`)
  return row
}

export function createControl(bus: Bus, web: WebControl, service: ServiceControls): Control {
  const nameFor = (model: string): string => {
    const { plugged } = bus.state
    let name = model
    for (let n = 2; plugged.includes(name); n++) name = `${model} ${n}`
    return name
  }

  return {
    ...web,
    models: async () => [...new Set(supportDev.map(({ name }) => name))],

    devices: async () =>
      bus.devices().map((device) => ({
        name: device.state.name,
        model: device.row.name,
        id: device.row.id,
        by: device.state.by,
        path: pathOf(device),
        online: device.state.online,
        battery: device.state.battery,
        lightStream: device.lightStream,
      })),

    async plug(model, { by, receiver = 'A', line, inBootLoader = false } = {}) {
      const { id, name: modelName } = rowOf(model, by)
      const name = nameFor(modelName)
      const status = { battery: 80, charging: 0, online: true }
      bus.plug({ name, id, by: by ?? (id < 0 ? 'receiver' : 'cable'), receiver, line, inBootLoader, ...status })
      return name
    },

    unplug: async (name) => bus.unplug(name),
    sleep: async (name) => bus.device(name).setStatus({ online: false }),
    wake: async (name) => bus.device(name).setStatus({ online: true }),

    battery: async (name, battery, charging = 0) => bus.device(name).setStatus({ battery, charging }),
    vendor: async (report) => service.vendor(report),
    switchProfile: async (name, profile) => bus.device(name).switchProfile(profile),
    reset: async (name) => bus.device(name).resetByHand(),

    async memory(name, block) {
      const content = bus.device(name).content(block)
      return content && [...content]
    },

    async overwrite(name, block, at, bytes) {
      const device = bus.device(name)
      device.memory.write(block, Uint8Array.from(bytes), device.content(block) ?? [], at)
    },

    async picture(name, frame) {
      const picture = bus.device(name).frames.get(frame)
      return picture && [...picture]
    },

    async written(name) {
      const { written } = bus.device(name)
      return written.splice(0).map((report) => [...report])
    },

    async fault(name, kind, options = {}) {
      bus.order(name, { kind, times: 1, after: 0, ms: 1000, ...options })
    },

    async screenBusy(name, times) {
      bus.device(name).screenBusy = times
    },

    microphone: async (state) => service.setMicrophone(state),
    breakStream: async (stream) => service.breakStream(stream),
  }
}
