import { CheckSumType, type SystemInfo } from '../../../../contract/driver.ts'
import type { UGifData, UImgData, UImgRGBData } from '../../../../contract/profile.ts'
import { desktop } from '../../../desktop.ts'
import { numToRgb } from '../../../utils/rgbNum.ts'
import { sleep } from '../../../utils/timeFunc.ts'
import { behindHeader, fullReport } from '../usb/report.ts'
import type { USBDevice } from '../usb/USBDevice.ts'
import { wordBytes } from './codec/bytes.ts'
import { readId, SCREEN } from './codec/numbering.ts'
import { pagesOf } from './codec/pagedReports.ts'
import type { ColorDepth, Progress } from './DeviceInterface.ts'

const { BIT7 } = CheckSumType

/** A still picture, or one frame of an animation, for a monochrome screen. */
export function sendPicture(device: USBDevice, img: UImgData, progress?: Progress): Promise<boolean> {
  const { is24, isblue } = device.deviceType
  const pages = pagesOf(img.imgDataArr)
  const frames = img.isGIF ? img.frameNum - 1 : 0
  return device.transfer(async ({ writeFeatureCmd, sendMsg }) => {
    const send = async (report: Uint8Array, done: number): Promise<boolean> => {
      if (img.isGIF && !is24 && !isblue) {
        await sleep(1)
        return sendMsg(report, BIT7)
      }
      progress?.(done)
      if (img.isGIF && isblue) await sleep(15)
      return writeFeatureCmd(report, BIT7, img.isGIF ? 5 : 0)
    }
    for (const [page, data] of pages.entries()) {
      const header = [SCREEN.PICTURE, frames, page & 0xff, img.currentFrame, img.frameDelay, img.layer, 0, 0]
      if (!(await send(fullReport([...header, ...data]), page / pages.length))) return false
    }
    progress?.(1)
    return true
  })
}

const SCREEN_RETRIES = 10

/** Tells a colour screen what comes. It answers when it is ready, which may take a few tries. */
export function announceColourPicture(device: USBDevice, depth: ColorDepth, img: UImgRGBData): Promise<boolean> {
  const box = [img.left, img.top, img.right, img.bottom]
  const { length } = img.imgDataArr
  const report = [
    readId(SCREEN.COLOUR_PICTURE[depth]),
    img.currentFrame,
    img.frameNum,
    img.frameDelay,
    ...wordBytes(length),
    0,
    0,
    ...box.map((edge) => edge & 0xff),
    ...box.map((edge) => edge >> 8),
    ...wordBytes(length >> 16),
  ]
  return device.transfer(async ({ writeFeatureCmd, readFeatureCmd }) => {
    const ask = async () => ((await writeFeatureCmd(report, BIT7)) ? (await readFeatureCmd(100))?.[1] : undefined)
    let ready = await ask()
    for (let retry = 0; !ready && retry < SCREEN_RETRIES; retry++) {
      await sleep(100)
      ready = await ask()
    }
    return ready === 1
  })
}

export function sendColourPicture(
  device: USBDevice,
  depth: ColorDepth,
  img: UImgRGBData,
  progress?: Progress,
): Promise<boolean> {
  const pages = pagesOf(img.imgDataArr)
  return device.transfer(async ({ sendMsg }) => {
    let sent = true
    for (const [page, data] of pages.entries()) {
      progress?.(page / pages.length)
      await beforeDirectPage(device)
      const header = [SCREEN.COLOUR_PICTURE[depth], img.currentFrame, img.frameNum, img.frameDelay, ...wordBytes(page)]
      sent = await sendMsg(fullReport([...header, data.length, 0, ...data]), BIT7)
      if (!sent) break
    }
    progress?.(1)
    return sent
  })
}

async function beforeDirectPage({ deviceType }: USBDevice): Promise<void> {
  if (deviceType.isblue) await sleep(50)
  await sleep(1)
}

export const startAnimation = (device: USBDevice): Promise<boolean> =>
  device.sendMsg(behindHeader([SCREEN.ANIMATION_START]), BIT7)

/** One frame of a per-key animation: every page is sent, also after one was refused. */
export function sendAnimationFrame(device: USBDevice, frame: UGifData): Promise<boolean> {
  const colours = frame.picArr.flatMap(({ rgb }) => Object.values(numToRgb(rgb)))
  return device.transfer(async ({ sendMsg }) => {
    let sent = true
    for (const [page, data] of pagesOf(colours).entries()) {
      await beforeDirectPage(device)
      const header = [SCREEN.ANIMATION_FRAME, page, frame.currentFrame, frame.frameNum, frame.frameDelay, 0, 0, 0]
      sent = (await sendMsg([...header, ...data], BIT7)) && sent
    }
    return sent
  })
}

const KIB = 1024
const GIB = KIB ** 3
/** The fields are signed, and totals outgrow them. */
const fieldBytes = (value: number): [number, number] => wordBytes(Math.min(Math.max(value, 0), 0x7fff))

function systemInfoReport(info: SystemInfo): Uint8Array {
  const gib = (bytes: number) => fieldBytes(Math.round(bytes / GIB))
  const kib = (bytes: number) => fieldBytes(Math.floor(bytes / KIB))
  return fullReport([
    ...behindHeader([SCREEN.SYSTEM_INFO]),
    ...gib(info.diskSpceAvailable),
    ...gib(info.diskSpaceTotal),
    ...gib(info.memUsed),
    ...gib(info.memTotal),
    Math.trunc(info.cpuUsage),
    Math.trunc(info.cpuTemperater),
    ...kib(info.netWorkTotalUp),
    ...kib(info.netWorkTotalDown),
  ])
}

export async function sendSystemInfo(device: USBDevice): Promise<boolean | undefined> {
  const info = await desktop().deviceService.watchSystemInfo()
  return info && device.sendMsg(systemInfoReport(info), BIT7)
}
