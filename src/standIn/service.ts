import { type handleUnaryCall, Server, ServerCredentials, type ServiceDefinition } from '@grpc/grpc-js'
import type { CheckSumType, DangleDevType, LightType, SystemInfo, WQDev } from '../contract/driver.ts'
import { driverDefinition } from '../contract/driverSchema.ts'
import { Bus, type State } from './bus.ts'
import { type Control, createControl, type MicrophoneState, type PlugOptions } from './control.ts'
import { listenShared } from './sharedPort.ts'
import { loadState, saveState } from './stateFile.ts'
import { Stream } from './stream.ts'
import { systemInfo } from './systemInfo.ts'
import { createWebServices, type WebOptions } from './web/webServices.ts'

export interface StandInOptions extends WebOptions {
  /** Default: a free one. */
  port?: number
  /** Where the devices keep their memory; without it they forget everything. */
  stateFile?: string
  /** Models that are plugged in when there is no state file yet. */
  first?: readonly (readonly [model: string | number, options?: PlugOptions])[]
  /** For so many milliseconds a receiver answers with zeros after its device woke. */
  wakingTime?: number
}

export interface StandIn {
  port: number
  control: Control
  /** Milliseconds since somebody was last connected; 0 while somebody is. */
  unusedFor(): number
  stop(): void
}

interface SendMsg {
  devicepath: string
  msg: Uint8Array
  checksumtype: CheckSumType
  dangledevtype: DangleDevType
}

interface SetLight {
  devicepath: string
  lighttype: LightType
  dangledevtype: DangleDevType
}

/** The device list's kinds of change. */
const whole = 0
const changed = 3

/** Changes of the devices' memory are written together, at most this often. */
const savingTime = 50

/** Between two frames of the colours that the service streams by itself. */
const frameTime = 40

/** Serves simulated devices in the place of the native device service, and the maker's web services with them. */
export async function startStandIn(options: StandInOptions = {}): Promise<StandIn> {
  const { port = 0, stateFile, first = [], wakingTime = 1000 } = options
  const web = createWebServices(options)
  const deviceLists = new Stream<{ devlist: WQDev[]; type: number }>()
  const vendorReports = new Stream<{ msg: Uint8Array }>()
  const systemInfos = new Stream<SystemInfo>()
  let microphone: MicrophoneState = 'unmute'
  let wirelessIsLocked = false
  let lastCall = Date.now()
  let saving: NodeJS.Timeout | undefined

  const save = () => {
    clearTimeout(saving)
    saving = undefined
    try {
      if (stateFile) saveState(stateFile, bus.state)
    } catch (error) {
      if (process.platform !== 'win32') throw error
      // No file is replaced there while another program reads it.
      saving = setTimeout(save, savingTime)
    }
  }
  const vendor = (report: number[]) => vendorReports.send({ msg: Uint8Array.from(report) })
  const sendList = () => deviceLists.send({ devlist: bus.list(), type: changed })

  const bus = new Bus(
    {
      vendor,
      changed(what) {
        saving ??= setTimeout(save, savingTime)
        // The wireless loop is what asks devices for their state.
        if (what === 'list' || (what === 'status' && !wirelessIsLocked)) sendList()
      },
    },
    wakingTime,
  )
  const control = createControl(bus, web.control, {
    vendor,
    setMicrophone: (state) => {
      microphone = state
    },
    breakStream: (stream) => (stream === 'devices' ? deviceLists : vendorReports).break(),
  })

  const state = stateFile && loadState<State>(stateFile)
  if (state) bus.restore(state)
  else for (const [model, how] of first) await control.plug(model, how)

  /** Failures become the reply's error text, as the native service gives them. */
  const answering =
    <Request>(handle: (request: Request) => unknown): handleUnaryCall<Request, object> =>
    async ({ request }, done) => {
      lastCall = Date.now()
      try {
        done(null, Object.assign({ err: '' }, await handle(request)))
      } catch (error) {
        done(null, { err: error instanceof Error ? error.message : String(error) })
      }
    }
  const sending = (raw: boolean) =>
    answering(({ devicepath, msg, checksumtype, dangledevtype }: SendMsg) =>
      bus.write(devicepath, dangledevtype, msg, checksumtype, raw),
    )
  const readMsg = answering(async ({ devicepath }: SendMsg) => ({ msg: await bus.read(devicepath) }))
  const isMute = () => {
    if (microphone === 'unfind') throw new Error('There is no microphone.')
    return microphone === 'mute'
  }

  const server = new Server()
  server.addService(driverDefinition['driver.DriverGrpc'] as ServiceDefinition, {
    watchDevList: deviceLists.open(() => ({ devlist: bus.list(), type: whole })),
    watchVender: vendorReports.open(),
    watchSystemInfo: systemInfos.open(systemInfo),
    sendMsg: sending(false),
    readMsg,
    sendRawFeature: sending(true),
    readRawFeature: readMsg,
    setLightType: answering(({ devicepath, lighttype, dangledevtype }: SetLight) => {
      bus.addressed(devicepath, dangledevtype).lightStream = lighttype
    }),
    changeWirelessLoopStatus: answering(({ lock }: { lock: boolean }) => {
      if (wirelessIsLocked && !lock) sendList()
      wirelessIsLocked = lock
    }),
    getMicrophoneMute: answering(() => ({ isMute: isMute() })),
    muteMicrophone: answering(({ needMute }: { needMute: boolean }) => {
      if (isMute() !== needMute) microphone = needMute ? 'mute' : 'unmute'
    }),
    toggleMicrophoneMute: answering(() => {
      microphone = isMute() ? 'unmute' : 'mute'
    }),
  })
  const grpc = server.createConnectionInjector(ServerCredentials.createInsecure())
  const listener = await listenShared(port, {
    grpc: (socket) => grpc.injectConnection(socket),
    web: (socket) => web.server.emit('connection', socket),
  })
  const everySecond = setInterval(() => systemInfos.isOpen && systemInfos.send(systemInfo()), 1000)
  const everyFrame = setInterval(() => bus.sendColours(), frameTime)

  return {
    port: listener.port,
    control,
    unusedFor: () => (deviceLists.isOpen || vendorReports.isOpen ? 0 : Date.now() - lastCall),
    stop() {
      clearInterval(everySecond)
      clearInterval(everyFrame)
      for (const device of bus.devices()) device.unplugged()
      if (saving) save()
      server.forceShutdown()
      listener.close()
    },
  }
}
