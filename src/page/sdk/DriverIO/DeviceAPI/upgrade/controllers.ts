import { CheckSumType, DeviceInterfaceType } from '../../../../../contract/driver.ts'
import { res } from '../../../../res/index.ts'
import { sleep } from '../../../../utils/timeFunc.ts'
import { devlistList, HIDAttachSwitch, wasListed } from '../../usb/DetectSupportDevice.ts'
import { fullReport, REPORT_LENGTH, type Report } from '../../usb/report.ts'
import type { USBDevice } from '../../usb/USBDevice.ts'
import { longBytes, wordBytes } from '../codec/bytes.ts'
import { readId } from '../codec/numbering.ts'
import type { Progress } from '../DeviceInterface.ts'
import { DeviceRefusal } from '../refusal.ts'
import { firmwareGuard } from './firmwareGuards.ts'
import { MAX_PACKETS, SKIPPED, sendPackets } from './throughBootLoader.ts'

const { BIT7, NONE } = CheckSumType

const LOOKS = 100
const ACCEPTED = 0x55

/** A request that is repeated until its answer will do, with the milliseconds between the tries and to each answer. */
interface Question {
  tries: number
  pause: number
  answer: number
}

/** A controller beside the keyboard's own, with a boot loader that is reached through the keyboard. */
interface Controller {
  /**
   * Enters the boot loader; the next id starts the download. With bit 7 set, the first asks whether the boot loader is
   * ready, the second ends the download.
   */
  command: number
  ready: Question
  /** Its "not ready" only means "not yet". */
  getsReady?: true
  /** Milliseconds before and after the start of the download. */
  settling: number
  end: Question
}

export const screenController: Controller = {
  command: 0x30,
  ready: { tries: 5, pause: 1000, answer: 100 },
  settling: 0,
  end: { tries: 1, pause: 0, answer: 1000 },
}

export const switchController: Controller = {
  command: 0x40,
  ready: { tries: 5, pause: 100, answer: 10 },
  getsReady: true,
  settling: 200,
  end: { tries: 5, pause: 500, answer: 10 },
}

/**
 * Where the keyboard is reached now: after an upgrade of its own it may have come back at another path, but not at one
 * that was there beside it before. Nothing when it could be any of several keyboards of its model.
 */
async function currentPath({ deviceType, devPath }: USBDevice): Promise<string | undefined> {
  for (let look = 0; look < LOOKS; look++) {
    await sleep(500)
    const paths = devlistList.flatMap(({ dev }) =>
      dev?.id === deviceType.id && dev.devtype === DeviceInterfaceType.QUORKEYBOARD ? [dev.path] : [],
    )
    if (paths.includes(devPath)) return devPath
    const newPaths = paths.filter((path) => !wasListed(path))
    if (newPaths.length) return newPaths.length === 1 ? newPaths[0] : undefined
  }
  HIDAttachSwitch(true)
  console.warn('找不到设备')
  return undefined
}

/** Replaces the firmware of a controller. False, or a `DeviceRefusal`, when it does not take it. */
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
    const { command, ready, getsReady, settling, end } = controller
    const start = command + 1
    const send = (bytes: Report, check: CheckSumType = BIT7) =>
      link.writeFeatureCmd(fullReport(bytes), check, 0, path, false)
    const ask = async (
      request: number[],
      { tries, pause, answer }: Question,
      willDo: (reply: Uint8Array) => boolean,
    ) => {
      for (let attempt = 0; attempt < tries; attempt++) {
        if (attempt) await sleep(pause)
        const reply = (await send(request)) ? await link.readFeatureCmd(answer, path) : undefined
        if (reply && willDo(reply)) return reply
      }
      return undefined
    }

    if (!(await send([command, ...guard]))) {
      console.warn('发送 进入 boot 命令失败')
      return false
    }
    await sleep(3000)
    const state = await ask([readId(command)], ready, ([id, isReady]) =>
      Boolean(id === readId(command) && (isReady || !getsReady)),
    )
    if (!state?.[1]) throw new DeviceRefusal(res.text.升级失败请插拔键盘和屏幕重试())

    await sleep(settling)
    if (!(await send([start, ...wordBytes(packets)]))) return false
    await sleep(settling)
    if (!(await sendPackets(payload, (packet) => send(packet, NONE), progress)))
      throw new DeviceRefusal(res.text.发送升级数据失败())

    const sum = payload.reduce((total, byte) => total + byte, 0)
    await sleep(end.pause)
    const request = [readId(start), ...longBytes(sum)]
    if (!(await ask(request, end, ([, answer]) => answer === ACCEPTED))) return false
    progress(1)
    return true
  })
}
