import { SONIX_VID } from '../../../../../contract/device.ts'
import { CheckSumType, type Device } from '../../../../../contract/driver.ts'
import { res } from '../../../../res/index.ts'
import { log16Num } from '../../../../utils/log16Num.ts'
import { sleep } from '../../../../utils/timeFunc.ts'
import { bootLoaders, HIDAttachSwitch } from '../../usb/DetectSupportDevice.ts'
import type { DeviceLink } from '../../usb/deviceLink.ts'
import { REPORT_LENGTH, type Report } from '../../usb/report.ts'
import type { USBDevice } from '../../usb/USBDevice.ts'
import { longBytes, wordBytes } from '../codec/bytes.ts'
import type { Progress } from '../DeviceInterface.ts'
import { DeviceRefusal } from '../refusal.ts'
import { firmwareGuard } from './firmwareGuards.ts'

const { BIT7, NONE } = CheckSumType

/** The part of a firmware file that a keyboard's own controller doesn't take. */
export const SKIPPED = 0x10000
/** The packet count is a signed 16-bit field. */
export const MAX_PACKETS = 0x7fff
const START_TRIES = 30
const LOOKS = 100

/** The product ids under which the boot loaders of the lines are listed. */
export const BOOT_PIDS = { quor: 0x4001, ro100: 0x2300 } as const
const ENTER_BOOT = 0x7f

const int24 = (value: number): number[] => longBytes(value).slice(0, 3)

/**
 * Restarts a keyboard into its boot loader, unless it runs that already, and replaces its firmware there. Until that is
 * done nothing else is sent to it, and its coming and going is no unplugging.
 */
export async function inBootLoader(
  device: USBDevice,
  bootPid: number,
  replace: (link: DeviceLink, path: string) => Promise<boolean>,
): Promise<boolean> {
  HIDAttachSwitch(false)
  try {
    return await device.transfer(async (link) => {
      const path = device.deviceType.pid === bootPid ? link.path : await enterBootLoader(link, bootPid)
      return path ? await replace(link, path) : false
    })
  } finally {
    HIDAttachSwitch(true)
  }
}

/**
 * The path of the boot loader that the keyboard restarts into: the first, where it is listed once for each of its
 * interfaces. Boot loaders that were there before are other keyboards.
 */
async function enterBootLoader(link: DeviceLink, bootPid: number): Promise<string | undefined> {
  const before = bootLoaders().map(({ path }) => path)
  if (!(await link.send64([ENTER_BOOT, ...firmwareGuard('bootEntry')], BIT7)))
    throw new DeviceRefusal(res.text.升级失败请插拔键盘和屏幕重试(), { cause: '发送 进入 boot 命令失败' })
  await sleep(1000)
  const otherPids: number[] = Object.values(BOOT_PIDS).filter((pid) => pid !== bootPid)
  let bootLoader: Device | undefined
  for (let look = 0; look < LOOKS && !bootLoader; look++) {
    await sleep(500)
    bootLoader = bootLoaders().find(
      ({ path, vid, pid }) => !before.includes(path) && vid !== SONIX_VID && !otherPids.includes(pid),
    )
  }
  if (!bootLoader?.path) return undefined
  await sleep(1000)
  return bootLoader.path
}

/** Sends firmware in bare reports; false at the first that is refused. */
export async function sendPackets(
  payload: Uint8Array,
  send: (packet: Uint8Array) => Promise<boolean>,
  progress: Progress,
): Promise<boolean> {
  const packets = Math.ceil(payload.length / REPORT_LENGTH)
  for (let packet = 0; packet < packets; packet++) {
    if (!(await send(payload.subarray(REPORT_LENGTH * packet, REPORT_LENGTH * (packet + 1))))) return false
    progress(packet / packets)
  }
  return true
}

export async function upgradeThroughBootLoader(
  device: USBDevice,
  file: Uint8Array,
  progress: Progress,
): Promise<boolean> {
  const payload = file.subarray(SKIPPED)
  const packets = Math.ceil(payload.length / REPORT_LENGTH)
  console.log(`firmware: ${payload.length / 1024} KiB, ${packets} packets`)
  if (!packets || packets > MAX_PACKETS) return false

  return inBootLoader(device, BOOT_PIDS.quor, async ({ send64, readFeatureCmd }, path) => {
    const send = (bytes: Report) => send64(bytes, NONE, path)
    const count = wordBytes(packets)

    const start = [0xba, 0xc0, ...count, ...int24(payload.length)]
    log16Num('cmd_ota_start:', start)
    let reply: Uint8Array | undefined
    for (let attempt = 0; attempt < START_TRIES && !reply; attempt++) {
      if (await send(start)) reply = await readFeatureCmd(5, path)
      await sleep(1000)
    }
    if (!reply) return false

    if (!(await sendPackets(payload, send, progress))) return false

    const sum = payload.reduce((total, byte) => total + byte, 0)
    const end = [0xba, 0xc2, ...count, ...int24(sum), ...int24(payload.length)]
    log16Num('cmd_ota_end', end)
    // It may restart before it answers. Only its return tells whether it took the firmware.
    await send(end)
      .then(() => readFeatureCmd(5, path))
      .catch(console.warn)
    progress(1)
    return true
  })
}
