import { Client, type ClientReadableStream, credentials, type MethodDefinition, status } from '@grpc/grpc-js'
import type { DeviceServiceOperations } from '../contract/desktop.ts'
import type { SystemInfo, WQDev } from '../contract/driver.ts'
import { driverDefinition } from '../contract/driverSchema.ts'
import type { EventHub } from '../contract/events.ts'
import { PartingReports } from './partingReports.ts'
import type { DeviceProgram } from './sdkAPI.ts'
import { within } from './within.ts'

interface ResSend {
  err: string
}
interface ResRead {
  err: string
  msg: Uint8Array
}

/** The service's single calls with their replies, by the names of its schema. */
interface Replies {
  sendMsg: ResSend
  readMsg: ResRead
  sendRawFeature: ResSend
  readRawFeature: ResRead
  setLightType: object
  getMicrophoneMute: { isMute: boolean; err: string }
  changeWirelessLoopStatus: object
}

/** The messages of the service's streams. */
interface Messages {
  watchDevList: { devlist: WQDev[] }
  watchVender: { msg: Uint8Array }
  watchSystemInfo: SystemInfo
}

type Methods<Answers> = { [M in keyof Answers]: MethodDefinition<object, Answers[M]> }
const service = driverDefinition['driver.DriverGrpc'] as unknown
const calls = service as Methods<Replies>
const streams = service as Methods<Messages>

/** How long the streams wait for a service that was just started. */
const startLimit = 3000
/** How long each of the last calls may take, when a page or the application ends. */
const lastCallLimit = 3000

/** The schema's reader puts null for a half that the receiver does not report. */
const withoutEmptyHalves = ({ dev, danglecommondev: receiver }: WQDev): WQDev =>
  receiver
    ? { danglecommondev: { ...receiver, keyboard: receiver.keyboard ?? undefined, mouse: receiver.mouse ?? undefined } }
    : { dev }

/** The device service's program and the one connection to it. */
export class DeviceService implements DeviceServiceOperations {
  private readonly client: Client
  /** The two open streams; another list means that they have been replaced. */
  private streams: ClientReadableStream<unknown>[] = []
  /** Done when the service that was started last answers, or has had its time. */
  private starting: Promise<void> = Promise.resolve()
  /** A closed client throws at every call, where an open one reports an error. */
  private closed = false
  private readonly partingReports = new PartingReports((...report) => this.sendMsg(...report))
  /** Done when the reports of the pages that have gone are out, or have had their time. */
  private parting: Promise<unknown> = Promise.resolve()

  constructor(
    private readonly program: DeviceProgram,
    port: number,
    private readonly events: EventHub,
  ) {
    this.client = new Client(`127.0.0.1:${port}`, credentials.createInsecure(), {
      // The service has just been started: the usual second between two attempts would be felt.
      'grpc.initial_reconnect_backoff_ms': 50,
      'grpc.max_reconnect_backoff_ms': 500,
      // A proxy of the environment is for other machines.
      'grpc.enable_http_proxy': 0,
    })
  }

  readonly openSDK = () => {
    const opened = this.parting.then(() => this.program.openSDK())
    this.starting = opened.then(async () => {
      await this.ready()
      // A service that was lost has taken nothing from the page before.
      await this.part()
    })
    return opened
  }

  readonly sendMsg: DeviceServiceOperations['sendMsg'] = async (...report) => {
    const [path, msg, check, half] = report
    const sent = await this.send('sendMsg', { devicepath: path, msg, checksumtype: check, dangledevtype: half })
    if (sent) this.partingReports.drop(report)
    return sent
  }

  readonly sendAtParting: DeviceServiceOperations['sendAtParting'] = async (...report) =>
    this.partingReports.hold(report)

  readonly sendRawFeature: DeviceServiceOperations['sendRawFeature'] = (path, msg, check, half) =>
    this.send('sendRawFeature', { devicepath: path, msg, checksumtype: check, dangledevtype: half })

  readonly readMsg = (path: string) => this.read('readMsg', path)
  readonly readRawFeature = (path: string) => this.read('readRawFeature', path)

