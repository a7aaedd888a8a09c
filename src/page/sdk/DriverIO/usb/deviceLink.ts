import type { DeviceTypeRecord } from '../../../../contract/device.ts'
import { CheckSumType, DangleDevType } from '../../../../contract/driver.ts'
import { desktop } from '../../../desktop.ts'
import { sleep, timeOut, timeOutFUNC } from '../../../unitys/timeFunc.ts'
import { receiverHalf } from './DetectSupportDevice.ts'
import { fullReport, type Report } from './report.ts'
import { venderSubject } from './venderEvents.ts'

/** The longest time that a device may call itself busy. */
const MAX_BUSY = 5000

const { NONE } = CheckSumType
const service = () => desktop().deviceService
/** A report without a byte is no reply. */
const reply = (bytes: Uint8Array | undefined) => (bytes?.length ? bytes : undefined)

/**
 * The ways in which reports reach a device and come back, each with the waits that a device needs. Delays are in
 * milliseconds; another path leads to another interface, such as the device's boot loader.
 */
export class DeviceLink {
  readonly path: string
  /** Runs while the device has announced an operation of its own. */
  private busy: ReturnType<typeof setTimeout> | undefined
  private readonly vender = venderSubject.subscribe(({ type, devType }) => {
    if (devType !== (this.half() === DangleDevType.MOUSE ? 'mouse' : 'keyboard')) return
    if (type !== '开始' && type !== '停止') return
    this.setIdle()
    if (type === '开始') this.busy = setTimeout(this.setIdle, MAX_BUSY)
  })

  constructor(private readonly deviceType: DeviceTypeRecord) {
    this.path = String(deviceType.devAddr)
  }

  close(): void {
    this.vender.unsubscribe()
    this.setIdle()
  }

  private setIdle = (): void => {
    clearTimeout(this.busy)
    this.busy = undefined
  }

  /** The half of a receiver that the device is, as the device list stands now. */
  private half = (): DangleDevType => receiverHalf(this.deviceType.id)

  private async ready(delay: number): Promise<void> {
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
      return service().sendMsg(path, Uint8Array.from(report), check, this.half())
    },
  )

  /** Bytes as one whole report, without a wait before it. */
  send64 = (bytes: Report, check: CheckSumType = NONE, path: string = this.path): Promise<boolean> =>
    this.writeFeatureCmd(fullReport(bytes), check, 0, path)

  readFeatureCmd = timeOutFUNC(async (delay: number = 5, path: string = this.path) => {
    await this.ready(delay)
    return reply(await service().readMsg(path))
  })

  /** A write and its answer. */
  commomFeature = async (report: Report, check?: CheckSumType): Promise<Uint8Array | undefined> => {
    const written = await this.writeFeatureCmd(report, check, 10, this.path, false)
    return written ? this.readFeatureCmd() : undefined
  }

  writeRawFeatureCmd = timeOutFUNC(
    async (report: Report, check: CheckSumType = NONE, delay: number = 10, path: string = this.path) => {
      await this.ready(delay)
      return service().sendRawFeature(path, Uint8Array.from(report), check, this.half())
    },
  )

  readRawFeatureCmd = timeOutFUNC(async (delay: number = 5, path: string = this.path) => {
    await this.ready(delay)
    return reply(await service().readRawFeature(path))
  })

  /** Leaves a report with the desktop process, which sends it should the page go before it has done so itself. */
  sendAtParting = (report: Report, check: CheckSumType): Promise<void> =>
    service().sendAtParting(this.path, Uint8Array.from(report), check, this.half())

  /** Tells a receiver the length of the next raw report. */
  fe_24_set_next_pack_length = async (length: number): Promise<void> => {
    await service().sendRawFeature(this.path, fullReport([0xfe, length]), NONE, this.half())
    await sleep(10)
  }

  /** Straight to the device, without any of the waits. */
  sendMsg = (report: Report, check: CheckSumType): Promise<boolean> =>
    timeOut(service().sendMsg(this.path, Uint8Array.from(report), check, this.half()), '超时了')

  /** The same with the answer, for readings that are polled. */
  commomNoSleepFeature = async (report: Report, check: CheckSumType): Promise<Uint8Array | undefined> =>
    (await this.sendMsg(report, check)) ? reply(await timeOut(service().readMsg(this.path), '超时了')) : undefined
}
