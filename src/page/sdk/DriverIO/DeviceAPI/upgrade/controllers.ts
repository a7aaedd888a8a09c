import { CheckSumType, DeviceInterfaceType } from '../../../../../contract/driver.ts'
import { res } from '../../../../res/index.ts'
import { storeRegistry } from '../../../../store/registry.ts'
import { sleep } from '../../../../unitys/timeFunc.ts'
import { devlistList, HIDAttachSwich } from '../../usb/DetectSupportDevice.ts'
import type { DeviceLink } from '../../usb/deviceLink.ts'
import { fullReport, REPORT_LENGTH, type Report } from '../../usb/report.ts'
import type { USBDevice } from '../../usb/USBDevice.ts'
import { readId } from '../codec/numbering.ts'
import { wordBytes } from '../codec/settings.ts'
import type { Progress } from '../DeviceInterface.ts'
import { firmwareGuard } from './firmwareGuards.ts'
import { MAX_PACKETS, SKIPPED, sendPackets } from './throughBootLoader.ts'

const { BIT7, NONE } = CheckSumType

const LOOKS = 100
const ACCEPTED = 0x55

/** How often a controller is asked the same, with the milliseconds between the tries and until each answer. */
interface Patience {
  tries: number
  pause: number
  answer: number
}

/** A controller beside the keyboard's own, with a boot loader that is reached through the keyboard. */
export interface Controller {
  /** Enters the boot loader; with bit 7 set, asks whether it is ready. */
  boot: number
  /** Starts the download; with bit 7 set, ends it. */
  download: number
  /** A controller that is not ready yet may still become so. */
  getsReady: boolean
  ready: Patience
  /** Milliseconds before and after the start of the download. */
  settling: number
  end: Patience
}

export const screenController: Controller = {
  boot: 0x30,
  download: 0x31,
  getsReady: false,
  ready: { tries: 5, pause: 1000, answer: 100 },
  settling: 0,
  end: { tries: 1, pause: 0, answer: 1000 },
}

export const switchController: Controller = {
  boot: 0x40,
  download: 0x41,
  getsReady: true,
  ready: { tries: 5, pause: 100, answer: 10 },
  settling: 200,
  end: { tries: 5, pause: 500, answer: 10 },
}

/**
 * Where the keyboard is reached now: after an upgrade of its own it may have come back at another path. Nothing when it
 * could be any of several keyboards of its model.
 */
async function currentPath({ deviceType, devPath }: USBDevice): Promise<string | undefined> {
  for (let look = 0; look < LOOKS; look++) {
    await sleep(500)
    const paths = devlistList.flatMap(({ dev }) =>
      dev?.id === deviceType.id && dev.devtype === DeviceInterfaceType.QUORKEYBOARD ? [dev.path] : [],
    )
    if (paths.includes(devPath)) return devPath
    if (paths.length) return paths.length === 1 ? paths[0] : undefined
  }
  HIDAttachSwich(true)
  console.warn('找不到设备')
  return undefined
}

const failed = (message: string): false => {
  storeRegistry.toastStore.setErr(message)
  return false
}

/** Replaces the firmware of a controller. False, with a word to the user, when it does not take it. */
export async function upgradeController(
  device: USBDevice,
  controller: Controller,
  file: Uint8Array,
  progress: Progress,
): Promise<boolean> {
  const payload = file.subarray(SKIPPED)
  const packets = Math.ceil(payload.length / REPORT_LENGTH)
  if (file.length < SKIPPED || packets > MAX_PACKETS) return false
  const guard = firmwareGuard('bootEntry')
  const path = await currentPath(device)
  if (!path) return false

  return device.transfer(async (link) => {
    const { boot, download, getsReady, ready, settling, end } = controller
    const send = (bytes: Report, check: CheckSumType = BIT7) =>
      link.writeFeatureCmd(fullReport(bytes), check, 0, path, false)

    if (!(await send([boot, ...guard]))) {
      console.warn('发送 进入 boot 命令失败')
      return false
    }
    await sleep(3000)
    const state = await ask(link, path, [readId(boot)], ready, ([id, isReady]) =>
      Boolean(id === readId(boot) && (isReady || !getsReady)),
    )
    if (!state?.[1]) return failed(res.text.升级失败请插拔键盘和屏幕重试())

    await sleep(settling)
    if (!(await send([download, ...wordBytes(packets)]))) return false
    await sleep(settling)
    if (!(await sendPackets(payload, (packet) => send(packet, NONE), progress)))
      return failed(res.text.发送升级数据失败())

    const sum = payload.reduce((total, byte) => total + byte, 0)
    await sleep(end.pause)
    const result = await ask(
      link,
      path,
      [readId(download), ...wordBytes(sum), ...wordBytes(sum >> 16)],
      end,
      ([, answer]) => answer === ACCEPTED,
    )
    if (result) progress(1)
    return result !== undefined
  })
}

/** Repeats a request until its answer will do. */
async function ask(
  link: DeviceLink,
  path: string,
  request: Report,
  { tries, pause, answer }: Patience,
  willDo: (reply: Uint8Array) => boolean,
): Promise<Uint8Array | undefined> {
  for (let attempt = 0; attempt < tries; attempt++) {
    if (attempt) await sleep(pause)
    const written = await link.writeFeatureCmd(fullReport(request), BIT7, 0, path, false)
    const reply = written ? await link.readFeatureCmd(answer, path) : undefined
    if (reply && willDo(reply)) return reply
  }
  return undefined
}