  readonly setLightType: DeviceServiceOperations['setLightType'] = async (path, light, screenId = 0, half = 0) =>
    !!(await this.call('setLightType', { devicepath: path, lighttype: light, screenId, dangledevtype: half }))

  readonly getMicrophoneMute = async () => {
    const reply = await this.call('getMicrophoneMute', {})
    if (!reply || reply.err) return 'unfind'
    return reply.isMute ? 'mute' : 'unmute'
  }

  readonly changeWirelessLoopStatus = async (state: string) =>
    !!(await this.call('changeWirelessLoopStatus', { lock: state === 'stop' }))

  readonly watchSystemInfo = () =>
    new Promise<SystemInfo | undefined>((resolve) => {
      if (this.closed) return resolve(undefined)
      const stream = this.open('watchSystemInfo')
      stream.once('data', (info) => {
        resolve(info)
        stream.cancel()
      })
      stream.on('error', () => resolve(undefined))
      stream.on('end', () => resolve(undefined))
    })

  readonly watch = async () => {
    await this.starting
    if (this.closed) return
    this.stopWatching()
    const deviceList = this.open('watchDevList')
    const vendor = this.open('watchVender')
    const streams = [deviceList, vendor]
    this.streams = streams
    deviceList.on('data', ({ devlist }) => {
      this.program.noteAnswer()
      this.partingReports.keepFor(devlist)
      this.events.emit('deviceList', devlist.map(withoutEmptyHalves))
    })
    vendor.on('data', ({ msg }) => this.events.emit('vendor', new Uint8Array(msg)))

    // A stream that fails both errs and ends, and its twin follows: one failure, whatever they signal.
    const failed = (reason: string) => {
      if (this.streams !== streams) return
      this.stopWatching()
      this.events.emit('watchFailed', reason)
    }
    for (const stream of streams) {
      stream.on('error', (error) => failed(error.message))
      stream.on('end', () => failed('The device service has closed the stream.'))
    }
  }

  stopWatching(): void {
    const open = this.streams
    this.streams = []
    for (const stream of open) stream.cancel()
  }

  /** The page is gone: what it has left behind goes out. */
  part(): Promise<unknown> {
    this.parting = Promise.all([this.parting, within(lastCallLimit, this.partingReports.sendAll())])
    return this.parting
  }

  async close(): Promise<void> {
    this.stopWatching()
    await this.part()
    await within(lastCallLimit, this.changeWirelessLoopStatus('stop'))
    this.closed = true
    this.client.close()
    await this.program.close()
  }

  /** Resolves when the service answers, or has not done so in the time that a start may take. */
  private ready(): Promise<void> {
    return new Promise((resolve) => this.client.waitForReady(Date.now() + startLimit, () => resolve()))
  }

  private async send(method: 'sendMsg' | 'sendRawFeature', request: object) {
    const reply = await this.call(method, request)
    if (reply?.err) console.error(`${method}:`, reply.err)
    return reply?.err === ''
  }

  private async read(method: 'readMsg' | 'readRawFeature', devicepath: string) {
    const reply = await this.call(method, { devicepath })
    return reply && new Uint8Array(reply.msg)
  }

  private call<M extends keyof Replies>(method: M, request: object): Promise<Replies[M] | undefined> {
    const { path, requestSerialize, responseDeserialize } = calls[method]
    return new Promise((resolve) => {
      if (this.closed) return resolve(undefined)
      this.client.makeUnaryRequest(path, requestSerialize, responseDeserialize, request, (error, reply) => {
        // A service that isn't there shows in the streams; each call need not say it again.
        if (error && error.code !== status.UNAVAILABLE && !this.closed) console.error(`${method} error:`, error.message)
        resolve(reply)
      })
    })
  }

  private open<M extends keyof Messages>(method: M): ClientReadableStream<Messages[M]> {
    const { path, requestSerialize, responseDeserialize } = streams[method]
    return this.client.makeServerStreamRequest(path, requestSerialize, responseDeserialize, {})
  }
}
