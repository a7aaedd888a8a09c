import type { Desktop } from '../../../../contract/desktop.ts'
import type { DeviceTypeRecord } from '../../../../contract/device.ts'
import { CheckSumType, DangleDevType } from '../../../../contract/driver.ts'
import { desktop } from '../../../desktop.ts'
import { sleep, timeOut, timeOutFUNC } from '../../../utils/timeFunc.ts'
import { receiverHalf } from './DetectSupportDevice.ts'
import { fullReport, type Report } from './report.ts'
import { vendorSubject } from './vendorEvents.ts'

/** The longest time that a device may call itself busy. */
const MAX_BUSY = 5000
/** For so long the receiver of a device that woke may answer with zeros, or with the reply before. */
const WAKING_TIME = 2000
const NEXT_LENGTH = 0xfe

const { NONE } = CheckSumType
type DeviceService = Desktop['deviceService']

/**
 * The ways in which reports reach a device and come back, each with the waits that a device needs. Delays are in
 * milliseconds; another path leads to another interface, such as the device's boot loader.
 */
export class DeviceLink {
  readonly path: string
  /** Runs while the device has announced an operation of its own. */
  private busy: ReturnType<typeof setTimeout> | undefined
  /** Done when the device that woke can be trusted. */
  private waking: Promise<void> | undefined
  private isClosed = false
  /** Ends each call that the device service has not answered yet. */
  private readonly waiting = new Set<() => void>()
  private readonly vendor = vendorSubject.subscribe(({ type, devType }) => {
    if (devType !== (this.half() === DangleDevType.MOUSE ? 'mouse' : 'keyboard')) return
    if (type !== '开始' && type !== '停止') return
    this.setIdle()
    if (type === '开始') this.busy = setTimeout(this.setIdle, MAX_BUSY)
  })

  constructor(private readonly deviceType: DeviceTypeRecord) {
    this.path = String(deviceType.devAddr)
  }

  /** From now on every write counts as refused and every read as unanswered: the path may soon be another device's. */
  close(): void {
    this.isClosed = true
    this.vendor.unsubscribe()
    this.setIdle()
    for (const end of this.waiting) end()
  }

  private async call<T>(request: (service: DeviceService) => Promise<T>): Promise<T | undefined> {
    if (this.isClosed) return undefined
    return new Promise((resolve, reject) => {
      const end = () => resolve(undefined)
      this.waiting.add(end)
      request(desktop().deviceService)
        .then(resolve, reject)
        .finally(() => this.waiting.delete(end))
    })
  }

  private async write(way: 'sendMsg' | 'sendRawFeature', report: Report, check: CheckSumType, path = this.path) {
    return (await this.call((service) => service[way](path, Uint8Array.from(report), check, this.half()))) ?? false
  }

  /** A report without a byte is no reply. */
  private async read(way: 'readMsg' | 'readRawFeature', path = this.path) {
    const bytes = await this.call((service) => service[way](path))
    return bytes?.length ? bytes : undefined
  }

  private setIdle = (): void => {
    clearTimeout(this.busy)
    this.busy = undefined
  }

  /** The half of a receiver that the device is, as the device list stands now. */
  private half = (): DangleDevType => receiverHalf(this.deviceType.id)

  /** The device woke, or may have: it is left alone for a while. */
  startWaking(): void {
    const waking: Promise<void> = sleep(WAKING_TIME).then(() => {
      if (this.waking === waking) this.waking = undefined
    })
    this.waking = waking
  }

  private async ready(delay: number): Promise<void> {
    while (this.waking) await this.waking
    while (this.busy) await sleep(100)
    if (delay) await sleep(delay)
  }

  /** True when the device service accepted the report. */
  writeFeatureCmd = timeOutFUNC(
    async (
      report: Report,
      check: CheckSumType = NONE,
      delay: number = 10,
      path: string = this.path,
      bluetoothWait: boolean = true,
    ) => {
      await this.ready(delay)
      if (this.deviceType.isblue && bluetoothWait) await sleep(60)
      return this.write('sendMsg', report, check, path)
    },
  )

  /** Bytes as one whole report, without a wait before it. */
  send64 = (bytes: Report, check: CheckSumType = NONE, path: string = this.path): Promise<boolean> =>
    this.writeFeatureCmd(fullReport(bytes), check, 0, path)

  readFeatureCmd = timeOutFUNC(async (delay: number = 5, path: string = this.path) => {
    await this.ready(delay)
    return this.read('readMsg', path)
  })

  /** A write that asks for something: on Bluetooth it needs no wait of its own. */
  writeRequest = (report: Report, check?: CheckSumType): Promise<boolean> =>
    this.writeFeatureCmd(report, check, 10, this.path, false)

  /** A write and its answer. */
  commonFeature = async (report: Report, check?: CheckSumType): Promise<Uint8Array | undefined> =>
    (await this.writeRequest(report, check)) ? this.readFeatureCmd() : undefined

  writeRawFeatureCmd = timeOutFUNC(
    async (report: Report, check: CheckSumType = NONE, delay: number = 10, path: string = this.path) => {
      await this.ready(delay)
      return this.write('sendRawFeature', report, check, path)
    },
  )

  readRawFeatureCmd = timeOutFUNC(async (delay: number = 5, path: string = this.path) => {
    await this.ready(delay)
    return this.read('readRawFeature', path)
  })

  /** Leaves a report with the desktop process, which sends it should the page go before it has done so itself. */
  sendAtParting = (report: Report, check: CheckSumType): Promise<void> =>
    this.call((service) => service.sendAtParting(this.path, Uint8Array.from(report), check, this.half()))

  /** Tells a receiver the length of the next raw report. */
  fe_24_set_next_pack_length = async (length: number): Promise<void> => {
    await timeOut(this.write('sendRawFeature', fullReport([NEXT_LENGTH, length]), NONE), '超时了')
    await sleep(10)
  }

  /** Straight to the device, without any of the waits. */
  sendMsg = (report: Report, check: CheckSumType): Promise<boolean> =>
    timeOut(this.write('sendMsg', report, check), '超时了')

  /** The same with the answer, for readings that are polled. */
  commonNoSleepFeature = async (report: Report, check: CheckSumType): Promise<Uint8Array | undefined> =>
    (await this.sendMsg(report, check)) ? timeOut(this.read('readMsg'), '超时了') : undefined
}
