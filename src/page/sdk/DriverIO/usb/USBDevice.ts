import type { DeviceTypeRecord } from '../../../../contract/device.ts'
import { inTurn } from '../../../utils/inTurn.ts'
import { DeviceLink } from './deviceLink.ts'
import type { Report } from './report.ts'

/**
 * The base of every device object. Each of its report operations waits its turn at the device; reports that belong
 * together go out inside one `transfer`.
 */
export class USBDevice {
  readonly devPath: string
  private readonly link: DeviceLink
  /** Packets that a header has announced. The device takes whatever comes next for them, even a question. */
  private owed: Report[] = []

  readonly writeFeatureCmd: DeviceLink['writeFeatureCmd']
  readonly readFeatureCmd: DeviceLink['readFeatureCmd']
  readonly commonFeature: DeviceLink['commonFeature']
  readonly writeRawFeatureCmd: DeviceLink['writeRawFeatureCmd']
  readonly readRawFeatureCmd: DeviceLink['readRawFeatureCmd']
  readonly sendMsg: DeviceLink['sendMsg']

  constructor(public deviceType: DeviceTypeRecord) {
    const link = new DeviceLink(deviceType)
    this.link = link
    this.devPath = link.path
    const queued =
      <Args extends unknown[], Result>(operation: (...args: Args) => Promise<Result>) =>
      (...args: Args) =>
        this.transfer(() => operation(...args))
    this.writeFeatureCmd = queued(link.writeFeatureCmd)
    this.readFeatureCmd = queued(link.readFeatureCmd)
    this.commonFeature = queued(link.commonFeature)
    this.writeRawFeatureCmd = queued(link.writeRawFeatureCmd)
    this.readRawFeatureCmd = queued(link.readRawFeatureCmd)
    this.sendMsg = queued(link.sendMsg)
  }

  /** Keeps the device to this work until it is done. Inside, only the given link may be used: the rest waits its turn. */
  transfer<T>(work: (link: DeviceLink) => Promise<T>): Promise<T> {
    return inTurn(this.devPath, async () => {
      if (!(await this.sendOwed())) throw new Error('The device refuses the rest of a transfer.')
      return work(this.link)
    })
  }

  /** Inside a transfer, after their header. False at a refused one; the rest then goes ahead of the next transfer. */
  sendPackets(packets: Report[]): Promise<boolean> {
    this.owed = packets
    return this.sendOwed()
  }

  private async sendOwed(): Promise<boolean> {
    for (const packet of this.owed) {
      if (!(await this.link.writeFeatureCmd(packet))) return false
      this.owed = this.owed.slice(1)
    }
    return true
  }

  /** What is asked from now on waits until the device can be trusted again. */
  startWaking(): void {
    this.link.startWaking()
  }

  /** Ends what the object listens to and what it waits for. */
  dispose(): void {
    this.link.close()
  }
}
