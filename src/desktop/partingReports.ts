import { setTimeout as sleep } from 'node:timers/promises'
import type { DeviceServiceOperations } from '../contract/desktop.ts'
import type { WQDev } from '../contract/driver.ts'

type Send = DeviceServiceOperations['sendMsg']
type Report = Parameters<Send>

/** Between two reports, the page's last one included; a wireless device needs most of it. */
const gap = 100
const attempts = 3

const nameOf = ([path, msg, , half]: Report) => `${path} ${half} ${msg.join()}`

/** Reports that the page has left behind, for the case that it goes without sending them itself. */
export class PartingReports {
  private readonly held = new Map<string, Report>()

  constructor(private readonly send: Send) {}

  hold(report: Report): void {
    this.held.set(nameOf(report), report)
  }

  drop(report: Report): void {
    if (this.held.size > 0) this.held.delete(nameOf(report))
  }

  /** The path of a device that has gone may be given to another. */
  keepFor(devices: WQDev[]): void {
    const paths = devices.map(({ dev, danglecommondev }) => (dev ?? danglecommondev)?.path)
    for (const [name, [path]] of this.held) if (!paths.includes(path)) this.held.delete(name)
  }

  /** None waits for the answer to another: that one's device may hang. What isn't taken is held again. */
  async sendAll(): Promise<void> {
    const reports = [...this.held.values()]
    this.held.clear()
    await Promise.all(
      reports.map(async (report, place) => {
        await sleep(place * gap)
        for (let attempt = 0; attempt < attempts; attempt++) {
          await sleep(gap)
          if (await this.send(...report)) return
        }
        this.hold(report)
      }),
    )
  }
}
