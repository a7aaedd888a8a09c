import { CheckSumType, type Device } from '../../../../../contract/driver.ts'
import { sleep } from '../../../../unitys/timeFunc.ts'
import { REPORT_LENGTH, type Report } from '../../usb/report.ts'
import type { Progress } from '../DeviceInterface.ts'
import type { Orvane } from '../orvane.ts'
import { enterBootLoader, withoutDetection } from '../upgrade/throughBootLoader.ts'

const { BIT7, NONE } = CheckSumType

/** The part of a firmware file that the boot loader doesn't take. */
const SKIPPED = 0x8080
const BOOT_PID = 0x2300

const START = 0x01
const DOWNLOAD = 0x02
const CHECK_LENGTH = 0x83
const END = 0x7f

const uint32 = (value: number): number[] => [0, 8, 16, 24].map((shift) => (value >>> shift) & 0xff)

/** The boot loaders of the other lines. */
const isForeign = ({ vid, pid }: Device): boolean => vid === 0x0c45 || pid === 0x4001

const failed = (step: string): false => {
  console.warn(`${step} 命令失败`)
  return false
}

export async function upgradeRO100(device: Orvane, file: Uint8Array, progress: Progress): Promise<boolean> {
  const payload = file.subarray(SKIPPED)
  const packets = Math.ceil(payload.length / REPORT_LENGTH)
  if (!packets) return false

  return withoutDetection(async () => {
    const path = device.deviceType.pid === BOOT_PID ? device.devPath : await enterBootLoader(device, isForeign)
    if (!path) return false
    const send = (bytes: Report, check: CheckSumType = BIT7) => device.send64(bytes, check, path)

    if (!(await send([START]))) return failed('发送 开始Boot操作')
    await sleep(5000)
    if (!(await send([DOWNLOAD, ...uint32(packets)]))) return failed('发送 下载数据')
    for (let packet = 0; packet < packets; packet++) {
      const data = new Uint8Array(REPORT_LENGTH).fill(0xff)
      data.set(payload.subarray(REPORT_LENGTH * packet, REPORT_LENGTH * (packet + 1)))
      if (!(await send(data, NONE))) return failed(`发送 数据 ${packet}`)
      progress(packet / packets)
    }
    await send([CHECK_LENGTH, ...uint32(packets)])
    if (!(await device.readFeatureCmd(20, path))) return failed('读取 上位机发送长度验证1')
    await sleep(20)
    await send([END])
    progress(1)
    return true
  })
}
