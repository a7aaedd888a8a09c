import { statfsSync } from 'node:fs'
import { cpus, freemem, loadavg, totalmem } from 'node:os'
import type { SystemInfo } from '../contract/driver.ts'

/** What a keyboard's screen shows of the computer. Node.js knows neither network traffic nor temperature. */
export function systemInfo(): SystemInfo {
  const disk = statfsSync('/')
  return {
    diskSpaceTotal: disk.blocks * disk.bsize,
    diskSpceAvailable: disk.bavail * disk.bsize,
    netWorkTotalUp: 0,
    netWorkTotalDown: 0,
    cpuTemperater: 45,
    memTotal: totalmem(),
    memUsed: totalmem() - freemem(),
    cpuUsage: Math.min(100, ((loadavg()[0] ?? 0) * 100) / cpus().length),
  }
}
