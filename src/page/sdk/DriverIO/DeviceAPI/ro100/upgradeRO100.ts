import { CheckSumType } from '../../../../../contract/driver.ts'
import { sleep } from '../../../../utils/timeFunc.ts'
import { REPORT_LENGTH, type Report } from '../../usb/report.ts'
import type { USBDevice } from '../../usb/USBDevice.ts'
import { longBytes } from '../codec/bytes.ts'
import type { Progress } from '../DeviceInterface.ts'
import { BOOT_PIDS, inBootLoader, sendPackets } from '../upgrade/throughBootLoader.ts'

const { BIT7, NONE } = CheckSumType

/** The part of a firmware file that the boot loader doesn't take. */
const SKIPPED = 0x8080

const START = 0x01
const DOWNLOAD = 0x02
const CHECK_LENGTH = 0x83
const END = 0x7f

const failed = (step: string): false => {
  console.warn(`${step} 命令失败`)
  return false
}

export async function upgradeRO100(device: USBDevice, file: Uint8Array, progress: Progress): Promise<boolean> {
  const payload = file.subarray(SKIPPED)
  const packets = Math.ceil(payload.length / REPORT_LENGTH)
  if (!packets) return false

  return inBootLoader(device, BOOT_PIDS.ro100, async ({ send64, readFeatureCmd }, path) => {
    const send = (bytes: Report, check: CheckSumType = BIT7) => send64(bytes, check, path)

    if (!(await send([START]))) return failed('发送 开始Boot操作')
    await sleep(5000)
    if (!(await send([DOWNLOAD, ...longBytes(packets)]))) return failed('发送 下载数据')
    const sendPadded = (packet: Uint8Array) => {
      const data = new Uint8Array(REPORT_LENGTH).fill(0xff)
      data.set(packet)
      return send(data, NONE)
    }
    if (!(await sendPackets(payload, sendPadded, progress))) return failed('发送 数据')
    await send([CHECK_LENGTH, ...longBytes(packets)])
    if (!(await readFeatureCmd(20, path))) return failed('读取 上位机发送长度验证1')
    await sleep(20)
    // It may restart before it answers. Only its return tells whether it took the firmware.
    await send([END]).catch(console.warn)
    progress(1)
    return true
  })
}
